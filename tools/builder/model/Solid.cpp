/*
 * Computes the distance from a point to a solid, and a box that holds the solid. Bare moves the
 * point to the solid's own centre and axes and hands it to the function for its shape; Distance
 * then takes off grow. Around has to follow the same sizes, because callers skip a solid's field
 * outside of its box.
 */
#include "builder/model/Solid.h"

namespace builder {
namespace {

float Length(float x, float y) { return std::sqrt(x * x + y * y); }
Vec3 Abs(Vec3 v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

// The distance to a rounded corner of two half spaces.
float RoundCorner(float x, float y, float round) {
    return std::min(std::max(x, y), 0.f) + Length(std::max(x, 0.f), std::max(y, 0.f)) - round;
}

// Not exact away from the surface, but right at it.
float Ball(Vec3 p, Vec3 radii) {
    const Vec3 q{p.x / radii.x, p.y / radii.y, p.z / radii.z};
    const float near = q.Length(), slope = Vec3{q.x / radii.x, q.y / radii.y, q.z / radii.z}.Length();
    // Exact for equal radii: radius 2 and a point 4 away give near 2, slope 1 and a distance of 2.
    // At the centre the slope is zero, so the smallest radius is used instead of dividing.
    return slope < 1e-6f ? -std::min({radii.x, radii.y, radii.z}) : near * (near - 1) / slope;
}

// A stick with a ball at each end and a tangent cone between.
float Caps(Vec3 p, Vec3 along, float r1, float r2) {
    const float l2 = Dot(along, along), dr = r1 - r2, a2 = l2 - dr * dr;
    // One ball holds the other, or nearly so, and no cone touches both; the nearer ball decides.
    if (a2 <= 1e-9f) return std::min(p.Length() - r1, (p - along).Length() - r2);
    const float y = Dot(p, along), z = y - l2;
    const Vec3 side = p * l2 - along * y;
    const float x2 = Dot(side, side), y2 = y * y * l2, z2 = z * z * l2, k = (dr < 0 ? -1.f : 1.f) * dr * dr * x2;
    // The terms carry factors of l2, so one square root is enough in each case: nearest to the
    // second ball, to the first ball, or to the cone between.
    if ((z < 0 ? -1.f : 1.f) * a2 * z2 > k) return std::sqrt(x2 + z2) / l2 - r2;
    if ((y < 0 ? -1.f : 1.f) * a2 * y2 < k) return std::sqrt(x2 + y2) / l2 - r1;
    return (std::sqrt(x2 * a2 / l2) + y * dr) / l2 - r1;
}

float Box(Vec3 p, Vec3 half, float round) {
    // The box is drawn in by round, which comes back at the end. Half 1, round .2 and the point
    // (2, 0, 0) give q = (1.2, -.8, -.8) and 1.2 + 0 - .2 = 1.
    const Vec3 q = Abs(p) - half + Vec3{round, round, round};
    return Vec3{std::max(q.x, 0.f), std::max(q.y, 0.f), std::max(q.z, 0.f)}.Length() + std::min(std::max({q.x, q.y, q.z}), 0.f) - round;
}

// From radius r1 at the foot to r2 at the top.
float Cone(Vec3 p, float height, float r1, float r2, float round) {
    const float h = height - round, foot = std::max(r1 - round, 0.f), top = std::max(r2 - round, 0.f);
    const float x = Length(p.x, p.z), y = p.y;
    const float capX = x - std::min(x, y < 0 ? foot : top), capY = std::abs(y) - h;
    const float sx = top - foot, sy = 2 * h;
    // 0 at the top edge and 1 at the foot.
    const float along = engine::Clamp01(((top - x) * sx + (h - y) * sy) / (sx * sx + sy * sy));
    const float sideX = x - top + sx * along, sideY = y - h + sy * along;
    const float sign = sideX < 0 && capY < 0 ? -1.f : 1.f;
    return sign * std::sqrt(std::min(capX * capX + capY * capY, sideX * sideX + sideY * sideY)) - round;
}

// A six-cornered plate with corners towards z.
float Hex(Vec3 p, float radius, float height, float round) {
    constexpr float kx = -0.8660254f, ky = .5f, kz = 0.57735f;
    const float inner = radius - round;
    float x = std::abs(p.z), y = std::abs(p.x);
    const float fold = 2 * std::min(kx * x + ky * y, 0.f);
    x -= fold * kx;
    y -= fold * ky;
    // radius reaches to the flat sides. The corners are 1 / .866 = 1.155 times as far out, hence
    // the 1.16 in Around.
    const float side = Length(x - std::clamp(x, -kz * inner, kz * inner), y - inner) * (y < inner ? -1.f : 1.f);
    return RoundCorner(side, std::abs(p.y) - (height - round), round);
}

float Outline(const std::vector<Vec2>& corners, Vec2 p) {
    float nearest = 1e9f;
    bool isInside = false;
    for (std::size_t i = 0, before = corners.size() - 1; i < corners.size(); before = i++) {
        const Vec2 a = corners[i], edge = corners[before] - a, to = p - a;
        const float along = engine::Clamp01((to.x * edge.x + to.y * edge.y) / (edge.x * edge.x + edge.y * edge.y));
        const Vec2 away = to - edge * along;
        nearest = std::min(nearest, away.x * away.x + away.y * away.y);
        // An edge holds its lower end but not its upper one, so a corner at the height of p is not
        // counted twice. The corners may run either way round.
        const bool isAbove = p.y >= a.y, isBelow = p.y < corners[before].y, isLeft = edge.x * to.y > edge.y * to.x;
        if (isAbove == isBelow && isBelow == isLeft) isInside = !isInside;
    }
    return (isInside ? -1.f : 1.f) * std::sqrt(nearest);
}

}  // namespace

float Solid::Bare(Vec3 p) const {
    p = p - center;
    // The direction of caps is already in size, so turn is not applied, neither here nor in
    // Around.
    if (shape == Shape::caps) return Caps(p, size, radius, radius2);
    if (isTurned) p = turn.Back(p);
    switch (shape) {
        case Shape::ball: return Ball(p, size);
        case Shape::box: return Box(p, size, round);
        case Shape::cyl: return Cone(p, height, radius, radius, round);
        case Shape::cone: return Cone(p, height, radius, radius2, round);
        case Shape::ring: return Length(Length(p.x, p.z) - radius, p.y) - radius2;
        case Shape::hex: return Hex(p, radius, height, round);
        default: return RoundCorner(Outline(outline, {p.x, p.y}), std::abs(p.z) - height + round, round);
    }
}

Bounds Solid::Around() const {
    Vec3 half;
    switch (shape) {
        case Shape::caps: {
            const float r = std::max(radius, radius2) + std::max(grow, 0.f);
            const Vec3 reach{r, r, r}, end = center + size;
            Bounds around{center - reach, center + reach};
            around.Add({end - reach, end + reach});
            return around;
        }
        case Shape::ball:
        case Shape::box: half = size; break;
        case Shape::ring: half = {radius + radius2, radius2, radius + radius2}; break;
        case Shape::hex: half = {radius * 1.16f, height, radius * 1.16f}; break;
        case Shape::poly:
            // The outline is not drawn in by round, so round adds to x and y; along z it is
            // already within height.
            for (const Vec2 corner : outline)
                half = {std::max(half.x, std::abs(corner.x) + round), std::max(half.y, std::abs(corner.y) + round), height};
            break;
        default: half = {std::max(radius, radius2), height, std::max(radius, radius2)};
    }
    // Half sides of 1 turned by 45 degrees about z reach .707 + .707 = 1.41 along x.
    if (isTurned) half = Abs(turn.axes[0]) * half.x + Abs(turn.axes[1]) * half.y + Abs(turn.axes[2]) * half.z;
    // A negative grow leaves the box as it is, merely larger than needed.
    half += Vec3{1, 1, 1} * std::max(grow, 0.f);
    return {center - half, center + half};
}

}  // namespace builder
