/*
 * Mixes clips into one pose and writes it to the bones of a figure or to nodes. Add() gathers
 * weighted sums per target and channel; Show() then finds the bone or node of each target, writes
 * the mix and empties the sums for the next frame. Targets outlast the frame, with what was found
 * for them and their rest, so one that no clip moves any more has weight 0 and its position,
 * rotation and scale return to rest.
 */
#include "engine/motion/Pose.h"

#include "engine/Scene.h"
#include "engine/draw/Figure.h"
#include "engine/motion/Look.h"

namespace engine {
namespace {

using enum ClipChannel;

Node* FindByName(Node& root, const std::string& name) { return name == "." || name == root.name ? &root : root.FindBelow(name); }

}  // namespace

// If the weights add up to less than one, the resting value gets the remaining share.
float Pose::Target::Get(ClipChannel c, float rest) const {
    const float weight = weights[std::size_t(c)], sum = sums[std::size_t(c)];
    // Values 4 and 8 at weights 0.25 each sum to 3; with a rest of 2 the result is 3 + 2 * 0.5 =
    // 4. Weights above one are divided out, so they give an average.
    return weight >= 1 ? sum / weight : sum + rest * (1 - weight);
}

// Along sx, sy or sz, with the squash.
float Pose::Target::GetSize(ClipChannel axis) const {
    // The squash keeps the volume: 4 along y gives 1 / sqrt(4) = 0.5 along x and z. The lower
    // limit keeps the root and the division valid at 0 or below; "eyes" keep their width.
    const float tall = std::max(Get(squash, 1), 1e-3f);
    const float own = axis == sy ? tall : name == "eyes" ? 1 : 1 / std::sqrt(tall);
    return Get(axis, 1) * own;
}

std::size_t Pose::FindTarget(const std::string& name) {
    for (std::size_t i = 0; i < targets.size(); ++i)
        if (targets[i].name == name) return i;
    // Callers keep the index, not a pointer, since the list may move when it grows.
    targets.push_back({.name = name});
    return targets.size() - 1;
}

void Pose::Add(const Clip& clip, float time, float weight) {
    auto& found = curves[clip.Id()];
    // True at the first use of a clip, or when its number of curves has changed.
    if (found.size() != clip.data.curves.size()) {
        found.clear();
        for (const ClipCurve& curve : clip.data.curves) found.push_back(FindTarget(curve.bone));
    }
    for (std::size_t i = 0; i < found.size(); ++i) {
        const ClipCurve& curve = clip.data.curves[i];
        Target& target = targets[found[i]];
        target.sums[std::size_t(curve.channel)] += curve.At(time) * weight;
        target.weights[std::size_t(curve.channel)] += weight;
    }
}

void Pose::Show(Node& root) {
    if (targets.empty()) return;
    FindTargets(root);
    if (figure) ShowFigure();
    for (Target& target : targets) {
        if (target.node) ShowNode(target);
        target.sums.fill(0);
        target.weights.fill(0);
    }
}

// A new costume has a new mesh, and maybe other bones; a list that was refilled has new nodes.
void Pose::FindTargets(Node& root) {
    if (!figure) figure = root.GetBelow<Figure>(true);
    const Mesh* now = figure ? figure->mesh.Get() : nullptr;
    if (std::exchange(mesh, now) != now)
        for (Target& target : targets) {
            target.bone = -1;
            target.node = nullptr;
            target.soughtIn = 0;
        }
    for (Target& target : targets) {
        // What wasn't found is sought again only when the tree has changed, not in each frame.
        if (target.bone >= 0 || target.node || target.soughtIn == GetTreeVersion()) continue;
        target.soughtIn = GetTreeVersion();
        // The name may now lead to another node, whose own place must become the rest.
        target.hasRest = false;
        target.bone = mesh ? mesh->data.FindBone(target.name) : -1;
        target.node = target.bone < 0 ? FindByName(root, target.name) : nullptr;
    }
}

void Pose::ShowFigure() {
    if (!mesh || mesh->data.bones.empty()) return;
    const auto& bones = mesh->data.bones;
    std::vector<const Target*> moved(bones.size());
    for (const Target& target : targets)
        if (target.bone >= 0) moved[std::size_t(target.bone)] = &target;
    std::vector<Mat4> pose(bones.size());
    for (std::size_t i = 0; i < bones.size(); ++i) {
        if (const Target* t = moved[i]) {
            const Vec3 pivot = bones[i].pivot, offset{t->Get(px, 0), t->Get(py, 0), t->Get(pz, 0)};
            const Quat turn = Quat::FromEuler({t->Get(rx, 0), t->Get(ry, 0), t->Get(rz, 0)});
            // Scales and turns about the pivot instead of the origin: a pivot at (0, 2, 0) with an
            // offset of (1, 0, 0) ends at (1, 2, 0), whatever the turn and size.
            pose[i] =
                Mat4::Place(pivot + offset, turn, {t->GetSize(sx), t->GetSize(sy), t->GetSize(sz)}) * Mat4::Place(-pivot, {}, {1, 1, 1});
        }
        // Needs parents to stand before their children in the list, so that the parent's matrix is
        // already complete here.
        if (bones[i].parent >= 0) pose[i] = pose[std::size_t(bones[i].parent)] * pose[i];
    }
    figure->SetPose(pose);
}

void Pose::ShowNode(Target& t) {
    Node& node = *t.node;
    const Place now{node.GetLocalPosition(), node.GetLocalRotation(), node.GetLocalScale()};
    // With rest 1 and offset 2 the node is shown at 3. If it is still at 3 in the next frame, the
    // rest stays 1; if other code put it at 5, the rest becomes 5. Without this test the offset
    // would be added again in each frame.
    if (!t.hasRest || now != t.shown) {
        t.rest = now;
        t.hasRest = true;
    }
    t.shown = t.rest;
    t.shown.position += Vec3{t.Get(px, 0), t.Get(py, 0), t.Get(pz, 0)};
    if (t.Has(rx) || t.Has(ry) || t.Has(rz))
        t.shown.rotation = t.rest.rotation * Quat::FromEuler({t.Get(rx, 0), t.Get(ry, 0), t.Get(rz, 0)});
    t.shown.scale = t.rest.scale * Vec3{t.GetSize(sx), t.GetSize(sy), t.GetSize(sz)};
    if (t.shown != now) {
        node.SetLocalPosition(t.shown.position);
        node.SetLocalRotation(t.shown.rotation);
        node.SetLocalScale(t.shown.scale);
    }
    ShowLook(t);
    // The rest counts as on: a clip that says 0 at weight 0.4 gives 0.6, and the node stays on
    // until that weight passes 0.5.
    if (t.Has(active)) node.SetActive(t.Get(active, 1) >= 0.5f);
}

void Pose::ShowLook(const Target& t) {
    if (!t.Has(alpha) && !t.Has(red) && !t.Has(green) && !t.Has(blue) && !t.Has(width) && !t.Has(height)) return;
    Look look(*t.node);
    if (t.Has(alpha)) look.SetAlpha(Clamp01(t.Get(alpha, look.GetAlpha())));
    const Color was = look.GetColor();
    const Color color{t.Get(red, was.r), t.Get(green, was.g), t.Get(blue, was.b), was.a};
    if (color != was) look.SetColor(color);
    const Vec2 size = look.GetSize();
    const Vec2 wanted{t.Get(width, size.x), t.Get(height, size.y)};
    if (wanted != size) look.SetSize(wanted);
}

}  // namespace engine
