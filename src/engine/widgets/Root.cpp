/*
 * Gives the interface a height in units that depends on the shape of the screen, not on its
 * pixels. Wake prepares the camera and calls Fit, which turns the height from GetHeightFor into
 * the scale of the node, hands that scale to kept panels, resizes roomy nodes and places the
 * camera. The conversions from pixels use the same height, so they match the node's scale once Fit
 * has run for the current screen.
 */
#include "engine/widgets/Root.h"

#include "engine/Scene.h"
#include "engine/draw/RunningList.h"
#include "engine/draw/Window.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Roomy.h"

namespace engine {
namespace {

constexpr float cameraDistance = 10;

float GetAspect() { return float(GetScreenWidth()) / float(std::max(GetScreenHeight(), 1)); }

// The height of the screen in units at which a page designed for this shape is fully visible from left to right.
float GetHeightFor(const Root& root, float leastAspect) {
    // With height 1080 and leastAspect 16:9, a 4:3 screen gets 1080 * 1.333 = 1440 units, which
    // keeps the width at 1920. The lower limits prevent a division by zero.
    return float(std::max(root.height, 1)) * std::max(1.f, leastAspect / std::max(GetAspect(), 0.1f));
}

// On narrow screens, pages that need less width are shown larger.
void FitRoomy(const Root& root) {
    for (const Roomy* r : RunningList<Roomy>::Get()) {
        // On a 4:3 screen, a node with leastAspect 4:3 gets 1440 / 1080 = 1.333; on 16:9 it gets
        // 1.
        const float larger = root.GetSize().y / GetHeightFor(root, r->leastAspect);
        if (r->GetNode()->GetLocalScale().x != larger) r->GetNode()->SetLocalScale({larger, larger, 1});
    }
}

}  // namespace

Root* Root::Get() {
    const auto& running = RunningList<Root>::Get();
    return running.empty() ? nullptr : running.back();
}

void Root::Wake() {
    if (!GetNode()->GetLayer()) GetNode()->layer = interfaceLayer;
    if (!camera) {
        // Made beside the root, not below it, so that it doesn't inherit the root's small scale.
        camera = CreateNode("interface camera", GetNode()->GetParent())->Add<Camera>();
        camera->clear = Camera::Clear::depth;
        camera->order = 100;
        camera->layers = std::int32_t(1u << (GetNode()->GetLayer() & 31));
    }
    camera->isOrthographic = true;
    camera->size = 1;
    camera->near = 0;
    // Fit puts the camera cameraDistance in front of the root, so the root's plane lies halfway
    // between near and far.
    camera->far = 2 * cameraDistance;
    camera->castsShadows = false;
    Fit();
}

void Root::Enabled() { RunningList<Root>::Add(this); }
void Root::Disabled() { RunningList<Root>::Remove(this); }

// Panels that were kept over a scene load are beside the root; they get its scale when the screen changes its shape.
void Root::FitKept(float scale) {
    // Shared by all roots, so a new root compares itself with the previous one. The first call
    // only records its scale.
    static float last = 0;
    const float before = std::exchange(last, scale);
    if (before == scale || before == 0) return;
    for (const Panel* p : RunningList<Panel>::Get()) {
        Node* kept = p->GetNode();
        if (!kept->GetParent() && p->GetLayer() == GetNode()->GetLayer()) kept->SetLocalScale(kept->GetLocalScale() * (scale / before));
    }
}

void Root::Fit() {
    Node* n = GetNode();
    // Orthographic size 1 shows 2 world units from bottom to top, so 1080 units need a scale of 2
    // / 1080.
    const float scale = 2 / GetSize().y;
    if (n->GetLocalScale() != Vec3{scale, scale, scale}) n->SetLocalScale({scale, scale, scale});
    FitKept(scale);
    FitRoomy(*this);
    if (!camera) return;
    const Vec3 before = n->GetPosition() - Vec3{0, 0, cameraDistance};
    if (Distance(camera->GetNode()->GetPosition(), before) > 1e-4f) camera->GetNode()->SetPosition(before);
}

Vec2 Root::GetSize() const {
    const float units = GetHeightFor(*this, leastAspect);
    return {units * GetAspect(), units};
}
float Root::GetUnitsPerPixel() const { return GetSize().y / float(std::max(GetScreenHeight(), 1)); }

Vec3 Root::FromScreen(Vec2 pixel) const {
    const Vec2 local = (pixel - Vec2{float(GetScreenWidth()), float(GetScreenHeight())} * 0.5f) * GetUnitsPerPixel();
    return GetNode()->ToWorld({local.x, local.y, 0});
}
Vec3 Root::FromWorld(Vec3 world, const Camera& seenBy) const {
    const Vec3 pixel = seenBy.ToScreen(world);
    return FromScreen({pixel.x, pixel.y});
}

}  // namespace engine
