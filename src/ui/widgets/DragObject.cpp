/*
 * Drags by keeping what OnPress measured: the object's depth on the screen and its distance from
 * the pointer. OnDrag relies on both, so a press must come first.
 */
#include "ui/widgets/DragObject.h"

#include "engine/input/Input.h"
#include "foundation/scene/TouchZoom_.h"

using engine::Vec3;

void DragObject::Start() {
    // A start position of exactly zero counts as not set.
    if (StartPost == Vec3{}) StartPost = GetNode()->GetPosition();
}

bool DragObject::CanDrag() const { return DragThis && camera && !TouchZoom_::isZooming && engine::GetTouches().size() < 2; }

Vec3 DragObject::GetPointerInWorld() const {
    const engine::Vec2 pointer = engine::GetPointer();
    return camera->ToWorld({pointer.x, pointer.y, screenPoint.z});
}

void DragObject::OnPress() {
    if (!CanDrag()) return;
    screenPoint = camera->ToScreen(DragThis->GetPosition());
    offset = DragThis->GetPosition() - GetPointerInWorld();
    isDown = true;
}

void DragObject::OnDrag(engine::Vec2) {
    if (!CanDrag()) return;
    // With the object at x 5 and the pointer at 4, the offset is 1; a pointer at 7 then gives 8,
    // so nothing jumps.
    const Vec3 now = DragThis->GetPosition(), to = GetPointerInWorld() + offset;
    DragThis->SetPosition({isLock_x ? now.x : to.x, isLock_y ? now.y : to.y, isLock_z ? now.z : to.z});
    isDown = false;
}
