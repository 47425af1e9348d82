/*
 * Builds the edges of convex shapes as points with a direction outwards, along which Drawing
 * shifts them for soft rims and bands. Make walks the corners and turns each into a single point
 * or an arc; the named shapes only place the corners for it. The corners have to run
 * counter-clockwise, because outwards is taken as the right-hand side of the way.
 */
#include "engine/widgets/inside/Outline.h"

namespace engine {
namespace {

Vec2 Unit(Vec2 v) {
    const float l = v.Length();
    // Two corners in the same place give no direction instead of a division by zero.
    return l > 1e-6f ? v * (1 / l) : Vec2{};
}

}  // namespace

Outline Outline::Make(const std::vector<Corner>& corners, float step) {
    Outline o;
    const std::size_t n = corners.size();
    for (std::size_t i = 0; i < n; ++i) {
        const Vec2 here = corners[i].place;
        const Vec2 in = Unit(here - corners[(i + n - 1) % n].place), out = Unit(corners[(i + 1) % n].place - here);
        const Vec2 first{in.y, -in.x}, last{out.y, -out.x};  // to the right of the way
        // The signed angle between the two edges' directions outwards, positive for a left turn: a
        // quarter turn at the corner of a box.
        const float turn = std::atan2(first.x * last.y - first.y * last.x, first.x * last.x + first.y * last.y);
        const float radius = std::max(corners[i].radius, 0.f);
        if (radius < 0.01f) {  // one point, whose way outwards keeps both edges parallel
            // At a right angle this is a vector like (1, -1), longer than 1, so that a shift by d
            // moves both edges by d.
            o.points.push_back({here, (first + last) * (1 / (1 + std::cos(turn)))});
            continue;
        }
        // The center of the arc lies one radius away from both edges: for a lower left corner at
        // (0, 0) with radius 4 it is (4, 4).
        const Vec2 middle = here - (first + last) * (radius / (1 + std::cos(turn)));
        // A quarter turn with radius 16 and step 1 gives 1.57 * 4 = 6.3, so 7 pieces. At least one
        // is needed for the division below.
        const int pieces = std::clamp(int(std::ceil(turn * std::sqrt(radius / std::max(step, 0.01f)))), 1, 24);
        const float from = std::atan2(first.y, first.x);
        // Both ends are included, so the straight edges begin exactly where the arcs stop.
        for (int k = 0; k <= pieces; ++k) {
            const float a = from + turn * float(k) / float(pieces);
            const Vec2 outwards{std::cos(a), std::sin(a)};
            o.points.push_back({middle + outwards * radius, outwards});
        }
    }
    return o;
}

Outline Outline::Box(Rect r, float radius, float step) {
    // At half of the shorter side the arcs meet, so a large radius makes round ends: 99 on a 40 by
    // 20 box becomes 10.
    radius = std::min({radius, r.width / 2, r.height / 2});
    return Make(
        {{{r.x, r.y}, radius}, {{r.x + r.width, r.y}, radius}, {{r.x + r.width, r.y + r.height}, radius}, {{r.x, r.y + r.height}, radius}},
        step);
}

Outline Outline::Tab(Rect r, float radius, float step) {
    // The radius may take the whole height here, as the lower corners are sharp and need no room.
    radius = std::min({radius, r.width / 2, r.height});
    return Make({{{r.x, r.y}, 0}, {{r.x + r.width, r.y}, 0}, {{r.x + r.width, r.y + r.height}, radius}, {{r.x, r.y + r.height}, radius}},
                step);
}

Outline Outline::Hexagon(Rect r, float radius, float side, float step) {
    // With a height of 100 and side = 20, the slopes take 80 / 4 = 20 each at top and bottom,
    // which leaves vertical edges of 60.
    const float height = r.height - side, left = r.x, right = r.x + r.width, middle = r.x + r.width / 2, top = r.y + r.height;
    return Make({{{middle, r.y}, radius},
                 {{right, r.y + height / 4}, radius},
                 {{right, top - height / 4}, radius},
                 {{middle, top}, radius},
                 {{left, top - height / 4}, radius},
                 {{left, r.y + height / 4}, radius}},
                step);
}

Outline Outline::LongHexagon(Rect r, float end, float radius, float step) {
    const float left = r.x, right = r.x + r.width, top = r.y + r.height, middle = r.y + r.height / 2;
    return Make({{{left + end, r.y}, radius},
                 {{right - end, r.y}, radius},
                 {{right, middle}, radius},
                 {{right - end, top}, radius},
                 {{left + end, top}, radius},
                 {{left, middle}, radius}},
                step);
}

Rect Outline::GetBounds() const {
    if (points.empty()) return {};
    Vec2 low = points[0].place, high = low;
    for (const Point& p : points) {
        low = {std::min(low.x, p.place.x), std::min(low.y, p.place.y)};
        high = {std::max(high.x, p.place.x), std::max(high.y, p.place.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
