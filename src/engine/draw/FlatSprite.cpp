/*
 * Builds the single quad of a picture that stands in the world. The quad is computed in world
 * space from the node's position, rotation and scale, and again for each camera, because a sprite
 * that faces the camera takes its rotation from there.
 */
#include "engine/draw/FlatSprite.h"

#include "engine/draw/Camera.h"
#include "engine/draw/FlatShape.h"
#include "engine/draw/RunningList.h"

namespace engine {

void FlatSprite::Enabled() { RunningList<FlatSprite>::Add(this); }
void FlatSprite::Disabled() { RunningList<FlatSprite>::Remove(this); }

void FlatSprite::Fill(const Camera& camera, FlatBatch& out) const {
    out.vertices.clear();
    out.indices.clear();
    Texture* picture = texture.Get();
    // A texture that has a name but did not load shows the placeholder; one without a name may
    // leave the material to draw alone.
    if (!picture && !texture.GetName().empty()) picture = Texture::Missing();
    if (!picture && !material) return;
    out.texture = picture;
    out.material = material.Get();
    Vec2 whole = size;
    // Half the width of a picture of 200 by 100 pixels gives 200 * 0.5 / 100 = 1 by 1 unit.
    if (whole == Vec2{} && picture)
        whole = {float(picture->GetWidth()) * part.width / 100, float(picture->GetHeight()) * part.height / 100};
    const Node& node = *GetNode();
    const Quat turn = isFacingCamera ? camera.GetNode()->GetRotation() : node.GetRotation();
    const Vec3 scale = node.GetScale();
    // AddQuad measures from the middle to the sides, hence the halves.
    AddQuad(out, node.GetPosition(), turn * Vec3{whole.x * scale.x / 2, 0, 0}, turn * Vec3{0, whole.y * scale.y / 2, 0}, part,
            PackColor(color));
}

}  // namespace engine
