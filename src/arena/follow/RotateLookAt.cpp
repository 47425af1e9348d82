/*
 * Turns a node towards a target, at once in LootAtTo or bit by bit in Step. Both let Aim update
 * _lookRotation and then pass it through GetRotate for the locks.
 */
#include "arena/follow/RotateLookAt.h"

#include <cmath>

#include "engine/Time.h"

using engine::Quat;

// The locks hold parts of the quaternion, not angles, so the mix has to be brought back to length
// 1: {0, 0.6, 0, 0.6} becomes about {0, 0.707, 0, 0.707}. A mix close to zero can't be scaled, and
// the current rotation stays.
Quat RotateLookAt::GetRotate(Quat q) const {
    const Quat now = GetNode()->GetRotation();
    if (!LockX && !LockY && !LockZ && !LockW) return q;
    const Quat kept{LockX ? now.x : q.x, LockY ? now.y : q.y, LockZ ? now.z : q.z, LockW ? now.w : q.w};
    const float length = std::sqrt(kept.x * kept.x + kept.y * kept.y + kept.z * kept.z + kept.w * kept.w);
    return length > 1e-6f ? Quat{kept.x / length, kept.y / length, kept.z / length, kept.w / length} : now;
}

// A target at this node's own place gives no direction, so the last one is kept.
void RotateLookAt::Aim(const engine::Node& target) {
    const engine::Vec3 direction = (target.GetPosition() - GetNode()->GetPosition()).Unit();
    if (direction.Length() > 0) _lookRotation = Quat::Look(direction);
}

void RotateLookAt::LootAtTo(const engine::Node* target) {
    if (!target) return;
    Aim(*target);
    GetNode()->SetRotation(GetRotate(_lookRotation));
}

void RotateLookAt::Step() {
    if (!Target) return;
    Aim(*Target);
    // At speed 5, a step of 0.02 seconds covers a tenth of the turn that is left, so it slows down
    // towards the end.
    GetNode()->SetRotation(Slerp(GetNode()->GetRotation(), GetRotate(_lookRotation), engine::Clamp01(engine::GameStep() * RotationSpeed)));
}
