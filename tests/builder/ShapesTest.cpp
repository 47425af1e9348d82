/*
 * Reads small texts of shapes and asks for the colour at chosen points, so forms, cuts, turns and
 * colours are checked without drawing a picture.
 */
#include <gtest/gtest.h>

#include "builder/Fault.h"
#include "builder/shapes/ShapeReader.h"

namespace {

using namespace builder;

TEST(Shapes, FormsAreJoinedCutTurnedAndColoured) {
    const auto shapes = ReadShapes("marks.txt", R"(
mark ring
  dot 50 50 40
  cut dot 50 50 20
mark cross
  line 50 50 50 90 w 10 turn 4
mark heart
  box 20 20 60 60
  color ff0000
  box 40 40 20 20
)");
    ASSERT_EQ(shapes.size(), 3u);
    const auto alpha = [&](int shape, float x, float y) { return shapes[std::size_t(shape)].At({x, y}, 0.5f).a; };
    EXPECT_EQ(alpha(0, 50, 50), 0);
    EXPECT_EQ(alpha(0, 80, 50), 1);
    EXPECT_EQ(alpha(0, 50, 95), 0);
    // turn 4 repeats the one line at each quarter turn around the middle.
    for (const auto& [x, y] : {std::pair{50, 85}, {85, 50}, {50, 15}, {15, 50}}) EXPECT_EQ(alpha(1, float(x), float(y)), 1);
    EXPECT_EQ(alpha(1, 80, 80), 0);
    EXPECT_EQ(shapes[2].At({50, 50}, 0.5f), (engine::Color{1, 0, 0, 1}));
    // A colour holds only for the forms after it, so the first box stays white.
    EXPECT_EQ(shapes[2].At({25, 25}, 0.5f), (engine::Color{1, 1, 1, 1}));
}

// The line is 8 wide around x = 0: it covers 0 to 4 and comes back at 16 to 20, so 19 is covered
// and 10 is not.
TEST(Shapes, ATileGoesOnAtItsOppositeEdge) {
    const auto tile = ReadShapes("pictures.txt", "tile stripe 20 20\n  line 0 10 0 10 w 8\n").at(0);
    EXPECT_EQ(tile.At({1, 10}, 0.5f).a, 1);
    EXPECT_EQ(tile.At({19, 10}, 0.5f).a, 1);
    EXPECT_EQ(tile.At({10, 10}, 0.5f).a, 0);
}

TEST(Shapes, AllFaultsOfAFileAreReportedWithTheirLines) {
    try {
        ReadShapes("marks.txt", "  dot 1 2 3\nmark a\n  blob 1 2\n  dot 1 2\n  line 1 2 3\n  color red\nthing\n");
        FAIL();
    } catch (const Faults& faults) {
        std::vector<int> lines;
        for (const Fault& f : faults.list) lines.push_back(f.line);
        EXPECT_EQ(lines, (std::vector<int>{1, 3, 4, 5, 6, 7}));
    }
}

}  // namespace
