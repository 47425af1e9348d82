/*
 * Keeps the list of enabled movers and moves each at most once per frame.
 */
#include "engine/motion/Mover.h"

#include <algorithm>

#include "engine/Time.h"
#include "engine/World.h"

namespace engine {
namespace {

std::vector<Mover*> movers;  // those that stopped during the phase are none until its end
bool isMoving = false;

}  // namespace

void Mover::Enabled() { movers.push_back(this); }

void Mover::Disabled() {
    const auto at = std::ranges::find(movers, this);
    if (at == movers.end()) return;
    // Erasing here would shift the list under the loop in MoveAll() and skip a mover.
    if (isMoving) *at = nullptr;
    else movers.erase(at);
}

void MoveAll() {
    isMoving = true;
    for (std::size_t i = 0; i < movers.size(); ++i) {
        Mover* m = movers[i];
        // A mover disabled and enabled again during the phase is back at the end of the list;
        // `lastMoved` prevents a second move.
        if (!m || !m->IsRunning() || m->lastMoved == FrameNumber()) continue;
        m->lastMoved = FrameNumber();
        Guarded(m->GetNode(), [&] { m->Move(); });
    }
    isMoving = false;
    std::erase(movers, nullptr);
}

}  // namespace engine
