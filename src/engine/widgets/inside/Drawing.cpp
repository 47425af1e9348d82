/*
 * Turns outlines and rectangles into indexed triangles in panel units, grouped into runs that
 * share one texture and material. Start comes first: it empties the runs and sets the matrix and
 * pixel size that later calls work with. Plain shapes then pick a fitting run themselves, while
 * the picture forms of Quad and Fill append to the last run, so Use has to come before them. Soft
 * edges are made of extra rows of vertices with zero alpha, joined to the solid rows by Strip.
 */
#include "engine/widgets/inside/Drawing.h"

#include "engine/draw/FlatShape.h"
#include "engine/text/Glyphs.h"

namespace engine {

void Drawing::Start(const Mat4& to, float pixels) {
    runs.clear();
    toPanel = to;
    // The lower bound keeps GetPixel and GetStep finite, as both divide by this: at 0.01 a pixel
    // is 100 units.
    pixelsPerUnit = std::max(pixels, 0.01f);
}

Vec2 Drawing::Snap(Vec2 v) const {
    if (toPanel.m[1] != 0 || toPanel.m[4] != 0) return v;  // turned
    const Vec3 at = toPanel.Point({v.x, v.y, 0});
    // With 2 pixels per unit and at.x = 3.3, round(6.6) / 2 = 3.5, so the point has to move by
    // 0.2.
    const Vec2 moved{std::round(at.x * pixelsPerUnit) / pixelsPerUnit - at.x, std::round(at.y * pixelsPerUnit) / pixelsPerUnit - at.y};
    // The move was measured in panel units; the scale on the diagonal brings it back to the
    // widget's own.
    return {v.x + moved.x / toPanel.m[0], v.y + moved.y / toPanel.m[5]};
}

void Drawing::Use(Texture* texture, Material* material) {
    // Only the last run is extended, even if an earlier one would match, because runs are painted
    // in the order of the list.
    if (!runs.empty() && runs.back().texture == texture && runs.back().material == material) return;
    runs.push_back({texture, material, !texture, {}, {}});
}

// Plain shapes use the white corner of a page of letters, so that they are drawn together with its letters.
void Drawing::UsePlain() {
    // A run with a material is never shared. Without one, it serves if it is plain itself or if
    // its texture has the white corner.
    if (runs.empty() || runs.back().material || (!runs.back().isPlain && !HasWhiteCorner(runs.back().texture.Get()))) Use(nullptr);
}

// Needs an open run. The returned index counts within that run, so it means nothing after Use has
// opened another.
std::uint32_t Drawing::Add(Vec2 p, Vec2 uv, Color c) {
    auto& vertices = runs.back().vertices;
    vertices.push_back({toPanel.Point({p.x, p.y, 0}), uv, PackColor(c)});
    return std::uint32_t(vertices.size() - 1);
}

void Drawing::Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    auto& indices = runs.back().indices;
    indices.insert(indices.end(), {a, b, c});
}

// Joins two rows of vertices that were added one after the other.
void Drawing::Strip(std::uint32_t inner, std::uint32_t outer, std::uint32_t count, bool isClosed) {
    // An open strip has one piece less than it has vertices. Adding 1 on the left, instead of
    // taking it from count, keeps a count of zero from wrapping round.
    for (std::uint32_t i = 0; i + (isClosed ? 0 : 1) < count; ++i) {
        const std::uint32_t next = (i + 1) % count;
        Triangle(inner + i, outer + i, outer + next);
        Triangle(inner + i, outer + next, inner + next);
    }
}

void Drawing::Quad(Rect r, Rect uv, Color lower, Color upper) {
    const std::uint32_t a = Add({r.x, r.y}, {uv.x, uv.y}, lower);
    Add({r.x + r.width, r.y}, {uv.x + uv.width, uv.y}, lower);
    Add({r.x + r.width, r.y + r.height}, {uv.x + uv.width, uv.y + uv.height}, upper);
    Add({r.x, r.y + r.height}, {uv.x, uv.y + uv.height}, upper);
    Triangle(a, a + 1, a + 2);
    Triangle(a, a + 2, a + 3);
}

// Lays one ring half a pixel inside the edge and a clear one half a pixel outside. The inside is a
// fan from the first point, which is right only because outlines are convex.
void Drawing::Fill(const Outline& o, Rect over, Rect uv, Color c) {
    const auto count = std::uint32_t(o.points.size());
    // Besides skipping shapes without area, this guards the divisions by the size of `over` in
    // place.
    if (count < 3 || over.width <= 0 || over.height <= 0) return;
    const auto place = [&](Vec2 p) {
        return Vec2{uv.x + (p.x - over.x) / over.width * uv.width, uv.y + (p.y - over.y) / over.height * uv.height};
    };
    const float soft = GetPixel() / 2;
    const std::uint32_t inner = std::uint32_t(runs.back().vertices.size()), outer = inner + count;
    for (const auto& p : o.points) Add(p.place - p.outwards * soft, place(p.place - p.outwards * soft), c);
    // The clear ring takes the picture's coordinates from the edge itself rather than from its own
    // place, so the fade doesn't read beyond the edge.
    for (const auto& p : o.points) Add(p.place + p.outwards * soft, place(p.place), {c.r, c.g, c.b, 0});
    for (std::uint32_t i = 1; i + 1 < count; ++i) Triangle(inner, inner + i, inner + i + 1);
    Strip(inner, outer, count, true);
}

void Drawing::Fill(const Outline& o, Color c) {
    if (c.a <= 0) return;
    UsePlain();
    // A `uv` without size sends every vertex to whitePlace; the 1 by 1 `over` is there just to
    // pass the check for empty rectangles.
    Fill(o, {0, 0, 1, 1}, {whitePlace.x, whitePlace.y, 0, 0}, c);
}

void Drawing::FillLight(const Outline& o, Color edge, Color middle) {
    UsePlain();
    const auto count = std::uint32_t(o.points.size());
    if (count < 3) return;
    const Rect bounds = o.GetBounds();
    const Vec2 center{bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    const float soft = GetPixel() / 2;
    constexpr float shares[] = {0.25f, 0.5f, 0.75f, 1};  // of the way out
    std::uint32_t last = Add(center, whitePlace, middle);
    for (const float share : shares) {
        const auto first = std::uint32_t(runs.back().vertices.size());
        // An S-shaped curve from middle to edge: a share of 0.25 gives 0.16, 0.5 gives 0.5 and 1
        // gives 1. The straight blends between the rings approximate it.
        const float dim = share * share * (3 - 2 * share);
        // At a share of 1 this is exactly half a pixel inside the edge, where the last solid ring
        // has to be for the soft strip.
        for (const auto& p : o.points) Add(center + (p.place - p.outwards * soft - center) * share, whitePlace, Mix(middle, edge, dim));
        // The first ring closes round the single vertex in the center, so it needs a fan; later
        // rings have a ring inside them to join.
        if (share == shares[0])
            for (std::uint32_t i = 0; i < count; ++i) Triangle(last, first + i, first + (i + 1) % count);
        else Strip(last, first, count, true);
        last = first;
    }
    const auto outer = std::uint32_t(runs.back().vertices.size());
    for (const auto& p : o.points) Add(p.place + p.outwards * soft, whitePlace, {edge.r, edge.g, edge.b, 0});
    Strip(last, outer, count, true);
}

// Cuts the outline at the height `end` and fills what lies above as a fan, with alpha falling to
// zero at the cut.
void Drawing::Sheen(const Outline& o, Color c, float gone) {
    if (c.a <= 0) return;
    UsePlain();
    const Rect bounds = o.GetBounds();
    const float top = bounds.y + bounds.height, end = top - bounds.height * gone, inset = GetPixel() / 2;
    // For a box from 0 to 40 with gone = 0.25, end is 30, and a vertex at 35 gets half of the
    // alpha.
    const auto add = [&](Vec2 p) { return Add(p, whitePlace, {c.r, c.g, c.b, c.a * Clamp01((p.y - end) / (top - end))}); };
    std::vector<std::uint32_t> ring;
    for (std::size_t i = 0; i < o.points.size(); ++i) {
        const Vec2 p = o.points[i].place - o.points[i].outwards * inset,
                   next = o.points[(i + 1) % o.points.size()].place - o.points[(i + 1) % o.points.size()].outwards * inset;
        if (p.y >= end) ring.push_back(add(p));
        // Where an edge crosses the cut, the crossing itself becomes a corner. The two ends lie on
        // different sides, so the division is never by zero.
        if ((p.y >= end) != (next.y >= end)) ring.push_back(add(p + (next - p) * ((end - p.y) / (next.y - p.y))));
    }
    for (std::size_t i = 1; i + 1 < ring.size(); ++i) Triangle(ring[0], ring[i], ring[i + 1]);
}

void Drawing::Band(const Outline& o, float from, float to, Color c) {
    if (c.a <= 0 || to <= from) return;
    UsePlain();
    const auto count = std::uint32_t(o.points.size());
    const float soft = GetPixel() / 2;
    const Color clear{c.r, c.g, c.b, 0};
    // With a pixel of 1, a band from 0 to 3 has rows at -0.5, 0.5, 2.5 and 3.5, so each border
    // fades over one pixel centered on it.
    const std::pair<float, Color> rows[] = {{from - soft, clear}, {from + soft, c}, {to - soft, c}, {to + soft, clear}};
    const auto first = std::uint32_t(runs.back().vertices.size());
    for (const auto& [distance, color] : rows)
        for (const auto& p : o.points) Add(p.place + p.outwards * distance, whitePlace, color);
    for (std::uint32_t i = 0; i < 3; ++i) Strip(first + i * count, first + (i + 1) * count, count, true);
}

void Drawing::TopLine(const Outline& o, float height, Color c) {
    if (c.a <= 0 || height <= 0) return;
    UsePlain();
    std::vector<Outline::Point> upper;
    // Points that face sideways stay in for now; the tolerance also keeps those whose direction
    // was rounded to just below zero.
    for (const auto& p : o.points)
        if (p.outwards.y > -1e-3f) upper.push_back(p);
    if (upper.size() < 2) return;
    // The upper edge runs from the right to the left; the list may begin in the middle of it.
    for (std::size_t i = 1; i < upper.size(); ++i)
        if (upper[i].place.x > upper[i - 1].place.x + 1e-3f) {
            // A step to the right is the seam where the list wraps round, so the row has to begin
            // behind it for Strip to join true neighbours.
            std::rotate(upper.begin(), upper.begin() + std::ptrdiff_t(i), upper.end());
            break;
        }
    // Vertical edges are left out.
    const auto isUpright = [&](std::size_t a, std::size_t b) {
        // Two neighbours that both face sideways bound a vertical edge. Asking for more than two
        // points leaves at least two for the strips.
        return upper.size() > 2 && std::abs(upper[a].outwards.y) < 1e-3f && std::abs(upper[b].outwards.y) < 1e-3f;
    };
    if (isUpright(0, 1)) upper.erase(upper.begin());
    if (isUpright(upper.size() - 1, upper.size() - 2)) upper.pop_back();
    const auto count = std::uint32_t(upper.size());
    // The cap keeps the rows in order when the line is thinner than a pixel: a height of 0.5 with
    // a pixel of 1 gives a softness of 0.25.
    const float soft = std::min(GetPixel() / 2, height / 2);
    const auto first = std::uint32_t(runs.back().vertices.size());
    const Color clear{c.r, c.g, c.b, 0};
    // Full strength from outwards.y = 0.25 on; at 0.1 it is 0.4, and a point facing sideways is
    // clear.
    const auto fade = [&](const Outline::Point& p) { return Color{c.r, c.g, c.b, c.a * Clamp01(p.outwards.y * 4)}; };  // it ends softly
    for (const auto& p : upper) Add(p.place + p.outwards * soft, whitePlace, clear);
    for (const auto& p : upper) Add(p.place - p.outwards * soft, whitePlace, fade(p));
    for (const auto& p : upper) Add(p.place - Vec2{0, std::max(height - soft, soft)}, whitePlace, fade(p));
    for (const auto& p : upper) Add(p.place - Vec2{0, height + soft}, whitePlace, clear);
    for (std::uint32_t i = 0; i < 3; ++i) Strip(first + i * count, first + (i + 1) * count, count, false);
}

namespace {

// Every other corner of a round part: enough for what is blurred.
std::vector<Outline::Point> Thin(const std::vector<Outline::Point>& points, float closeBy) {
    std::vector<Outline::Point> kept;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const auto isNear = [&](std::size_t other) { return (points[other % points.size()].place - points[i].place).Length() < closeBy; };
        // A point counts as inside a curve only if both neighbours are near, so the ends of curves
        // stay. Adding the size before taking 1 avoids going below zero at the first point.
        const bool isInside = isNear(i + 1) && isNear(i + points.size() - 1);
        if (!isInside || i % 2) kept.push_back(points[i]);
    }
    return kept;
}

}  // namespace

void Drawing::Shadow(const Outline& o, float down, float blur, Color c) {
    if (c.a <= 0) return;
    UsePlain();
    // The blur is also the measure for thinning: the wider it is, the more corners are left out.
    const auto points = Thin(o.points, blur);
    const auto count = std::uint32_t(points.size());
    constexpr int rows = 6;
    const auto first = std::uint32_t(runs.back().vertices.size());
    for (int row = 0; row < rows; ++row) {
        const float t = float(row) / (rows - 1);  // from well inside to the outmost
        // Alpha falls from full at `blur` inside the edge to zero at `blur` outside; the second
        // ring, at -0.6 of the blur, still has about 0.9 of it.
        const float dim = 1 - t * t * (3 - 2 * t);
        for (const auto& p : points)
            Add(p.place + p.outwards * (blur * (t * 2 - 1)) - Vec2{0, down}, whitePlace, {c.r, c.g, c.b, c.a * dim});
    }
    // The innermost ring has the full alpha, and this fan fills it evenly.
    for (std::uint32_t i = 1; i + 1 < count; ++i) Triangle(first, first + i, first + i + 1);
    for (std::uint32_t i = 0; i + 1 < rows; ++i) Strip(first + i * count, first + (i + 1) * count, count, true);
}

}  // namespace engine
