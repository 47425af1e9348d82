/*
 * Keeps the register in which behaviour kinds are found by type name, and passes a behaviour's
 * switching and routines on to the world.
 */
#include "engine/Behaviour.h"

#include <map>
#include <stdexcept>

#include "engine/World.h"

namespace engine {
namespace {
std::map<std::string, const BehaviourKind*, std::less<>>& Kinds() {
    static std::map<std::string, const BehaviourKind*, std::less<>> kinds;
    return kinds;
}
}  // namespace

std::size_t BehaviourKind::CountKinds() {
    // Gives 0 at the first call, then 1, so no two calls share a number.
    static std::size_t count = 0;
    return count++;
}

void AddBehaviourKind(const BehaviourKind& kind) {
    // Stores the pointer only, so the kind must outlive the register. Adding the same kind again
    // changes nothing.
    const auto [known, isNew] = Kinds().try_emplace(std::string(kind.type->name), &kind);
    if (!isNew && known->second != &kind)
        throw std::logic_error("two behaviours are named " + known->first + ": templates could not tell them apart");
}
const BehaviourKind* FindBehaviourKind(std::string_view name) {
    const auto found = Kinds().find(name);
    return found == Kinds().end() ? nullptr : found->second;
}

void Behaviour::SetEnabled(bool on) {
    // Set before the world is told, since IsRunning reads it.
    enabled = on;
    World::Get().UpdateRunning(this);
}
bool Behaviour::IsRunning() const { return IsAlive() && enabled && node && node->IsActive(); }

Running Behaviour::Run(Routine r) { return World::Get().Start(this, std::move(r)); }
void Behaviour::StopRoutines() { World::Get().StopRoutines(this); }

}  // namespace engine
