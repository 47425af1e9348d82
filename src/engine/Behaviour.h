// Behaviour: a component of a node. Derive from it, override the hooks you need and add it with node->Add<T>().
//
//     class Spinner : public engine::Behaviour {
//     public:
//         float speed = 90;
//         void Step() override { GetNode()->Turn({0, speed * engine::GameStep(), 0}); }
//         FIELDS_AFTER(engine::Behaviour, speed);   // what templates may set
//         CALLS(Stop);                              // what buttons, clips and Later() may call by name
//     };
//
// Hooks must be public. An exception that leaves one is logged with the node's path; the frame continues.
#pragma once
#include <string_view>

#include "engine/Cause.h"
#include "engine/Ref.h"
#include "engine/Routine.h"

namespace engine {

class Node;
struct BehaviourKind;

class Behaviour : public Object {
public:
    Node* GetNode() const { return node; }
    const core::Type& GetType() const;
    const BehaviourKind& GetKind() const { return *kind; }

    // A disabled behaviour gets no steps; its routines continue.
    void SetEnabled(bool);
    bool IsEnabled() const { return enabled; }
    // Node active in the tree and this behaviour enabled.
    bool IsRunning() const;

    // Starts a routine that ends with this behaviour or when its node becomes inactive. It runs at once up to its first wait.
    Running Run(Routine);
    void StopRoutines();

    // Wake: once, inside the creating call, or at first activation when created inactive. The caller hasn't set any fields yet.
    virtual void Wake() {}
    // Enabled, Disabled: at once, on each change of IsRunning().
    virtual void Enabled() {}
    virtual void Disabled() {}
    // Start: once, in the frame after the creation, before the first step.
    virtual void Start() {}
    virtual void Step() {}
    virtual void FixedStep() {}
    // Removed: before the memory is freed; references already read none.
    virtual void Removed() {}

    // A fault in the combination of fields, in words: templates with such a behaviour are rejected.
    virtual std::string GetFault() const { return {}; }
    // Notifications from the system, between frames.
    virtual void FocusChanged(bool /*hasFocus*/) {}
    virtual void PauseChanged(bool /*isPaused*/) {}
    virtual void Quitting() {}

    FIELDS(enabled);

private:
    friend class Node;
    friend class World;
    bool enabled = true;
    Node* node = nullptr;
    const BehaviourKind* kind = nullptr;
    std::uint64_t onSince = 0;  // the frame in which it began to run
    int queuedCalls = 0;
    bool isAwake = false, isStarted = false, isOn = false, hasRoutines = false;
};

// How code and templates create a type of behaviour.
struct BehaviourKind {
    const core::Type* type;
    Behaviour* (*make)();
    bool hasStep, hasFixedStep;
    const std::size_t number = CountKinds();
    static std::size_t CountKinds();
};
inline const core::Type& Behaviour::GetType() const { return *kind->type; }
template <class T> const BehaviourKind& KindOf() {
    static_assert(std::is_base_of_v<Behaviour, T>);
    static const BehaviourKind kind{
        &core::Typed<T>::value,
        []() -> Behaviour* {
            if constexpr (std::is_default_constructible_v<T>) return new T;
            else return nullptr;
        },
        !std::is_same_v<decltype(&T::Step), decltype(&Behaviour::Step)>,
        !std::is_same_v<decltype(&T::FixedStep), decltype(&Behaviour::FixedStep)>,
    };
    return kind;
}

// The behaviour as a T, or none. Each kind is only checked once, so searching a whole scene is cheap.
template <class T> T* As(Behaviour* b) {
    static auto& known = *new std::vector<signed char>;  // by the number of the kind: 1 if it is a T, -1 if not
    const std::size_t kind = b->GetKind().number;
    if (kind >= known.size()) known.resize(kind + 16);
    if (!known[kind]) known[kind] = dynamic_cast<T*>(b) ? 1 : -1;
    if (known[kind] < 0) return nullptr;
    if constexpr (std::is_base_of_v<Behaviour, T>) return static_cast<T*>(b);
    else return dynamic_cast<T*>(b);
}

// Makes behaviours available to templates. Each module has one function that registers its own.
void AddBehaviourKind(const BehaviourKind&);
const BehaviourKind* FindBehaviourKind(std::string_view name);
template <class... T> void AddBehaviourKinds() { (AddBehaviourKind(KindOf<T>()), ...); }

}  // namespace engine
