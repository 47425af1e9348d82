/*
 * Simplifies a triangle mesh by merging the two ends of an edge, cheapest first. The constructor
 * gives each point a Quadric of the planes around it, adds upright planes along borders, and only
 * then queues the edges, since the costs need both. Simplify takes merges from the queue, skips
 * outdated ones, checks the rest with IsSound and applies them with Carry, which queues the edges
 * around the merged point again. Points and faces keep their indices and are only marked as gone,
 * until Result copies what is left.
 */
#include "builder/model/Decimator.h"

#include <algorithm>

namespace builder {
namespace {

using Edge = std::pair<int, int>;

Vec3 Middle(const Vec3& a, const Vec3& b) { return Mix(a, b, .5f); }
bool Holds(const std::vector<int>& list, int value) { return std::ranges::find(list, value) != list.end(); }

// Each edge once, and for each the faces beside it in a row of `faces`.
struct EdgeList {
    struct Side {
        Edge edge;
        int face;
        auto operator<=>(const Side&) const = default;
    };
    std::vector<Side> sides;

    explicit EdgeList(const Surface& surface) {
        sides.reserve(surface.faces.size() * 3);
        for (int f = 0; f < int(surface.faces.size()); ++f)
            for (int k = 0; k < 3; ++k) {
                const auto& at = surface.faces[f].at;
                sides.push_back({std::minmax(at[k], at[(k + 1) % 3]), f});
            }
        std::ranges::sort(sides);
    }
    // Calls visit(edge, first side, number of sides).
    template <class Visit> void ForEach(Visit visit) const {
        for (std::size_t i = 0, next; i < sides.size(); i = next) {
            for (next = i + 1; next < sides.size() && sides[next].edge == sides[i].edge;) ++next;
            visit(sides[i].edge, &sides[i], next - i);
        }
    }
};

}  // namespace

// Needs a unit normal. Stores the upper half of the symmetric 4 by 4 product of the plane with
// itself, row by row: the plane y = 2 with weight 1 gives q[4] = 1, q[6] = -2 and q[9] = 4, so At
// returns 9 - 12 + 4 = 1 for y = 3.
void Quadric::AddPlane(Vec3 normal, Vec3 on, double weight) {
    const double n[4] = {normal.x, normal.y, normal.z, -(double(normal.x) * on.x + double(normal.y) * on.y + double(normal.z) * on.z)};
    for (int i = 0, k = 0; i < 4; ++i)
        for (int j = i; j < 4; ++j) q[k++] += weight * n[i] * n[j];
}

double Quadric::At(Vec3 p) const {
    const double x = p.x, y = p.y, z = p.z;
    return q[0] * x * x + q[4] * y * y + q[7] * z * z + 2 * (q[1] * x * y + q[2] * x * z + q[5] * y * z + q[3] * x + q[6] * y + q[8] * z) +
           q[9];
}

// Solves for the place where the slope of At is zero, with the cofactors of the symmetric 3 by 3
// part. p stays as it is when this returns false.
bool Quadric::FindBest(Vec3& p) const {
    const double a = q[0], b = q[1], c = q[2], d = q[4], e = q[5], f = q[7];
    const double A = d * f - e * e, B = c * e - b * f, C = b * e - c * d, determinant = a * A + b * B + c * C, trace = a + d + f;
    // The determinant grows with the cube of the weights, as the cubed trace does, so the limit
    // does not depend on the size of the faces.
    if (std::abs(determinant) < 1e-5 * trace * trace * trace) return false;
    const double x = -q[3], y = -q[6], z = -q[8], s = 1 / determinant;
    p = {float((A * x + B * y + C * z) * s), float((B * x + (a * f - c * c) * y + (b * c - a * e) * z) * s),
         float((C * x + (b * c - a * e) * y + (a * d - b * b) * z) * s)};
    return true;
}

Decimator::Decimator(Surface s, BonesAt b, float sl) : surface(std::move(s)), bonesAt(std::move(b)), sliver(sl) {
    points.resize(surface.points.size());
    isFaceGone.resize(surface.faces.size());
    facesLeft = int(surface.faces.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
        points[i].at = surface.points[i];
        if (bonesAt) points[i].bones = bonesAt(points[i].at);
    }
    for (int f = 0; f < facesLeft; ++f) {
        const auto [i, j, k] = surface.faces[f].at;
        const Vec3 normal = Cross(points[j].at - points[i].at, points[k].at - points[i].at);
        const double area = .5 * normal.Length();
        for (const int corner : {i, j, k}) {
            Point& point = points[corner];
            point.faces.push_back(f);
            if (area > 1e-12) point.planes.AddPlane(normal.Unit(), points[i].at, area);
            point.area += area;
        }
    }
    const EdgeList edges(surface);
    edges.ForEach([&](Edge edge, const EdgeList::Side* side, std::size_t count) {
        // An edge is inside when exactly two like faces share it; open edges, and those between
        // unlike faces, are borders.
        if (count == 2 && surface.faces[side[0].face].IsLike(surface.faces[side[1].face])) return;
        points[edge.first].border.push_back(edge.second);
        points[edge.second].border.push_back(edge.first);
        for (std::size_t i = 0; i < count; ++i) AddBorder(edge.first, edge.second, side[i].face);
    });
    edges.ForEach([&](Edge edge, const EdgeList::Side*, std::size_t) { Consider(edge.first, edge.second); });
}

// A plane through the border, upright on its face, so that leaving the border costs.
void Decimator::AddBorder(int a, int b, int face) {
    const auto [i, j, k] = surface.faces[face].at;
    const Vec3 along = points[b].at - points[a].at, normal = Cross(points[j].at - points[i].at, points[k].at - points[i].at);
    const Vec3 across = Cross(along, normal.Unit()).Unit();
    if (across == Vec3{}) return;
    const double weight = 1.5 * Dot(along, along);
    points[a].planes.AddPlane(across, points[a].at, weight);
    points[b].planes.AddPlane(across, points[a].at, weight);
}

void Decimator::Consider(int a, int b) {
    const Point &from = points[a], &to = points[b];
    Quadric planes = from.planes;
    planes.Add(to.planes);
    Vec3 target;
    if (!FindTarget(from, to, b, planes, target)) return;
    const double length = Distance(from.at, to.at), bend = bonesAt ? from.bones.Difference(to.bones) : 0;
    // Each face added its area to three points, hence the division by 3; the root turns the mean
    // squared distance into a length. Rounding can make At slightly negative, which max catches
    // before the root.
    const double error = std::max(0., planes.At(target)) / std::max(1e-12, (from.area + to.area) / 3);
    // The second term prefers short edges and those within one bone: an edge of .1 costs .00006
    // more with bend 0 and .00186 more with bend 1.
    queue.push({std::sqrt(error) + .006 * length * length * (1 + 30 * bend), a, b, from.changes, to.changes, target});
}

// Corners of borders stay, and points of a border only move along it.
bool Decimator::FindTarget(const Point& a, const Point& b, int bIndex, const Quadric& planes, Vec3& to) const {
    if (!a.border.empty() && !b.border.empty()) {
        // Two border points that no border joins lie on different stretches, and merging them
        // would pinch these together.
        if (!Holds(a.border, bIndex) || (a.IsCorner() && b.IsCorner())) return false;
        if (a.IsCorner() || b.IsCorner()) {
            to = a.IsCorner() ? a.at : b.at;
            return true;
        }
    } else if (!a.border.empty() || !b.border.empty()) {
        to = a.border.empty() ? b.at : a.at;
        return true;
    }
    const Vec3 middle = Middle(a.at, b.at);
    // Nearly flat surroundings can put the best place far away, so one farther from the middle
    // than the edge is long is not used.
    if (!planes.FindBest(to) || Distance(to, middle) > Distance(a.at, b.at)) to = middle;
    return true;
}

std::vector<int> Decimator::Around(int point) const {
    std::vector<int> around;
    for (const int face : points[point].faces)
        for (const int corner : surface.faces[face].at)
            if (corner != point && !Holds(around, corner)) around.push_back(corner);
    return around;
}

bool Decimator::IsSound(const Collapse& c) const {
    const std::vector<int> aroundA = Around(c.a), aroundB = Around(c.b);
    const auto common = std::ranges::count_if(aroundA, [&](int point) { return Holds(aroundB, point); });
    const auto shared =
        std::ranges::count_if(points[c.a].faces, [&](int face) { return std::ranges::count(surface.faces[face].at, c.b) != 0; });
    // An edge with two faces must have exactly two common neighbours; with a third, faces could
    // end up folded onto each other. Four faces are the least that enclose a volume.
    return common == shared && facesLeft - shared >= 4 && KeepsFaces(c.a, c.b, c.to) && KeepsFaces(c.b, c.a, c.to);
}

// No face may turn over or become a needle when the point moves.
bool Decimator::KeepsFaces(int moved, int other, Vec3 to) const {
    for (const int face : points[moved].faces) {
        const auto& at = surface.faces[face].at;
        if (std::ranges::count(at, other)) continue;
        const int k = int(std::ranges::find(at, moved) - at.begin());
        const Vec3 a = points[at[(k + 1) % 3]].at, b = points[at[(k + 2) % 3]].at;
        const Vec3 before = Cross(a - points[moved].at, b - points[moved].at), after = Cross(a - to, b - to);
        const float longest = std::max({Dot(a - to, a - to), Dot(b - to, b - to), Dot(a - b, a - b)});
        const float areaBefore = before.Length(), areaAfter = after.Length();
        // The first test asks for a height of at least sliver when the longest side is 1; the
        // second refuses a turn of more than about 57 degrees.
        if (areaAfter < longest * sliver || (areaBefore > 1e-12f && Dot(before, after) < .55f * areaBefore * areaAfter)) return false;
    }
    return true;
}

void Decimator::Carry(const Collapse& c) {
    Point &kept = points[c.a], &gone = points[c.b];
    kept.at = c.to;
    kept.planes.Add(gone.planes);
    kept.area += gone.area;
    if (bonesAt) kept.bones = bonesAt(c.to);
    gone.isGone = true;
    for (const int face : gone.faces) {
        auto& at = surface.faces[face].at;
        if (std::ranges::count(at, c.a)) {
            isFaceGone[face] = true;
            --facesLeft;
            // The loop is walking through gone.faces, so the list of c.b must not change here.
            for (const int corner : at)
                if (corner != c.b) std::erase(points[corner].faces, face);
        } else {
            *std::ranges::find(at, c.b) = c.a;
            kept.faces.push_back(face);
        }
    }
    for (const int end : gone.border) {
        std::erase(points[end].border, c.b);
        if (end == c.a) continue;
        // No point may be listed twice, because IsCorner goes by the number of entries.
        if (!Holds(points[end].border, c.a)) points[end].border.push_back(c.a);
        if (!Holds(kept.border, end)) kept.border.push_back(end);
    }
    // Makes all queued merges with this point outdated; the new ones below must see its new place,
    // planes and borders.
    ++kept.changes;
    for (const int neighbour : Around(c.a)) Consider(c.a, neighbour);
}

void Decimator::Simplify(double error) {
    // A merge that costs too much stays in the queue for a later call with a larger error.
    while (!queue.empty() && queue.top().cost <= error) {
        const Collapse c = queue.top();
        queue.pop();
        const Point &a = points[c.a], &b = points[c.b];
        if (a.isGone || b.isGone || a.changes != c.changesA || b.changes != c.changesB) continue;
        // A refused merge is dropped, and comes back only when Carry queues its edge again.
        if (IsSound(c)) Carry(c);
    }
}

Surface Decimator::Result() const {
    Surface result;
    std::vector<int> place(points.size(), -1);
    for (std::size_t f = 0; f < surface.faces.size(); ++f) {
        if (isFaceGone[f]) continue;
        Surface::Face face = surface.faces[f];
        for (int& corner : face.at) {
            // Points get their new index at first use, so those without faces are left out.
            if (place[corner] < 0) {
                place[corner] = int(result.points.size());
                result.points.push_back(points[corner].at);
            }
            corner = place[corner];
        }
        result.faces.push_back(face);
    }
    return result;
}

}  // namespace builder
