#include "engine/Ref.h"

#include <deque>
#include <new>

#include "engine/World.h"

namespace engine {
namespace {

// The slot freed first is reused first, so that references still recognise an object that was destroyed just now.
std::deque<std::uint32_t>& FreeSlots() {
    static auto* free = new std::deque<std::uint32_t>;  // never destroyed: static variables may hold objects until the end
    return *free;
}

std::uint32_t TakeSlot(Object* object) {
    constexpr std::uint32_t size = 1u << detail::slotBits;
    static std::uint32_t chunks = 1;
    auto& free = FreeSlots();
    if (free.empty()) {
        if (chunks == std::size(detail::slotChunks)) throw std::bad_alloc();
        detail::slotChunks[chunks] = new detail::Slot[size];
        for (std::uint32_t i = 0; i < size; ++i) free.push_back(chunks * size + i);
        ++chunks;
    }
    const std::uint32_t slot = free.front();
    free.pop_front();
    detail::SlotAt(slot).object = object;
    ++detail::SlotAt(slot).generation;
    return slot;
}

std::uint32_t lastId = 0;

}  // namespace

namespace detail {
std::uint32_t CurrentFrame() { return std::uint32_t(World::Get().frame); }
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
    detail::Slot& s = detail::SlotAt(slot);
    ++s.generation;
    s.expired = detail::CurrentFrame();
}

}  // namespace engine
