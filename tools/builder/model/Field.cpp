/*
 * Computes a signed distance, negative inside, by running through the shape solids in recipe
 * order: each one adds to, cuts or limits what the ones before it made. Normal and OntoSurface are
 * built on At, while ColorAt and BonesAt ask the solids one by one. The solids are pointers into
 * the Part, which must outlive the field and the copies that Near makes.
 */
#include "builder/model/Field.h"

#include <array>

namespace builder {
namespace {

// The smaller of two distances, rounded where they meet.
float Melt(float a, float b, float blend) {
    if (blend < 1e-5f) return std::min(a, b);
    const float h = std::max(blend - std::abs(a - b), 0.f) / blend;
    // Where a and b are equal the result drops by a quarter of the blend, .01 for .04; from a
    // difference of blend on it is the plain minimum.
    return std::min(a, b) - h * h * blend * .25f;
}

float Apply(const Solid& solid, float before, float distance) {
    switch (solid.use) {
        case Solid::Use::add: return before > 1e8f ? distance : Melt(before, distance, solid.blend);
        case Solid::Use::cut: return -Melt(-before, distance, solid.blend);
        case Solid::Use::keep: return -Melt(-before, -distance, solid.blend);
        default: return before;
    }
}

}  // namespace

Field::Field(const Part& part) {
    Bounds kept{{-1e9f, -1e9f, -1e9f}, {1e9f, 1e9f, 1e9f}};
    for (const Solid& solid : part.solids) {
        all.push_back(&solid);
        if (solid.use == Solid::Use::paint) continue;
        shapes.push_back(&solid);
        widestBlend = std::max(widestBlend, solid.blend);
        if (solid.use == Solid::Use::keep) kept.Clip(solid.Around());
        if (solid.use != Solid::Use::add) continue;
        isWrap |= solid.grow > 0;
        Bounds grown = solid.Around();
        // Melting swells the shape past its solids, so the bounds grow too.
        const Vec3 bulge = Vec3{1, 1, 1} * (solid.blend * .3f);
        grown.low = grown.low - bulge;
        grown.high += bulge;
        around.Add(grown);
    }
    around.Clip(kept);
}

float Field::At(Vec3 p) const {
    float d = 1e9f;
    for (const Solid* solid : shapes) d = Apply(*solid, d, solid->Distance(p));
    return d;
}

Vec3 Field::Normal(Vec3 p, float step) const {
    static constexpr Vec3 corners[] = {{1, -1, -1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
    Vec3 slope;
    // Four samples at the corners of a tetrahedron are enough: the corners add up to zero, which
    // cancels the value at p.
    for (const Vec3 corner : corners) slope += corner * At(p + corner * step);
    const float length = slope.Length();
    return length > 1e-12f ? slope * (1 / length) : Vec3{0, 1, 0};
}

Vec3 Field::OntoSurface(Vec3 p, float step, int rounds) const {
    for (int i = 0; i < rounds; ++i) {
        const float d = At(p);
        if (std::abs(d) < 1e-5f) break;
        // The limit on each move keeps a distance that is not exact from throwing p far off.
        p = p - Normal(p, step) * std::clamp(d, -4 * step, 4 * step);
    }
    return p;
}

int Field::ColorAt(Vec3 p) const {
    float nearest = 1e9f;
    int color = 0;
    for (const Solid* solid : all) {
        if (solid->color < 0 || solid->use == Solid::Use::keep) continue;
        const float d = solid->Distance(p);
        if (solid->use == Solid::Use::add) {
            if (d < nearest) {
                nearest = d;
                color = solid->color;
            }
        } else if (d < (solid->use == Solid::Use::paint ? 0 : .004f)) {
            // Paint colours what lies inside it; a cut colours its wall, where d is about 0, hence
            // the margin.
            color = solid->color;
        }
    }
    return color;
}

BoneShare Field::BonesAt(Vec3 p) const {
    constexpr float reach = .09f;
    std::array<float, 32> distance;
    distance.fill(1e9f);
    for (const Solid* solid : shapes)
        if (solid->use == Solid::Use::add) distance[solid->bone] = std::min(distance[solid->bone], solid->Distance(p));
    int first = 0, second = -1;
    for (int i = 1; i < 32; ++i)
        if (distance[i] < distance[first]) first = i;
    for (int i = 0; i < 32; ++i)
        if (i != first && (second < 0 || distance[i] < distance[second])) second = i;
    const float x = (distance[second] - distance[first]) / reach;
    if (x >= 1) return {first, first, 0};
    // Half at equal distance, so that nothing jumps where first and second swap; .045 apart gives
    // x = .5 and a share of .125, and .09 gives 0.
    return {first, second, .5f * (1 - x) * (1 - x)};
}

Field Field::Near(Vec3 center, float radius) const {
    // Distances to balls are not exact, so they may change somewhat faster than the position.
    const float d = At(center), slack = 3 * radius + widestBlend;
    Field near;
    near.around = around;
    near.widestBlend = widestBlend;
    near.isWrap = isWrap;
    near.all = all;
    for (const Solid* solid : shapes) {
        const float own = solid->Distance(center);
        // Far means off by more than the slack on the losing side of the minimum or maximum in
        // Apply.
        const bool isFar = solid->use == Solid::Use::add   ? own > d + slack
                           : solid->use == Solid::Use::cut ? -own < d - slack
                                                           : own < d - slack;
        if (!isFar) near.shapes.push_back(solid);
    }
    return near;
}

}  // namespace builder
