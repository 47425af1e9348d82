// The edge of a convex shape: straight lines that meet in round corners. Filled and stroked by Drawing.
#pragma once
#include <initializer_list>
#include <vector>

#include "engine/Math.h"

namespace engine {

struct Outline {
    struct Point {
        Vec2 place, outwards;
    };
    std::vector<Point> points;  // counter-clockwise

    struct Corner {
        Vec2 place;
        float radius;
    };
    // Corners are counter-clockwise; step is the greatest length of a piece of a curve.
    static Outline Make(const std::vector<Corner>&, float step);
    static Outline Box(Rect, float radius, float step);
    // Only the upper corners are round.
    static Outline Tab(Rect, float radius, float step);
    // Point up; the corners at the sides lie at a quarter of the height, `side` of it added between them.
    static Outline Hexagon(Rect, float radius, float side, float step);
    // Points at the left and right, `end` wide.
    static Outline LongHexagon(Rect, float end, float radius, float step);

    Rect GetBounds() const;
};

}  // namespace engine
