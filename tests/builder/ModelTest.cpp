/*
 * Turns short recipe texts into models, meshes and clips, and checks the results by numbers that
 * can be worked out from the recipe. A text goes through Recipes::Add, then ModelReader, whose
 * Finish gives a Model, and then MakeMeshes, which gives one mesh for each fineness; clips go from
 * the recipes straight to ReadClip. The helpers at the top each cover a longer stretch of that
 * path, so a test can start from a few lines of text. Faults in a recipe are gathered and compared
 * with their line numbers.
 */
#include <gmock/gmock.h>

#include <map>

#include "builder/model/ClipReader.h"
#include "builder/model/Field.h"
#include "builder/model/MeshMaker.h"
#include "builder/model/ModelReader.h"

using namespace builder;
using engine::MeshData;
using engine::Vec3;
using testing::ElementsAre;

namespace {

// The text is filed as toys.txt, which is why the expected fault messages begin with that name.
// Faults found here are kept in recipes.faults and not thrown.
Recipes ReadRecipes(const std::string& text) {
    Recipes recipes;
    recipes.Add("toys.txt", text);
    return recipes;
}

// The names must exist in recipes, because the result of Find is used without a test for null.
// Several names would be read one after the other into the same model.
Model ReadModel(const Recipes& recipes, const std::vector<std::string>& names = {"toy"}) {
    ModelReader reader(recipes);
    for (const std::string& name : names) reader.Read(*recipes.Find(Recipe::Kind::model, name));
    return reader.Finish();
}

// Red is declared first and blue second, so a vertex has color 0 for red and 1 for blue; the tests
// below rely on these numbers. The value of fineness is the index into the meshes.
MeshData MakeToy(const std::string& lines, Fineness fineness = Fineness::match) {
    return MakeMeshes(ReadModel(ReadRecipes("model toy\ncolor red ff0000\ncolor blue 0000ff\n" + lines)))[int(fineness)];
}

// Faults come in two lots: those kept while the text was split into recipes, then those thrown
// while the model is read. The list is therefore not in the order of lines.
std::vector<std::string> FaultsOf(const Recipes& recipes) {
    std::vector<std::string> messages;
    for (const Fault& fault : recipes.faults) messages.push_back(fault.Message());
    try {
        ReadModel(recipes);
    } catch (const Faults& faults) {
        for (const Fault& fault : faults.list) messages.push_back(fault.Message());
    }
    return messages;
}

// index is a place in mesh.indices, which has three for each triangle, and not the number of a
// vertex.
Vec3 Corner(const MeshData& mesh, std::size_t index) { return mesh.vertices[mesh.indices[index]].position; }

// Corners at a hard edge share their place, not their index.
bool IsClosed(const MeshData& mesh) {
    // Places are rounded to a ten-thousandth, so that corners which differ only by float error get
    // the same key: .20003 and .2 both become 2000.
    const auto key = [&](std::size_t i) {
        const Vec3 p = Corner(mesh, i);
        return std::array{std::lround(p.x * 1e4f), std::lround(p.y * 1e4f), std::lround(p.z * 1e4f)};
    };
    std::map<std::pair<std::array<long, 3>, std::array<long, 3>>, int> edges;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3)
        for (int k = 0; k < 3; ++k) {
            const auto a = key(i + k), b = key(i + (k + 1) % 3);
            // An edge is stored with its smaller end first and counts +1 when walked that way, -1
            // when walked back. Two neighbours that face the same way walk their common edge in
            // opposite directions, which gives 0. A hole leaves 1 or -1, and a triangle turned
            // over leaves 2 or -2. An edge whose ends round to one place is only ever counted
            // down, so it fails too.
            a < b ? ++edges[{a, b}] : --edges[{b, a}];
        }
    // A mesh without triangles has no edges and passes, so emptiness has to be ruled out
    // elsewhere.
    return std::ranges::all_of(edges, [](const auto& edge) { return edge.second == 0; });
}

}  // namespace

TEST(ModelReader, NamesEveryFaultWithItsLine) {
    const Recipes recipes = ReadRecipes(R"(ball 0 0 0 1 red
model toy            # line 2
color red ff00
color blue 0000ff
ball 0 0 0 1 green
ball 0 0 1 blue
box 0 0 0 1 1 1 blue @tail
use nothing
part cap Hatt
use stick
wrap shirt .1 blue
spin 3
ball 0 0 0 1 blue rot 0 0
macro stick
caps 0 0 0  0 1 0  $r blue
model toy
)");
    EXPECT_THAT(FaultsOf(recipes),
                ElementsAre("toys.txt:1: expected model, macro or clip first", "toys.txt:16: model toy is already in toys.txt:2",
                            "toys.txt:3: expected a colour like 8cc452, found ff00", "toys.txt:5: no colour green",
                            "toys.txt:6: ball takes x y z and one or three radii", "toys.txt:7: no bone tail",
                            "toys.txt:8: no macro or model nothing", "toys.txt:9: no piece type Hatt", "toys.txt:15: no value given for $r",
                            "toys.txt:11: no part shirt to wrap", "toys.txt:12: unknown command spin",
                            "toys.txt:13: expected degrees at the end of the line"));
}

// Pasting a recipe into itself would never end. The fault names the line of the use, not that of
// the model.
TEST(ModelReader, ARecipeThatUsesItselfIsAFault) {
    EXPECT_THAT(FaultsOf(ReadRecipes("model toy\nuse toy")), ElementsAre("toys.txt:2: toy uses itself"));
}

TEST(ModelReader, MacrosArePastedInPlaceAndMirrorsTakeTheOtherSide) {
    const Model model = ReadModel(ReadRecipes(R"(
macro ear
ball 0 1 0  $r  fur @ear_l mirror
model toy
color fur ffffff
bone head - 0 0 0
bone ear_l head 1 0 0
bone ear_r head -1 0 0
use ear 2 0 0 .5 r=.4
)"));
    // The use moves the macro by 2 0 0 and scales it by .5, so the place 0 1 0 becomes 2 .5 0 and
    // the radius .4 becomes .2. The mirror turns x round after the move, or the second ear would
    // be at 2 as well, and it takes ear_r for ear_l.
    const auto& ears = model.parts.at(0).solids;
    ASSERT_EQ(ears.size(), 2u);
    EXPECT_EQ(ears[0].center, (Vec3{2, .5f, 0}));
    EXPECT_EQ(ears[1].center, (Vec3{-2, .5f, 0}));
    EXPECT_FLOAT_EQ(ears[0].size.x, .2f);
    EXPECT_EQ(model.bones[ears[0].bone].name, "ear_l");
    EXPECT_EQ(model.bones[ears[1].bone].name, "ear_r");
}

TEST(Field, NearbySolidsGiveTheSameDistance) {
    const Model model = ReadModel(ReadRecipes(R"(
model toy
color a ffffff
ball 0 0 0  .3 .2 .25  a
caps .1 .1 0  .5 .6 .1  .1 .05  a ~.06 mirror
box 0 .3 .2  .1 .1 .2  a cut ~.03 rot 10 20 30
box 0 0 0  .6 .55 .6  a keep ~.02
cone 0 .4 0  .1 .02 .1  a
)"));
    const Field field(model.parts[0]);
    for (float x = -.6f; x <= .6f; x += .15f)
        for (float y = -.3f; y <= .7f; y += .1f)
            for (float z = -.3f; z <= .4f; z += .1f) {
                const Vec3 center{x, y, z};
                // Only places within .15 of the surface, inside or outside, are compared.
                if (std::abs(field.At(center)) > .15f) continue;
                const Field near = field.Near(center, .05f);
                // Each step is about .042 long, .03 times the root of 2, and so stays within the
                // .05 given to Near. Further out the two fields need not agree.
                for (const Vec3 step : {Vec3{.03f, .03f, 0}, Vec3{-.03f, 0, .03f}, Vec3{0, -.03f, -.03f}})
                    EXPECT_NEAR(near.At(center + step), field.At(center + step), 1e-5f);
            }
}

TEST(MeshMaker, ABallIsRoundClosedAndFacesOutwards) {
    // Holds the number of indices of the mesh before, three for each triangle. It must grow from
    // match to menu to portrait, so the order of the list below matters.
    std::size_t triangles = 0;
    for (const Fineness fineness : {Fineness::match, Fineness::menu, Fineness::portrait}) {
        const MeshData mesh = MakeToy("ball 0 0 0 .3 red", fineness);
        EXPECT_TRUE(IsClosed(mesh));
        for (const engine::MeshVertex& v : mesh.vertices) EXPECT_NEAR(v.position.Length(), .3f, .0005f);
        for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
            // The ball lies around the origin, so a + b + c points outwards from its middle. The
            // normal from the cross product has to point the other way for the winding that the
            // renderer expects.
            const Vec3 a = Corner(mesh, i), b = Corner(mesh, i + 1), c = Corner(mesh, i + 2);
            EXPECT_LT(Dot(Cross(b - a, c - a), a + b + c), 0) << "counter-clockwise from outside, with z away from the viewer";
        }
        EXPECT_GT(mesh.indices.size(), triangles);
        triangles = mesh.indices.size();
    }
}

TEST(MeshMaker, HardEdgesStaySharpAndCheap) {
    const MeshData mesh = MakeToy("box 0 0 0  .2 .2 .2  0 red");
    EXPECT_TRUE(IsClosed(mesh));
    // A plain box needs 12 triangles, two for each side; 40 leaves some room but no finely divided
    // faces.
    EXPECT_LE(mesh.indices.size() / 3, 40u);
    // The largest coordinate is .2 everywhere on the surface of this box, its corners included.
    // Rounding by .05 would draw a corner in to about .179 and fail.
    for (const engine::MeshVertex& v : mesh.vertices)
        EXPECT_NEAR(std::max({std::abs(v.position.x), std::abs(v.position.y), std::abs(v.position.z)}), .2f, .002f);
}

TEST(MeshMaker, ColoursMeetInACleanLine) {
    // The painting box has its middle at y = .55 and half a height of .5, so its lower face cuts
    // the ball at .05. The limits below allow .005 to either side of that line.
    const MeshData mesh = MakeToy("ball 0 0 0 .3 red\nbox 0 .55 0  1 .5 1 blue paint");
    int blue = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); ++i) {
        const engine::MeshVertex& v = mesh.vertices[mesh.indices[i]];
        blue += v.color == 1;
        if (v.color == 1) {
            EXPECT_GT(v.position.y, .045f);
        } else {
            EXPECT_LT(v.position.y, .055f);
        }
    }
    // If the painted top were missing from the mesh, no vertex would break the limits above; this
    // count notices it.
    EXPECT_GT(blue, 0);
}

TEST(MeshMaker, WhatAHatCoversShowsWhenTheHatIsHidden) {
    const MeshData mesh = MakeToy("part head\nball 0 0 0 .3 red\npart hat Hat\nbox 0 .2 0  .35 .2 .35 blue\npart core\nball 0 0 0 .1 red");
    const std::uint32_t hat = mesh.PieceBit("Hat");
    // Gives the greatest y of one colour among the ranges drawn while the pieces in hidden are
    // off. -1 lies below the whole toy, whose lowest point is -.3, and so means that nothing of
    // that colour is drawn.
    const auto highest = [&](std::uint32_t hidden, int color) {
        float y = -1;
        for (const engine::MeshRange& range : mesh.ranges)
            for (std::uint32_t i = range.first; range.IsDrawn(hidden) && i < range.first + range.count; ++i)
                if (mesh.vertices[mesh.indices[i]].color == color) y = std::max(y, Corner(mesh, i).y);
        return y;
    };
    // The hat spans y from 0 to .4 and is wider than the head, so the upper half of the ball is
    // under it. With the hat hidden, the red must reach its full radius of .3 again.
    EXPECT_LT(highest(0, 0), .1f) << "the scalp is left out under the hat";
    EXPECT_NEAR(highest(0, 1), .4f, .01f);
    EXPECT_NEAR(highest(hat, 0), .3f, .01f);
    EXPECT_EQ(highest(hat, 1), -1);
    // The core has a radius of .1 and lies wholly inside the head. The lower face of the hat runs
    // through the middle of the head at y = 0 and may leave no vertex there either.
    for (const engine::MeshVertex& v : mesh.vertices) EXPECT_GT(v.position.Length(), .2f) << "nothing is left of the core";
}

TEST(MeshMaker, ABlockIsAFewTurnedRings) {
    const MeshData mesh = MakeToy("turned 6 .12\nlap 0 0 red\nlap .9 0 blue\nlap .9 -.5 blue\nlap 0 -.5 blue");
    EXPECT_TRUE(IsClosed(mesh));
    // An exact count, so that a change in how laps become rings shows even when the block stays
    // closed.
    EXPECT_EQ(mesh.indices.size() / 3, 48u);
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const Vec3 a = Corner(mesh, i), b = Corner(mesh, i + 1), c = Corner(mesh, i + 2);
        // The laps run from y = 0 down to -.5, so the block has its middle at -.25. Adding .25 to
        // the middle of the triangle makes it point outwards from there, as a + b + c does for the
        // ball.
        EXPECT_LT(Dot(Cross(b - a, c - a), (a + b + c) * (1 / 3.f) + Vec3{0, .25f, 0}), 0);
    }
}

TEST(ClipReader, EqualNumbersGiveASymmetricalPose) {
    const Recipes recipes = ReadRecipes("clip wave 1 loop\narm_* rz 0 0 .5 90\narm_r rx 0 -5\nevent .5 OnTake\nevent .2 CG step one");
    const engine::ClipData clip = ReadClip(*recipes.Find(Recipe::Kind::clip, "wave"));
    // arm_* stands for two curves, the left before the right, and the line for arm_r adds the
    // third. For rz the same 90 must give the two arms opposite signs.
    ASSERT_EQ(clip.curves.size(), 3u);
    EXPECT_EQ(clip.curves[0].bone, "arm_l");
    EXPECT_EQ(clip.curves[1].bone, "arm_r");
    EXPECT_EQ(clip.curves[0].At(.5f), -clip.curves[1].At(.5f));
    EXPECT_EQ(clip.curves[2].At(0), -5);
    // Events are sorted by time although the recipe names .5 first. The words behind the method
    // become one text, which is empty when there are none.
    EXPECT_THAT(clip.events, ElementsAre(engine::ClipEvent{.2f, "CG", "step one"}, engine::ClipEvent{.5f, "OnTake", ""}));
}

TEST(ClipReader, NamesEveryFaultWithItsLine) {
    const Recipes recipes = ReadRecipes("clip wave 1\narm_l up 0 0\narm_l rx 0\narm_l rx .5 0 .5 1\nevent 2 OnTake");
    try {
        ReadClip(*recipes.Find(Recipe::Kind::clip, "wave"));
        FAIL();
    } catch (const Faults& faults) {
        // Reading goes on after a bad line, so one exception lists all four faults. Times must
        // grow strictly, as .5 after .5 is refused, and the event at 2 lies beyond the clip's
        // length of 1.
        EXPECT_STREQ(faults.what(),
                     "toys.txt:2: no channel up; there are px py pz rx ry rz sq\ntoys.txt:3: expected a value at the end of the line\n"
                     "toys.txt:4: times must grow\ntoys.txt:5: a time outside the clip\n");
    }
}
