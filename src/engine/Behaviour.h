// Behaviour: what a node carries. Derive from it, override the hooks you need and add it with node->Add<T>().
//
//     class Spinner : public engine::Behaviour {
//     public:
//         float speed = 90;
//         void Step() override { GetNode()->Turn({0, speed * engine::GameStep(), 0}); }
//         FIELDS_AFTER(engine::Behaviour, speed);   // what templates may set
//         CALLS(Stop);                              // what buttons, clips and Later() may call by name
//     };
//
// Hooks must be public. An exception that leaves one is logged with the node's path; the frame goes on.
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

    // A switched-off behaviour loses its steps; its routines go on.
    void SetEnabled(bool);
    bool IsEnabled() const { return enabled; }
    // Node active in the tree and this behaviour enabled.
    bool IsRunning() const;

    // Starts a routine that ends with this behaviour or when its node becomes inactive. Its first stretch runs at once.
    Running Run(Routine);
    void StopRoutines();

    // Wake: once, inside the creating call, or at first activation when created inactive. Its fields from code are not set yet.
    virtual void Wake() {}
    // Enabled, Disabled: at once, on each change of IsRunning().
    virtual void Enabled() {}
    virtual void Disabled() {}
    // Start: once, in the frame after the creation, before the first step.
    virtual void Start() {}
    virtual void Step() {}
    virtual void FixedStep() {}
    // Removed: before the memory goes; references read none already.
    virtual void Removed() {}

    // What is wrong with the fields together, in words: a template with such a behaviour is refused.
    virtual std::string GetFault() const { return {}; }
    // What the system tells the game, between frames.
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

// How a type of behaviour is made by code and by templates.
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

// The behaviour as a T, or none. Each kind is asked only once, so looking through a whole scene is cheap.
template <class T> T* As(Behaviour* b) {
    static auto& known = *new std::vector<signed char>;  // by the number of the kind: 1 it is one, -1 it is none
    const std::size_t kind = b->GetKind().number;
    if (kind >= known.size()) known.resize(kind + 16);
    if (!known[kind]) known[kind] = dynamic_cast<T*>(b) ? 1 : -1;
    if (known[kind] < 0) return nullptr;
    if constexpr (std::is_base_of_v<Behaviour, T>) return static_cast<T*>(b);
    else return dynamic_cast<T*>(b);
}

// Lets templates name these behaviours. Each module has one function that does this for its own.
void AddBehaviourKind(const BehaviourKind&);
const BehaviourKind* FindBehaviourKind(std::string_view name);
template <class... T> void AddBehaviourKinds() { (AddBehaviourKind(KindOf<T>()), ...); }

}  // namespace engine
