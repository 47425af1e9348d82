/*
 * Advances a progress value in each step and places the locator at that point of the path. Walk
 * decides what happens at the ends, SetProgress applies the result.
 */
#include "ui/motion/SplineWalker.h"

#include <algorithm>

void SplineWalker::SetProgress(float to) {
    m_progress = to;
    if (!locator || !spline) return;
    locator->SetLocalPosition(spline.At(to));
    if (lookForward) locator->SetLocalRotation(engine::Quat::Look(spline.DirectionAt(to)));
}

void SplineWalker::ResetAnimation() {
    goingForward = isAnimRunning = true;
    SetProgress(0);
}

// From 0.9, a way of 0.3 gives 1.2: Loop goes on at 0.2, PingPong turns back at 0.8, Once stays at
// 1. On the way back, 0.1 becomes -0.2 and then 0.2, forward again.
void SplineWalker::Walk(float way) {
    float to = m_progress + (goingForward ? way : -way);
    if (to > 1) {
        to = mode == SplineWalkerMode::Loop ? to - 1 : mode == SplineWalkerMode::PingPong ? 2 - to : 1;
        goingForward = mode != SplineWalkerMode::PingPong;
    } else if (to < 0) {
        to = -to;
        goingForward = true;
    }
    SetProgress(std::clamp(to, 0.f, 1.f));  // a frame may last longer than the rest of the path
}
