/*
 * Turns a model into bytes and back, and finds its parts by name. Write and Read go through the
 * same fields in the same order, with nothing in between to tell them apart, so a change to one
 * needs the same change in the other. Read checks the finished model before returning it, which
 * lets drawing code use its indices without testing them again. Write checks nothing, so a model
 * that breaks the limits only shows when it is read.
 */
#include "engine/draw/MeshData.h"

#include "engine/files/Bytes.h"

namespace engine {
namespace {

// Change it along with the layout, since nothing else in the bytes tells one layout from another.
constexpr std::string_view mark = "mesh\x01";

void Require(bool isTrue, const char* what) {
    if (!isTrue) throw BadBytes(what);
}

void CheckTriangles(const MeshData& mesh, const std::vector<MeshVertex>& vertices, const std::vector<std::uint16_t>& indices) {
    Require(indices.size() % 3 == 0, "incomplete triangle");
    // Without vertices no index can pass, so such a model must have no triangles either.
    for (const std::uint16_t index : indices) Require(index < vertices.size(), "triangle with a missing corner");
    // A model without a skeleton counts as having one bone, so that the default bone 0 of its
    // vertices is accepted.
    const std::size_t bones = std::max<std::size_t>(mesh.bones.size(), 1);
    for (const MeshVertex& v : vertices) {
        // One NaN or infinite position would spoil the box and ball that Mesh computes from all
        // vertices.
        Require(std::isfinite(v.position.x) && std::isfinite(v.position.y) && std::isfinite(v.position.z),
                "corner with an invalid position");
        // The share is a signed byte, so values above 127 in the file arrive as negative ones and
        // are refused.
        Require(v.bones[0] < bones && v.bones[1] < bones && v.secondShare >= 0, "corner on a missing bone");
        // This holds for shadow vertices too: their unset colour is 0, so a model with a shadow
        // needs at least one palette entry.
        Require(v.color < mesh.palette.size(), "missing colour");
    }
}

void Check(const MeshData& mesh) {
    // PieceBit shifts a 32-bit one by the index, and vertices name colours and bones in single
    // bytes, hence these limits.
    Require(mesh.pieceTypes.size() <= 32 && mesh.palette.size() <= 256 && mesh.bones.size() <= 255, "too many parts");
    // Bone 0 can only have parent -1, and bone 3 only -1 to 2. One pass from first to last thus
    // meets each parent before its children, and no loops can form.
    for (std::size_t i = 0; i < mesh.bones.size(); ++i)
        Require(mesh.bones[i].parent >= -1 && mesh.bones[i].parent < std::int64_t(i), "bone before its parent");
    for (const MeshPoint& point : mesh.points)
        Require(point.bone >= 0 && point.bone < std::int64_t(std::max<std::size_t>(mesh.bones.size(), 1)), "point on a missing bone");
    // The end is added up in 64 bits: first 4294967295 and count 3 would wrap to 2 in 32 bits and
    // seem to fit.
    for (const MeshRange& range : mesh.ranges)
        Require(range.first % 3 == 0 && range.count % 3 == 0 && std::uint64_t(range.first) + range.count <= mesh.indices.size(),
                "range outside the triangles");
    CheckTriangles(mesh, mesh.vertices, mesh.indices);
    CheckTriangles(mesh, mesh.shadowVertices, mesh.shadowIndices);
}

}  // namespace

std::uint32_t MeshData::PieceBit(std::string_view type) const {
    // The position in the list is the bit: with "Hat" and "Scarf", "Scarf" gives 1 << 1 = 2.
    // Reordering the list would change what the masks in the ranges mean.
    for (std::size_t i = 0; i < pieceTypes.size(); ++i)
        if (pieceTypes[i] == type) return 1u << i;
    return 0;
}

// The result points into the list, so it ends with the model or when the list changes.
const MeshPoint* MeshData::FindPoint(std::string_view name) const {
    for (const MeshPoint& point : points)
        if (point.name == name) return &point;
    return nullptr;
}

std::int32_t MeshData::FindBone(std::string_view name) const {
    for (std::size_t i = 0; i < bones.size(); ++i)
        if (bones[i].name == name) return std::int32_t(i);
    return -1;
}

std::string MeshData::Write() const {
    ByteWriter out;
    out.bytes = mark;
    out.Put(std::uint32_t(pieceTypes.size()));
    for (const std::string& type : pieceTypes) out.Text(type);
    out.Put(std::uint32_t(palette.size()));
    for (const MeshColor& color : palette) {
        out.Text(color.name);
        out.Put(color.color);
        out.Put(color.gloss);
        out.Put(color.glow);
        out.Put(std::uint8_t(color.isSeat));
    }
    out.Put(std::uint32_t(bones.size()));
    for (const MeshBone& bone : bones) {
        out.Text(bone.name);
        out.Put(bone.parent);
        out.Put(bone.pivot);
    }
    out.Put(std::uint32_t(points.size()));
    for (const MeshPoint& point : points) {
        out.Text(point.name);
        out.Put(point.bone);
        out.Put(point.position);
        out.Put(point.size);
    }
    out.List(ranges);
    out.List(vertices);
    out.List(indices);
    out.List(shadowVertices);
    out.List(shadowIndices);
    // A member of a local is not moved by a plain return, so without the move all the bytes would
    // be copied.
    return std::move(out.bytes);
}

MeshData MeshData::Read(std::string_view bytes) {
    ByteReader in(bytes);
    in.Expect(mark);
    MeshData mesh;
    mesh.pieceTypes.resize(in.Count(4));
    for (std::string& type : mesh.pieceTypes) type = in.Text();
    mesh.palette.resize(in.Count(29));
    for (MeshColor& color : mesh.palette) {
        color.name = in.Text();
        color.color = in.Get<Color>();
        color.gloss = in.Get<float>();
        color.glow = in.Get<float>();
        color.isSeat = in.Get<std::uint8_t>() != 0;
    }
    mesh.bones.resize(in.Count(20));
    for (MeshBone& bone : mesh.bones) {
        bone.name = in.Text();
        bone.parent = in.Get<std::int32_t>();
        bone.pivot = in.Get<Vec3>();
    }
    mesh.points.resize(in.Count(24));
    for (MeshPoint& point : mesh.points) {
        point.name = in.Text();
        point.bone = in.Get<std::int32_t>();
        point.position = in.Get<Vec3>();
        point.size = in.Get<float>();
    }
    mesh.ranges = in.List<MeshRange>();
    mesh.vertices = in.List<MeshVertex>();
    mesh.indices = in.List<std::uint16_t>();
    mesh.shadowVertices = in.List<MeshVertex>();
    mesh.shadowIndices = in.List<std::uint16_t>();
    // Comes last because the lists refer to each other: ranges, for instance, are read before the
    // indices whose number limits them.
    Check(mesh);
    return mesh;
}

}  // namespace engine
