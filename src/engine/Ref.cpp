#include "engine/Ref.h"

#include <new>

#include "engine/World.h"

namespace engine {
namespace {

std::vector<std::uint32_t>& FreeSlots() {
    static auto* free = new std::vector<std::uint32_t>;  // never destroyed: statics may hold objects to the very end
    return *free;
}

std::uint32_t TakeSlot(Object* object) {
    constexpr std::uint32_t size = 1u << detail::slotBits;
    static std::uint32_t chunks = 1;
    auto& free = FreeSlots();
    if (free.empty()) {
        if (chunks == std::size(detail::slotChunks)) throw std::bad_alloc();
        detail::slotChunks[chunks] = new detail::Slot[size];
        for (std::uint32_t i = size; i-- > 0;) free.push_back(chunks * size + i);
        ++chunks;
    }
    const std::uint32_t slot = free.back();
    free.pop_back();
    detail::SlotAt(slot).object = object;
    ++detail::SlotAt(slot).generation;
    return slot;
}

std::uint32_t lastId = 0;

}  // namespace

namespace detail {
std::uint64_t CurrentFrame() { return World::Get().frame; }
}  // namespace detail

Object::Object() : slot(TakeSlot(this)), id(++lastId) {}

Object::~Object() {
    if (alive) Expire();
    detail::SlotAt(slot).object = nullptr;
    FreeSlots().push_back(slot);
}

void Object::Expire() {
    if (!alive) return;
    alive = false;
    expiredFrame = detail::CurrentFrame();
    ++detail::SlotAt(slot).generation;
}

}  // namespace engine
