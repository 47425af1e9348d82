/*
 * Turns a row of points into a ribbon of triangles that shows its broad side to the camera. An
 * enabled line stands in the running list, from which the scene fills its batch again for each
 * camera that sees it. The sides depend on where that camera is, so a batch filled for one camera
 * does not suit another.
 */
#include "engine/draw/FlatLine.h"

#include "engine/draw/Camera.h"
#include "engine/draw/FlatShape.h"
#include "engine/draw/RunningList.h"

namespace engine {

void FlatLine::Enabled() { RunningList<FlatLine>::Add(this); }
void FlatLine::Disabled() { RunningList<FlatLine>::Remove(this); }

void FlatLine::Fill(const Camera& camera, FlatBatch& out) const {
    out.vertices.clear();
    out.indices.clear();
    out.texture = texture.Get();
    out.material = material.Get();
    // One point has no direction, and the division by size() - 1 below would be by zero.
    if (points.size() < 2) return;
    const auto at = [&](std::size_t i) { return isInWorld ? points[i] : GetNode()->ToWorld(points[i]); };
    const Vec3 eye = camera.GetNode()->GetPosition(), ahead = camera.GetNode()->GetRotation() * Vec3{0, 0, 1};
    for (std::size_t i = 0; i < points.size(); ++i) {
        const float t = float(i) / float(points.size() - 1);
        // The direction runs from the point before to the point after, which evens out bends; at
        // both ends the point itself stands in for the absent neighbour.
        const Vec3 place = at(i), along = at(std::min(i + 1, points.size() - 1)) - at(i ? i - 1 : 0);
        const Vec3 side = Cross(along, camera.isOrthographic ? ahead : place - eye).Unit() * (Mix(startWidth, endWidth, t) / 2);
        const std::uint32_t color = PackColor(Mix(startColor, endColor, t));
        out.vertices.push_back({place + side, {t, 1}, color});
        out.vertices.push_back({place - side, {t, 0}, color});
        if (!i) continue;
        // Point i owns vertices 2i and 2i + 1. For i = 1 last is 2, which gives the triangles 0 1
        // 3 and 0 3 2.
        const auto last = std::uint32_t(2 * i);
        for (const std::uint32_t corner : {last - 2, last - 1, last + 1, last - 2, last + 1, last}) out.indices.push_back(corner);
    }
}

}  // namespace engine
