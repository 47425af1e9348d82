/*
 * Shifts Root against the pointer's movement within limits, and restarts the tweens on Root to
 * bring it back.
 */
#include "arena/camera/DragMap.h"

#include "engine/Time.h"
#include "engine/input/Input.h"
#include "engine/motion/Tweens.h"

void DragMap::ResetPosition() {
    if (!Map || !Map->Root) return;
    if (auto* back = Map->GetNode()->Get<engine::TweenPosition>()) back->from = Map->GetNode()->GetLocalPosition();
    for (engine::Tween* tween : Map->Root->GetAll<engine::Tween>()) {
        tween->ResetToBeginning();
        tween->PlayForward();
    }
}

void DragMap::Step() {
    const std::size_t fingers = engine::GetTouches().size();
    if (fingers == 0) isCanDrag = true;
    // Two fingers block dragging until all are lifted, so lifting just one doesn't start it.
    if (fingers == 2) isCanDrag = false;
    if (!isCanDrag || !Root || !engine::IsPointerHeld(engine::PointerButton::middle) ||
        engine::IsPointerPressed(engine::PointerButton::middle))
        return;
    const engine::Vec2 move = engine::GetPointerMove() * (engine::GameStep() * delta);
    const engine::Vec3 now = Root->GetLocalPosition();
    // Limits hold the most in x and the least in y: with {5, -5}, 7 becomes 5 and -9 becomes -5.
    const auto within = [](float v, engine::Vec2 limits) { return std::max(std::min(v, limits.x), limits.y); };
    Root->SetLocalPosition({within(now.x - move.x, horizontal), within(now.y - move.y, vertical), now.z});
}
