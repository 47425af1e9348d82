// A simple solid of a recipe, as a distance: negative inside, positive outside.
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/Math.h"

namespace builder {

using engine::Vec2;
using engine::Vec3;

// Turns that are applied many times.
struct Turn {
    std::array<Vec3, 3> axes = {{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}};

    static Turn FromEuler(Vec3 degrees) {
        const auto q = engine::Quat::FromEuler(degrees);
        return {{q * Vec3{1, 0, 0}, q * Vec3{0, 1, 0}, q * Vec3{0, 0, 1}}};
    }
    Vec3 Back(Vec3 p) const { return {Dot(p, axes[0]), Dot(p, axes[1]), Dot(p, axes[2])}; }
};

struct Bounds {
    Vec3 low{1e9f, 1e9f, 1e9f}, high{-1e9f, -1e9f, -1e9f};

    void Add(const Bounds& o) {
        low = {std::min(low.x, o.low.x), std::min(low.y, o.low.y), std::min(low.z, o.low.z)};
        high = {std::max(high.x, o.high.x), std::max(high.y, o.high.y), std::max(high.z, o.high.z)};
    }
    void Clip(const Bounds& o) {
        low = {std::max(low.x, o.low.x), std::max(low.y, o.low.y), std::max(low.z, o.low.z)};
        high = {std::min(high.x, o.high.x), std::min(high.y, o.high.y), std::min(high.z, o.high.z)};
    }
    bool Has(Vec3 p, float margin = 0) const {
        return p.x >= low.x - margin && p.y >= low.y - margin && p.z >= low.z - margin &&
               p.x <= high.x + margin && p.y <= high.y + margin && p.z <= high.z + margin;
    }
    Vec3 Size() const { return high - low; }
    float Longest() const { return std::max({Size().x, Size().y, Size().z}); }
    float Shortest() const { return std::min({Size().x, Size().y, Size().z}); }
};

struct Solid {
    enum class Shape : std::uint8_t { ball, caps, box, cyl, cone, ring, hex, poly };
    enum class Use : std::uint8_t { add, cut, keep, paint };

    Shape shape = Shape::ball;
    Use use = Use::add;
    bool isTurned = false;
    bool isBare = false;  // clothes leave it free
    int color = -1;  // in the palette; -1: none, only for what is taken away
    int bone = 0;
    float blend = .02f;  // how far it melts into what was there before
    float grow = 0;
    Vec3 center;              // caps: the first end
    Vec3 size;                // ball: radii; box: half sides; caps: from the first end to the second
    float radius = 0, radius2 = 0, height = 0, round = 0;  // height is half the height
    std::vector<Vec2> outline;
    Turn turn;

    float Distance(Vec3 p) const { return Bare(p) - grow; }
    Bounds Around() const;

private:
    float Bare(Vec3 p) const;
};

}  // namespace builder
