/*
 * Keeps the bone matrices of a bending mesh and the nodes that ride on its attachment points. A
 * new pose moves the nodes made so far, and a node made later is placed by the stored pose, so
 * either call may come first. Without a mesh the pose is still stored, but no node moves or is
 * made.
 */
#include "engine/draw/Figure.h"

#include "engine/Scene.h"

namespace engine {

void Figure::SetPose(std::span<const Mat4> bones) {
    pose.assign(bones.begin(), bones.end());
    const Mesh* model = mesh.Get();
    if (!model) return;
    for (const auto& [name, node] : points)
        if (const MeshPoint* point = model->data.FindPoint(name); point && node) PlacePoint(node.Get(), *point);
}

Node* Figure::GetPoint(std::string_view name) {
    for (const auto& [known, node] : points)
        if (known == name && node) return node.Get();
    const Mesh* model = mesh.Get();
    const MeshPoint* point = model ? model->data.FindPoint(name) : nullptr;
    if (!point) return nullptr;
    Node* node = CreateNode(std::string(name), GetNode());
    node->layer = GetNode()->layer;
    PlacePoint(node, *point);
    points.emplace_back(name, node);
    return node;
}

void Figure::PlacePoint(Node* node, const MeshPoint& point) const {
    // An index past the pose, or a negative one made huge by the cast, gets the default matrix.
    const Mat4 bone = std::size_t(point.bone) < pose.size() ? pose[std::size_t(point.bone)] : Mat4{};
    // The lengths of the moved axes are the bone's scale: x stretched to 2 with a point size of
    // 0.5 gives 1.
    const Vec3 x = bone.Direction({1, 0, 0}), y = bone.Direction({0, 1, 0}), z = bone.Direction({0, 0, 1});
    node->SetLocalPosition(bone.Point(point.position));
    node->SetLocalRotation(Quat::Look(z, y));
    node->SetLocalScale(Vec3{x.Length(), y.Length(), z.Length()} * point.size);
}

}  // namespace engine
