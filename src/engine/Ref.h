// Ref<T> points at a node, a behaviour or a made asset without owning it.
//
// It reads none from the moment Destroy() returns, and for ever after; it never dangles. Statics, callbacks and
// lists that outlive the current call hold a Ref, never a raw pointer. After each wait test it again.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <utility>

#include "core/Fields.h"

namespace engine {

class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    bool IsAlive() const { return alive; }
    std::uint32_t Id() const { return id; }  // never used twice

protected:
    friend class World;
    // References read none from here on; the memory stays until the frame removes what was destroyed.
    void Expire();

private:
    friend class AnyRef;
    template <class> friend class Ref;
    std::uint32_t slot, id;
    bool alive = true;
};

namespace detail {
struct Slot {
    Object* object = nullptr;
    std::uint32_t generation = 0;  // an odd number while the object is alive, an even one afterwards
    std::uint32_t expired = 0;     // the frame in which the last one expired
};
inline constexpr std::uint32_t slotBits = 12;
inline constinit Slot nullSlot{};
inline constinit Slot* slotChunks[1024] = {&nullSlot};  // chunks never move; slot 0 is the empty reference
inline Slot& SlotAt(std::uint32_t i) { return slotChunks[i >> slotBits][i & ((1u << slotBits) - 1)]; }
std::uint32_t CurrentFrame();
}  // namespace detail

// What a reference stores, whatever it points at.
class AnyRef {
public:
    AnyRef() = default;
    AnyRef(const Object* o) {
        if (o && o->IsAlive()) {
            slot = o->slot;
            generation = detail::SlotAt(slot).generation;
        }
    }
    Object* Get() const {
        const detail::Slot& s = detail::SlotAt(slot);
        return slot && s.generation == generation ? s.object : nullptr;
    }

protected:
    std::uint32_t slot = 0, generation = 0;
};

template <class T> class Ref : public AnyRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* o) : AnyRef(o) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& o) : Ref(o.Get()) {}

    T* Get() const { return static_cast<T*>(AnyRef::Get()); }
    explicit operator bool() const { return slot && detail::SlotAt(slot).generation == generation; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* t = Get()) return *t;
        throw std::logic_error("call through an empty reference");
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

    // The object, all its fields readable, until it is removed at the end of the frame: only for hooks
    // that run after a close and read what was closed.
    T* Peek() const {
        const detail::Slot& s = detail::SlotAt(slot);
        return slot && (s.generation == generation || s.generation == generation + 1) ? static_cast<T*>(s.object) : nullptr;
    }
    // True for the rest of the frame in which the object was destroyed, even after it is removed.
    bool IsLeaving() const {
        const detail::Slot& s = detail::SlotAt(slot);
        return slot && s.generation == generation + 1 && s.expired == detail::CurrentFrame();
    }
};
template <class T> Ref(T*) -> Ref<T>;

// As a field: templates may omit it, so the code has to check whether it is set. A plain Ref has to be set.
template <class T> class OptionalRef : public Ref<T> {
public:
    using Ref<T>::Ref;
};

// A callback that does nothing once its owner is gone: for late answers.
template <class Owner, class F> auto Bound(Owner* owner, F f) {
    return [ref = Ref<Owner>(owner), f = std::move(f)](auto&&... arguments) mutable
               requires std::is_invocable_v<F&, decltype(arguments)...>
    {
        if (ref) f(std::forward<decltype(arguments)>(arguments)...);
    };
}

}  // namespace engine

namespace core {
// References are authored by the name of a node of the same file; see Template.h.
template <class T> struct TypeOf<engine::Ref<T>> {
    static constexpr Type Make() { return {.kind = Kind::node, .size = sizeof(engine::Ref<T>), .name = TypeName<T>()}; }
};
template <class T> struct TypeOf<engine::OptionalRef<T>> {
    static constexpr Type Make() { return {.kind = Kind::node, .size = sizeof(engine::Ref<T>), .name = TypeName<T>(), .isOptional = true}; }
};
}  // namespace core
