// Shows a mesh that bends with its skeleton: critters and their costumes.
//
//     figure->SetPose(bones);                          // one matrix for each bone: from the model at rest to the pose
//     hat->SetParent(figure->GetPoint("f_tophead"), false);
#pragma once
#include <optional>
#include <span>

#include "engine/draw/MeshRenderer.h"

namespace engine {

class Figure : public MeshRenderer {
public:
    // Bones that are left out rest. The nodes of the attachment points move with them.
    void SetPose(std::span<const Mat4> bones);
    std::span<const Mat4> GetPose() const { return pose; }

    // Height in the world on which its soft shadow lies; none: that of the node.
    std::optional<float> ground;

    // The node of an attachment point, made when first asked for; none when the model has no such point.
    Node* GetPoint(std::string_view name);

private:
    void PlacePoint(Node*, const MeshPoint&) const;

    std::vector<Mat4> pose;
    std::vector<std::pair<std::string, Ref<Node>>> points;
};

}  // namespace engine
