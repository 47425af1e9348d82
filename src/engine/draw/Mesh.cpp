/*
 * Wraps model data for drawing and works out the box and ball around it once, when the mesh is
 * made. That suffices because the data is const afterwards. It also builds the placeholder box by
 * hand, in the same form as a loaded model.
 */
#include "engine/draw/Mesh.h"

namespace engine {
namespace {

// A box with the six faces in two loud colours.
MeshData MakeBox() {
    MeshData box;
    box.palette = {{"missing", {1, 0, 0.86f}}, {"missing2", {0.16f, 0, 0.24f}}};
    for (int axis = 0; axis < 3; ++axis)
        for (const float side : {-1.f, 1.f}) {
            const auto first = std::uint16_t(box.vertices.size());
            for (const auto& [u, v] : {std::pair{-1.f, -1.f}, {1.f, -1.f}, {1.f, 1.f}, {-1.f, 1.f}}) {
                float p[3];
                p[axis] = side;
                // Multiplying by side mirrors the opposite face, so one order of corners winds
                // both the same way when seen from outside.
                p[(axis + 1) % 3] = u * side;
                p[(axis + 2) % 3] = v;
                // The box stands on the origin: y runs from -0.4 + 0.4 = 0 to 0.8. The faces along
                // x and z take colour 0, those along y colour 1.
                MeshVertex vertex{
                    .position = {p[0] * 0.4f, p[1] * 0.4f + 0.4f, p[2] * 0.4f}, .normal = {0, 0, 0}, .color = std::uint8_t(axis % 2)};
                vertex.normal[std::size_t(axis)] = std::int8_t(127 * side);
                box.vertices.push_back(vertex);
            }
            for (const int corner : {0, 2, 1, 0, 3, 2}) box.indices.push_back(std::uint16_t(first + corner));
        }
    // With no piece bits in either mask, IsDrawn is true whatever is hidden.
    box.ranges = {{0, std::uint32_t(box.indices.size()), 0, 0}};
    box.shadowVertices = box.vertices;
    box.shadowIndices = box.indices;
    return box;
}

}  // namespace

Mesh::Mesh(MeshData d) : data(std::move(d)) {
    // An empty model has no first vertex to start the box from, and its radius stays 0.
    if (data.vertices.empty()) return;
    low = high = data.vertices[0].position;
    for (const MeshVertex& v : data.vertices) {
        low = {std::min(low.x, v.position.x), std::min(low.y, v.position.y), std::min(low.z, v.position.z)};
        high = {std::max(high.x, v.position.x), std::max(high.y, v.position.y), std::max(high.z, v.position.z)};
    }
    center = (low + high) * 0.5f;
    // Measured from the middle of the box to the farthest vertex, so the ball holds every vertex
    // but need not be the smallest one that does.
    for (const MeshVertex& v : data.vertices) radius = std::max(radius, Distance(center, v.position));
}

Mesh* Mesh::Missing() {
    // Never deleted, so it can still be used while other statics are torn down at exit.
    static Mesh* const missing = new Mesh(MakeBox());
    return missing;
}

}  // namespace engine
