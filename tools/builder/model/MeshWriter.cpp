/*
 * Gathers the corners and triangles of one mesh in the engine's space. The constructor copies
 * palette, bones and points from the model and lists its piece types, which PieceBit needs before
 * faces are added. Adding a corner returns the index that faces name it by. Faces wait in a list
 * until Finish sorts them into ranges and moves the mesh out, so Finish comes last and once.
 */
#include "builder/model/MeshWriter.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

namespace builder {
namespace {

// The figure's left is +x in recipes, and -x in the engine. The order of the corners is then right without a change.
Vec3 InEngine(Vec3 v) { return {-v.x, v.y, v.z}; }

engine::MeshVertex ToVertex(const Corner& corner) {
    const Vec3 normal = InEngine(corner.normal) * 127;
    // A unit normal lands in -127 to 127, which fits a signed byte; .5 becomes 63.5 and is rounded
    // to 64.
    const auto byte = [](float v) { return std::int8_t(std::lround(v)); };
    return {.position = InEngine(corner.position),
            .normal = {byte(normal.x), byte(normal.y), byte(normal.z)},
            .secondShare = byte(corner.secondShare * 127),
            .color = std::uint8_t(corner.color),
            .open = std::uint8_t(std::lround(engine::Clamp01(corner.open) * 255)),
            .bones = {std::uint8_t(corner.firstBone), std::uint8_t(corner.secondBone)}};
}

// Indices have 16 bits, so the last corner a face can name is 65535.
constexpr std::size_t maxCorners = 65536;

}  // namespace

MeshWriter::MeshWriter(const Model& model) {
    mesh.palette = model.palette;
    mesh.bones = model.bones;
    mesh.points = model.points;
    for (engine::MeshBone& bone : mesh.bones) bone.pivot = InEngine(bone.pivot);
    for (engine::MeshPoint& point : mesh.points) point.position = InEngine(point.position);
    for (const Part& part : model.parts)
        if (!part.type.empty() && !mesh.PieceBit(part.type)) mesh.pieceTypes.push_back(part.type);
}

int MeshWriter::AddCorner(const Corner& corner) {
    mesh.vertices.push_back(ToVertex(corner));
    return int(mesh.vertices.size()) - 1;
}

void MeshWriter::AddFace(int a, int b, int c, std::uint32_t pieces, std::uint32_t under) { faces.push_back({pieces, under, {a, b, c}}); }

int MeshWriter::AddShadowCorner(const Corner& corner) {
    mesh.shadowVertices.push_back(ToVertex(corner));
    return int(mesh.shadowVertices.size()) - 1;
}

void MeshWriter::AddShadowFace(int a, int b, int c) {
    for (const int corner : {a, b, c}) mesh.shadowIndices.push_back(std::uint16_t(corner));
}

engine::MeshData MeshWriter::Finish() {
    // AddShadowFace has cut its indices to 16 bits already; this check keeps a mesh with wrapped
    // indices from getting out.
    if (mesh.vertices.size() > maxCorners || mesh.shadowVertices.size() > maxCorners)
        throw std::runtime_error("too many corners; raise coarse");
    // Faces that show while no piece is hidden come first, so that they can be drawn in one go.
    std::ranges::stable_sort(faces, {}, [](const Face& face) { return std::tuple(face.under, face.pieces); });
    // After sorting, faces with equal bits are neighbours, so a range ends where the bits change.
    // Two faces alike give one range with a count of 6.
    for (const Face& face : faces) {
        const bool isNew = mesh.ranges.empty() || mesh.ranges.back().pieces != face.pieces || mesh.ranges.back().under != face.under;
        if (isNew) mesh.ranges.push_back({std::uint32_t(mesh.indices.size()), 0, face.pieces, face.under});
        mesh.ranges.back().count += 3;
        for (const int corner : face.at) mesh.indices.push_back(std::uint16_t(corner));
    }
    return std::move(mesh);
}

}  // namespace builder
