/*
 * Turns points between the world and the pixels of the camera's area, and keeps the camera in the
 * running list while it is enabled.
 */
#include "engine/draw/Camera.h"

#include <cmath>

#include "engine/draw/Drawing.h"
#include "engine/draw/RunningList.h"
#include "engine/draw/Window.h"

namespace engine {

Camera* Camera::Main() {
    for (Camera* camera : RunningList<Camera>::Get())
        if (camera->isMain) return camera;
    return nullptr;
}

void Camera::Enabled() { RunningList<Camera>::Add(this); }
void Camera::Disabled() { RunningList<Camera>::Remove(this); }

Rect Camera::GetArea() const {
    const Vec2 whole =
        target ? Vec2{float(target->GetWidth()), float(target->GetHeight())} : Vec2{float(GetScreenWidth()), float(GetScreenHeight())};
    return {part.x * whole.x, part.y * whole.y, part.width * whole.x, part.height * whole.y};
}

// Scale 1, so that a scaled node does not stretch the picture.
Mat4 Camera::GetView() const { return Mat4::Place(GetNode()->GetPosition(), GetNode()->GetRotation(), {1, 1, 1}).Inverse(); }

Mat4 Camera::GetProjection() const {
    const Rect area = GetArea();
    const float aspect = std::max(area.width, 1.f) / std::max(area.height, 1.f);
    if (isOrthographic) return Mat4::Orthographic(size * aspect, size, near, far);
    constexpr float degree = pi / 180;
    // In a picture narrower than leastAspect the angle grows until the width fits. With
    // leastAspect 1.6, aspect 0.8 and 60 degrees, the tangent doubles from 0.577 to 1.155, giving
    // about 98 degrees.
    const float taller = std::max(1.f, leastAspect / aspect);
    return Mat4::Perspective(2 * std::atan(std::tan(fieldOfView * degree / 2) * taller) / degree, aspect, near, far);
}

Vec3 Camera::ToScreen(Vec3 world) const {
    const Vec3 seen = GetView().Point(world);
    const Vec4 p = GetProjection().Project(seen);
    const Rect area = GetArea();
    // Keeps the division below finite for points level with the camera.
    const float w = std::abs(p.w) < 1e-6f ? 1e-6f : p.w;
    return {area.x + (p.x / w + 1) / 2 * area.width, area.y + (p.y / w + 1) / 2 * area.height, seen.z};
}

Vec3 Camera::ToWorld(Vec3 screen) const {
    const Rect area = GetArea();
    const Mat4 projection = GetProjection();
    // Undoes the division by depth in ToScreen: in perspective, the same pixel lies twice as far
    // from the axis at twice the depth. An orthographic view has no such division.
    const float reach = isOrthographic ? 1 : screen.z;
    const Vec2 share{(screen.x - area.x) / area.width, (screen.y - area.y) / area.height};
    const Vec3 seen{(share.x * 2 - 1) * reach / projection.m[0], (share.y * 2 - 1) * reach / projection.m[5], screen.z};
    return GetNode()->GetPosition() + GetNode()->GetRotation() * seen;
}

void Camera::DrawNow() { DrawCamera(*this); }

}  // namespace engine
