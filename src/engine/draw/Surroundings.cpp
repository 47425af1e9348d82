/*
 * Keeps the shared surroundings equal to those of the Scenery enabled last, by copying them
 * whenever that one changes.
 */
#include "engine/draw/Surroundings.h"

#include <vector>

namespace engine {
namespace {

std::vector<const Scenery*> running;  // the last one is in force

}  // namespace

Surroundings& GetSurroundings() {
    static Surroundings surroundings;
    return surroundings;
}

void Scenery::Enabled() {
    running.push_back(this);
    GetSurroundings() = surroundings;
}

void Scenery::Disabled() {
    // Asked before the removal, since afterwards back() is another one.
    const bool isInForce = running.back() == this;
    std::erase(running, this);
    if (isInForce) GetSurroundings() = running.empty() ? Surroundings() : running.back()->surroundings;
}

}  // namespace engine
