/*
 * Writes small meshes and clips to bytes, reads them back and expects equal values, then damages
 * them and expects BadBytes. Two builders make valid samples, so each refusal comes from the one
 * change made to it. The remaining tests check which ranges are drawn and how curves behave
 * between and beyond their keys.
 */
#include "engine/draw/MeshData.h"

#include <gtest/gtest.h>

#include "engine/draw/ClipData.h"
#include "engine/files/Bytes.h"

using namespace engine;

namespace {

MeshData Flag() {
    MeshData mesh;
    mesh.pieceTypes = {"Hat", "Scarf"};
    mesh.palette = {{.name = "cloth", .color = {1, .5f, 0, 1}, .gloss = .4f, .isSeat = true}};
    mesh.bones = {{.name = "root"}, {.name = "head", .parent = 0, .pivot = {0, 1, 0}}};
    mesh.points = {{.name = "f_head", .bone = 1, .position = {0, 1.2f, 0}}};
    mesh.vertices = {{.position = {0, 0, 0}}, {.position = {1, 0, 0}, .secondShare = 40, .bones = {0, 1}}, {.position = {0, 1, 0}}};
    mesh.indices = {0, 1, 2, 0, 1, 2};
    // The first range belongs to the hat; the second is what the hat covers and is drawn only
    // while the hat is hidden.
    mesh.ranges = {{0, 3, 1, 0}, {3, 3, 0, 1}};
    mesh.shadowVertices = mesh.vertices;
    mesh.shadowIndices = {0, 1, 2};
    return mesh;
}

ClipData Wave() {
    return {.name = "hello",
            .length = 1,
            .isLoop = true,
            .curves = {{"arm_l", ClipChannel::rz, {{0, 0}, {.4f, 90}, {.6f, 90}, {1, 0}}}},
            .events = {{.5f, "Voice", "hello"}}};
}

}  // namespace

TEST(MeshData, ComesBackAsWritten) {
    EXPECT_EQ(MeshData::Read(Flag().Write()), Flag());
    EXPECT_EQ(ClipData::Read(Wave().Write()), Wave());
}

TEST(MeshData, DamagedBytesAreRefused) {
    for (const std::string& whole : {Flag().Write(), Wave().Write()})
        for (std::size_t size = 0; size < whole.size(); ++size) {
            EXPECT_THROW(MeshData::Read(whole.substr(0, size)), BadBytes) << size;
            EXPECT_THROW(ClipData::Read(whole.substr(0, size)), BadBytes) << size;
        }

    const auto refuses = [](auto damage) {
        MeshData mesh = Flag();
        damage(mesh);
        EXPECT_THROW(MeshData::Read(mesh.Write()), BadBytes);
    };
    // Each change breaks one rule: with three vertices, 3 is no valid index, and a bone may not be
    // its own parent.
    refuses([](MeshData& m) { m.indices[0] = 3; });
    refuses([](MeshData& m) { m.ranges[0].count = 9; });
    refuses([](MeshData& m) { m.bones[1].parent = 1; });
    refuses([](MeshData& m) { m.vertices[1].bones[1] = 2; });
    refuses([](MeshData& m) { m.shadowVertices[1].color = 1; });
    refuses([](MeshData& m) { m.points[0].bone = -1; });
}

TEST(MeshData, HidingAPieceShowsWhatItCovered) {
    const MeshData mesh = Flag();
    const MeshRange &hat = mesh.ranges[0], &scalp = mesh.ranges[1];
    EXPECT_TRUE(hat.IsDrawn(0));
    // The argument holds the bits of the hidden pieces; hiding the scarf uncovers nothing under
    // the hat.
    EXPECT_FALSE(scalp.IsDrawn(mesh.PieceBit("Scarf")));
    EXPECT_FALSE(hat.IsDrawn(mesh.PieceBit("Hat")));
    EXPECT_TRUE(scalp.IsDrawn(mesh.PieceBit("Hat")));
}

TEST(ClipData, CurvesKeepWithinTheirKeys) {
    const ClipCurve curve = Wave().curves[0];
    EXPECT_FLOAT_EQ(curve.At(-1), 0);
    EXPECT_FLOAT_EQ(curve.At(.4f), 90);
    EXPECT_FLOAT_EQ(curve.At(.5f), 90);
    EXPECT_FLOAT_EQ(curve.At(2), 0);
    // Between the equal keys at .4 and .6 a smooth curve could swing past 90; the small margin is
    // for rounding only.
    for (float t = 0; t < 1; t += .01f) {
        EXPECT_GE(curve.At(t), 0);
        EXPECT_LE(curve.At(t), 90.001f);
    }
}
