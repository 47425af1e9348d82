/*
 * Builds three meshes of a model, from light to fine, each with a shadow mesh. A part made of
 * solids becomes a net around its field, is cut where colours meet, loses its buried faces and is
 * then thinned out in steps, one for each writer. Its shadow is a net made apart and written alike
 * to all three. Parts with corners skip all this and go to AddTurnedShape.
 */
#include "builder/model/MeshMaker.h"

#include <map>
#include <stdexcept>

#include "builder/model/CornerNormals.h"
#include "builder/model/Decimator.h"
#include "builder/model/MeshWriter.h"
#include "builder/model/Scene.h"
#include "builder/model/TurnedShape.h"

namespace builder {
namespace {

constexpr std::array<double, 3> errors = {.005, .003, .0016};  // by Fineness: how far the mesh may deviate from the shape
constexpr float needle = .03f;  // triangles this thin are not made: twice the area by the longest side squared
constexpr double shadowError = .012;
constexpr float smallestShadow = .13f;  // parts smaller than this cast none

class MeshMaker {
public:
    explicit MeshMaker(const Model& m) : model(m), scene(m), writers{MeshWriter(m), MeshWriter(m), MeshWriter(m)} {
        // Scene::BuriedBy answers with one bit for each part, in 64 bits.
        if (model.parts.size() > 64) throw std::runtime_error("more than 64 parts");
    }

    std::array<engine::MeshData, 3> Make() {
        for (std::size_t i = 0; i < model.parts.size(); ++i) {
            if (model.parts[i].corners) {
                for (MeshWriter& writer : writers) AddTurnedShape(model.parts[i], writer);
            } else {
                AddPart(i);
                AddShadow(i);
            }
        }
        return {writers[0].Finish(), writers[1].Finish(), writers[2].Finish()};
    }

private:
    Decimator::BonesAt BonesOf(const Field& field) const {
        if (model.bones.size() < 2) return nullptr;
        // Holds the field by reference, so the field must outlive the decimator.
        return [&field](Vec3 p) { return field.BonesAt(p); };
    }

    void AddPart(std::size_t index) {
        const Part& part = model.parts[index];
        const Field& field = scene.Fields()[index];
        const Vec3 size = field.Around().Size();
        if (size.x <= 0 || size.y <= 0 || size.z <= 0) return;
        const float longest = field.Around().Longest();
        // Aims at 26 cells along the longest side and 7 across the shortest: .52 and .07 give the
        // smaller of .02 and .01.
        const float cell = part.cell > 0 ? part.cell : std::clamp(std::min(longest / 26, field.Around().Shortest() / 7), .005f, .022f);
        Surface surface = NetAround(field, cell);
        CutAtColors(surface, field, cell * .2f);
        LeaveOutBuried(surface, index);

        Decimator decimator(std::move(surface), BonesOf(field), needle);
        // Starts with the finest mesh, because a decimator can only go on removing points: each
        // lighter mesh continues from the one before. For a part .1 long the limit is .0014, below
        // all of errors when coarse is 1, so its three meshes come out the same.
        for (int fineness = 2; fineness >= 0; --fineness) {
            // Small round parts like eyes stay round.
            decimator.Simplify(std::min(errors[fineness] * model.coarse, std::max(longest * .014, .0006)));
            AddSurface(decimator.Result(), index, cell, writers[fineness]);
        }
    }

    // Removes faces inside other parts. Faces inside a costume piece are kept separately: they show when the piece is hidden.
    void LeaveOutBuried(Surface& surface, std::size_t index) const {
        const Field& field = scene.Fields()[index];
        std::vector<std::uint64_t> buriedBy;
        buriedBy.reserve(surface.points.size());
        for (const Vec3 p : surface.points) buriedBy.push_back(scene.BuriedBy(index, p, field.BonesAt(p)));
        std::erase_if(surface.faces, [&](Surface::Face& face) {
            // All three corners must be buried by the same part; a face whose corners lie in
            // different parts stays.
            const std::uint64_t parts = buriedBy[face.at[0]] & buriedBy[face.at[1]] & buriedBy[face.at[2]];
            for (std::size_t i = 0; i < model.parts.size(); ++i) {
                if (!(parts >> i & 1)) continue;
                const std::string& type = model.parts[i].type;
                // A cover without a type is no costume piece, and one of the same type comes and
                // goes with this part, so the face can go.
                if (type.empty() || type == model.parts[index].type) return true;
                face.under |= writers[0].PieceBit(type);
            }
            return false;
        });
    }

    void AddSurface(Surface surface, std::size_t index, float cell, MeshWriter& writer) const {
        const Field& field = scene.Fields()[index];
        const std::uint32_t piece = writer.PieceBit(model.parts[index].type);
        for (Vec3& p : surface.points) {  // back onto the shape, from which the light mesh deviated a little
            const Vec3 moved = field.OntoSurface(p, cell * .3f, 2);
            // A longer move could mean that the point has jumped to another stretch of the
            // surface, so it is not taken.
            if (Distance(moved, p) < cell) p = moved;
        }
        const CornerNormals normals(surface, field, cell);
        std::map<std::array<int, 3>, int> known;  // point, colour and side of a hard edge
        for (const Surface::Face& face : surface.faces) {
            std::array<int, 3> corners;
            for (int k = 0; k < 3; ++k) {
                const CornerNormal normal = normals.At(face, k);
                // Faces share a corner only when point, colour and side agree: a point between two
                // colours becomes two corners.
                const auto [place, isNew] = known.try_emplace({face.at[k], face.color, normal.side}, 0);
                if (isNew) place->second = writer.AddCorner(MakeCorner(field, surface.points[face.at[k]], normal.normal, face.color));
                corners[k] = place->second;
            }
            writer.AddFace(corners[0], corners[1], corners[2], piece, face.under);
        }
    }

    Corner MakeCorner(const Field& field, Vec3 p, Vec3 normal, int color) const {
        Corner corner{.position = p, .normal = normal, .color = color, .open = scene.LightAt(p, normal)};
        SetBones(corner, field);
        return corner;
    }

    void SetBones(Corner& corner, const Field& field) const {
        // Without bones the corner keeps the defaults of Corner.
        if (model.bones.empty()) return;
        const BoneShare bones = field.BonesAt(corner.position);
        corner.firstBone = bones.first;
        corner.secondBone = bones.second;
        corner.secondShare = bones.share;
    }

    void AddShadow(std::size_t index) {
        const Field& field = scene.Fields()[index];
        const float longest = field.Around().Longest();
        if (longest < smallestShadow || field.Around().Shortest() <= 0) return;
        // A length of .7 gives cells of .05, unless the part asks for larger ones.
        const float cell = std::max(model.parts[index].cell, std::clamp(longest / 14, .005f, .1f));
        Surface surface = NetAround(field, cell);
        LeaveOutBuried(surface, index);
        // AddShadowFace takes no piece bits, so faces under a costume piece can't be kept apart
        // here.
        std::erase_if(surface.faces, [](const Surface::Face& face) { return face.under != 0; });
        Decimator decimator(std::move(surface), BonesOf(field), needle);
        decimator.Simplify(shadowError * model.coarse);
        surface = decimator.Result();
        std::vector<Corner> corners;
        for (const Vec3 p : surface.points) {
            corners.push_back({.position = p, .normal = field.Normal(p, cell * .1f)});
            SetBones(corners.back(), field);
        }
        for (MeshWriter& writer : writers) {
            int first = 0;
            for (const Corner& corner : corners) first = writer.AddShadowCorner(corner);
            // The loop leaves the index of the last corner: with 5 corners ending at 24 the first
            // is 20. This needs consecutive indices.
            first -= int(corners.size()) - 1;
            for (const Surface::Face& face : surface.faces)
                writer.AddShadowFace(first + face.at[0], first + face.at[1], first + face.at[2]);
        }
    }

    const Model& model;
    const Scene scene;
    std::array<MeshWriter, 3> writers;
};

}  // namespace

std::array<engine::MeshData, 3> MakeMeshes(const Model& model) { return MeshMaker(model).Make(); }

}  // namespace builder
