#include "engine/draw/Camera.h"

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

Vec2 Camera::GetPictureSize() const {
    if (target) return {float(target->GetWidth()), float(target->GetHeight())};
    return {float(GetScreenWidth()), float(GetScreenHeight())};
}

Mat4 Camera::GetView() const { return Mat4::Place(GetNode()->GetPosition(), GetNode()->GetRotation(), {1, 1, 1}).Inverse(); }

Mat4 Camera::GetProjection() const {
    const Vec2 picture = GetPictureSize();
    const float aspect = picture.x / std::max(picture.y, 1.f);
    return isOrthographic ? Mat4::Orthographic(size * aspect, size, near, far) : Mat4::Perspective(fieldOfView, aspect, near, far);
}

Vec3 Camera::ToScreen(Vec3 world) const {
    const Vec3 seen = GetView().Point(world);
    const Vec4 p = GetProjection().Project(seen);
    const Vec2 picture = GetPictureSize();
    const float w = std::abs(p.w) < 1e-6f ? 1e-6f : p.w;
    return {(p.x / w + 1) / 2 * picture.x, (p.y / w + 1) / 2 * picture.y, seen.z};
}

Vec3 Camera::ToWorld(Vec3 screen) const {
    const Vec2 picture = GetPictureSize();
    const Mat4 projection = GetProjection();
    const float reach = isOrthographic ? 1 : screen.z;
    const Vec3 seen{(screen.x / picture.x * 2 - 1) * reach / projection.m[0], (screen.y / picture.y * 2 - 1) * reach / projection.m[5], screen.z};
    return GetNode()->GetPosition() + GetNode()->GetRotation() * seen;
}

void Camera::DrawNow() { DrawCamera(*this); }

}  // namespace engine
