/*
 * Finds the node under a screen pixel by turning the pixel into a line from a camera's near plane
 * to its far plane and testing colliders against it. PickAt tries the interface through all screen
 * cameras before it tries the world, so a widget seen by a low camera wins over a solid thing seen
 * by a high one. Interface colliders are flat areas ranked by place, world colliders are solid
 * shapes ranked by distance. Both tests move the line into the collider's own space.
 */
#include "engine/widgets/inside/Pick.h"

#include <optional>

#include "engine/draw/Camera.h"
#include "engine/draw/RunningList.h"
#include "engine/widgets/inside/WidgetTree.h"

namespace engine {
namespace {

struct Ray {
    Vec3 from, to;
};

Ray Through(const Camera& c, Vec2 pixel) { return {c.ToWorld({pixel.x, pixel.y, c.near}), c.ToWorld({pixel.x, pixel.y, c.far})}; }

std::vector<Camera*> ScreenCameras() {  // the last drawn first
    std::vector<Camera*> cameras;
    for (Camera* c : RunningList<Camera>::Get())
        if (!c->GetTarget() && !c->IsTargetLost()) cameras.push_back(c);
    // Stable, so that cameras of equal order stay as they stand in the running list.
    std::stable_sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->order > b->order; });
    return cameras;
}

// The area grows around its middle, and the padding is added on both sides. With width 100, scale
// 1.2 and padding 5, more.x is 10 + 5 = 15, so the area starts 15 further left and is 130 wide.
Rect GetArea(const Collider& c) {
    const auto* widget = c.followsWidget ? c.GetNode()->Get<Widget>() : nullptr;
    if (!widget) return {c.center.x - c.size.x / 2, c.center.y - c.size.y / 2, c.size.x, c.size.y};
    const Rect r = widget->GetRect();
    const Vec2 more{r.width * (c.scale.x - 1) / 2 + c.padding.x, r.height * (c.scale.y - 1) / 2 + c.padding.y};
    return {r.x - more.x, r.y - more.y, r.width + 2 * more.x, r.height + 2 * more.y};
}

std::optional<Vec3> HitFlat(const Collider& c, const Ray& ray) {
    const Mat4 back = c.GetNode()->GetMatrix().Inverse();
    const Vec3 a = back.Point(ray.from), b = back.Point(ray.to);
    // A line that runs along the plane has no single crossing, and the division below would blow
    // up.
    if (std::abs(a.z - b.z) < 1e-9f) return {};
    // The share of the way at which local z becomes 0: from z -2 to z 6 it is -2 / -8 = 0.25.
    const float t = a.z / (a.z - b.z);
    const Vec3 p = Mix(a, b, t);
    if (t < 0 || t > 1 || !GetArea(c).Contains({p.x, p.y})) return {};
    return c.GetNode()->ToWorld(p);
}

// Narrows the part of the ray that lies between two parallel planes.
bool Narrow(float from, float to, float half, float& enter, float& leave) {
    const float way = to - from;
    if (std::abs(way) < 1e-9f) return std::abs(from) <= half;
    // From -3 to 5 with half 1, the planes are crossed at 0.25 and 0.5. The min and max below keep
    // this right when the ray comes from the other side.
    const float a = (-half - from) / way, b = (half - from) / way;
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
    return enter <= leave;
}

// Where along the ray a collider in the world is hit, from 0 to 1.
std::optional<float> HitSolid(const Collider& c, const Ray& ray) {
    const Mat4 back = c.GetNode()->GetMatrix().Inverse();
    const Vec3 a = back.Point(ray.from) - c.center, b = back.Point(ray.to) - c.center;
    float enter = 0, leave = 1;
    switch (c.shape) {
    case Collider::Shape::box:
        if (Narrow(a.x, b.x, c.size.x / 2, enter, leave) && Narrow(a.y, b.y, c.size.y / 2, enter, leave) &&
            Narrow(a.z, b.z, c.size.z / 2, enter, leave))
            return enter;
        return {};
    case Collider::Shape::hexagon:
        // Three pairs of opposite sides, with normals 60 degrees apart around y. Size.x is the
        // distance between opposite sides, not between corners.
        for (int i = 0; i < 3; ++i) {
            const float x = std::cos(float(i) * pi / 3), z = std::sin(float(i) * pi / 3);
            if (!Narrow(a.x * x + a.z * z, b.x * x + b.z * z, c.size.x / 2, enter, leave)) return {};
        }
        return Narrow(a.y, b.y, c.size.y / 2, enter, leave) ? std::optional(enter) : std::nullopt;
    case Collider::Shape::ball: {
        const Vec3 way = b - a;
        // Solves t * t + 2 * p * t + q = 0 for the nearer crossing; the floor under the divisor
        // covers a ray of no length.
        const float radius = c.size.x / 2, along = Dot(way, way), p = Dot(a, way) / std::max(along, 1e-12f),
                    q = (Dot(a, a) - radius * radius) / std::max(along, 1e-12f);
        const float root = p * p - q;
        if (root < 0) return {};
        const float t = -p - std::sqrt(root);
        return t >= 0 && t <= 1 ? std::optional(t) : std::nullopt;
    }
    }
    return {};
}

Hit PickInterface(Camera& camera, Vec2 pixel) {
    WidgetTree& tree = WidgetTree::Get();
    const Ray ray = Through(camera, pixel);
    Hit best;
    std::array<std::int32_t, 3> bestPlace{};
    for (const auto& entry : tree.GetColliders()) {
        const auto place = entry.GetPlace();
        // Cheap checks come first. An equal place is not skipped, so the later collider in the
        // tree replaces the earlier one.
        if ((best.node && place < bestPlace) || !entry.panel->IsSeenBy(camera)) continue;
        const auto point = HitFlat(*entry.collider, ray);
        if (!point || !entry.panel->IsVisibleAt(*point) || GetAlphaAt(entry.collider->GetNode()) <= 0) continue;
        best = {entry.collider->GetNode(), *point, &camera, true};
        bestPlace = place;
    }
    return best;
}

}  // namespace

Hit PickAt(Vec2 pixel) {
    WidgetTree::Get().Update();
    const auto cameras = ScreenCameras();
    for (Camera* c : cameras)
        if (Hit hit = PickInterface(*c, pixel); hit.node) return hit;
    for (Camera* c : cameras) {
        const Ray ray = Through(*c, pixel);
        Hit hit = PickAlong(ray.from, ray.to, c->layers);
        hit.camera = c;
        if (hit.node) return hit;
    }
    return {};
}

Hit PickAlong(Vec3 from, Vec3 to, std::int32_t layers) {
    Hit best;
    // Beyond the greatest share HitSolid returns, which is 1, so the first hit is taken.
    float nearest = 2;
    for (const Collider* c : RunningList<Collider>::Get()) {
        const Node* n = c->GetNode();
        if (!(layers >> (n->GetLayer() & 31) & 1) || n->GetAbove<Panel>()) continue;
        const auto at = HitSolid(*c, {from, to});
        if (at && *at < nearest) {
            nearest = *at;
            best = {c->GetNode(), Mix(from, to, *at)};
        }
    }
    return best;
}

}  // namespace engine
