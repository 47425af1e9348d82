/*
 * Turns a distance field into triangles and divides them by colour. NetAround samples the field on
 * a Grid, puts a point in each cell that the surface crosses, and joins the points of the four
 * cells around a crossed grid edge into a quad. CutAtColors works on such a surface: it looks up
 * the colour of each point and splits the faces whose corners differ. Grid saves work by giving a
 * cube far from the surface one value for its samples and passing over it afterwards.
 */
#include "builder/model/Surface.h"

#include <algorithm>
#include <map>
#include <optional>

namespace builder {
namespace {

constexpr int cubeSide = 6;  // samples: the field is asked for in cubes, and most cubes are far from the surface

// Samples of a field on a regular grid, with a fast field for each cube that the surface may pass through.
class Grid {
public:
    Grid(const Field& field, float c) : cell(c) {
        low = field.Around().low - Vec3{1, 1, 1} * (1.5f * cell);
        const Vec3 size = field.Around().high - low;
        for (int i = 0; i < 3; ++i) {
            // The margins keep the surface out of the outermost cells. A field .96 long with cells
            // of .1 starts .15 lower, so size is 1.11 and count is int(11.1 + 1.5) + 3 = 15; the
            // last sample is 1.4 from low, well past the end.
            count[i] = int((i == 0 ? size.x : i == 1 ? size.y : size.z) / cell + 1.5f) + 3;
            cubes[i] = (count[i] + cubeSide - 1) / cubeSide;
        }
        samples.resize(std::size_t(count[0]) * count[1] * count[2]);
        nearby.resize(std::size_t(cubes[0]) * cubes[1] * cubes[2]);
        for (int z = 0; z < cubes[2]; ++z)
            for (int y = 0; y < cubes[1]; ++y)
                for (int x = 0; x < cubes[0]; ++x) FillCube(field, x, y, z);
    }

    Vec3 Place(int x, int y, int z) const { return low + Vec3{float(x), float(y), float(z)} * cell; }
    std::size_t Index(int x, int y, int z) const { return (std::size_t(z) * count[1] + y) * count[0] + x; }
    float At(int x, int y, int z) const { return samples[Index(x, y, z)]; }
    // Calls visit(field, x, y, z) for the cells that the surface may cross, from this row on.
    template <class Visit> void ForEachCellNearby(int first, Visit visit) const {
        for (int c = 0; c < int(nearby.size()); ++c) {
            if (!nearby[c]) continue;
            const int x0 = c % cubes[0] * cubeSide, y0 = c / cubes[0] % cubes[1] * cubeSide, z0 = c / cubes[0] / cubes[1] * cubeSide;
            // The last sample of a row has no next one, so no cell starts there.
            for (int z = std::max(z0, first); z < std::min(z0 + cubeSide, count[2] - 1); ++z)
                for (int y = std::max(y0, first); y < std::min(y0 + cubeSide, count[1] - 1); ++y)
                    for (int x = std::max(x0, first); x < std::min(x0 + cubeSide, count[0] - 1); ++x) visit(*nearby[c], x, y, z);
        }
    }

    float cell;
    std::array<int, 3> count{};

private:
    std::size_t CubeIndex(int x, int y, int z) const { return (std::size_t(z) * cubes[1] + y) * cubes[0] + x; }

    void FillCube(const Field& field, int cx, int cy, int cz) {
        const int x0 = cx * cubeSide, y0 = cy * cubeSide, z0 = cz * cubeSide;
        // Half the diagonal of a unit cube is .866, so radius reaches all samples of the cube.
        const float half = cubeSide * .5f, radius = cell * cubeSide * .87f;
        const Vec3 center = Place(x0, y0, z0) + Vec3{half, half, half} * cell;
        const float d = field.At(center);
        // With cells of .01, radius is .0522 and a cube is far from .135 on. Its samples then hold
        // the distance at the centre, so just their sign can be relied on.
        const bool isFar = std::abs(d) > radius * 2.2f + .02f;
        std::optional<Field>& near = nearby[CubeIndex(cx, cy, cz)];
        // The extra cell leaves room for points and normals that are asked for slightly outside
        // the cube.
        if (!isFar) near = field.Near(center, radius + cell);
        for (int z = z0; z < std::min(z0 + cubeSide, count[2]); ++z)
            for (int y = y0; y < std::min(y0 + cubeSide, count[1]); ++y)
                for (int x = x0; x < std::min(x0 + cubeSide, count[0]); ++x) samples[Index(x, y, z)] = isFar ? d : near->At(Place(x, y, z));
    }

    Vec3 low;
    std::array<int, 3> cubes{};
    std::vector<float> samples;
    std::vector<std::optional<Field>> nearby;
};

// The field at the eight corners of a cell: bit 0 of the index is x, bit 1 y, bit 2 z.
struct Cell {
    std::array<float, 8> at;

    Cell(const Grid& grid, int x, int y, int z) {
        for (int i = 0; i < 8; ++i) at[i] = grid.At(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2));
    }
    bool IsCrossed() const {
        int inside = 0;
        for (const float d : at) inside += d < 0;
        return inside != 0 && inside != 8;
    }
    // The slope along each axis, when it is much the same on all sides of the cell.
    std::optional<Vec3> EvenSlope(float cell) const {
        float slope[3];
        for (int axis = 0; axis < 3; ++axis) {
            const int step = 1 << axis, next = 1 << (axis + 1) % 3, last = 1 << (axis + 2) % 3;
            // The four edges of the cell along this axis. Their sum is not divided by four,
            // because Unit takes the length away.
            const float sides[] = {at[step] - at[0], at[step + next] - at[next], at[step + last] - at[last], at[7] - at[7 - step]};
            const auto [low, high] = std::ranges::minmax(sides);
            if (high - low > .2f * cell) return {};
            slope[axis] = sides[0] + sides[1] + sides[2] + sides[3];
        }
        return Vec3{slope[0], slope[1], slope[2]}.Unit();
    }
};

// The places where the surface crosses the edges of a cell, within 0..1 of the cell.
struct Crossings {
    std::array<Vec3, 12> at;
    int count = 0;
    Vec3 middle;

    explicit Crossings(const Cell& cell) {
        for (int axis = 0; axis < 3; ++axis)
            for (int i = 0; i < 8; ++i) {
                const int step = 1 << axis;
                // An edge is taken from its low end, so each of the twelve comes up once.
                if (i & step || (cell.at[i] < 0) == (cell.at[i + step] < 0)) continue;
                // Values of -1 and 3 at the two ends put the crossing at -1 / (-1 - 3) = .25.
                Vec3 cross{float(i & 1), float(i >> 1 & 1), float(i >> 2)};
                (axis == 0 ? cross.x : axis == 1 ? cross.y : cross.z) = cell.at[i] / (cell.at[i] - cell.at[i + step]);
                at[count++] = cross;
                middle += cross;
            }
        // NetAround tests IsCrossed before it asks for a point, so count is above 0.
        middle = middle * (1.f / float(count));
    }
};

// The place nearest to all tangent planes of the crossings, pulled a little towards their middle.
Vec3 MeetingPoint(const Crossings& crossings, const std::array<Vec3, 12>& normals) {
    // Without the pull the equations have no single answer on a straight edge, where the normals
    // lie in one plane. Four crossings give .08: with two normals along x, two along y, and the
    // first two crossings d from the middle along x, the point moves 2 d / 2.08 = .96 d.
    const float pull = .02f * crossings.count;
    Vec3 rows[3] = {{pull, 0, 0}, {0, pull, 0}, {0, 0, pull}}, sum;
    for (int i = 0; i < crossings.count; ++i) {
        const Vec3 n = normals[i];
        rows[0] += n * n.x;
        rows[1] += n * n.y;
        rows[2] += n * n.z;
        sum += n * Dot(n, crossings.at[i] - crossings.middle);
    }
    // Solves the three equations by Cramer's rule. The matrix is symmetric, so its rows can stand
    // for its columns.
    const Vec3 c = Cross(rows[1], rows[2]), a = Cross(rows[2], rows[0]), b = Cross(rows[0], rows[1]);
    const Vec3 p = crossings.middle + (c * sum.x + a * sum.y + b * sum.z) * (1 / Dot(rows[0], c));
    // Nearly parallel planes can meet far away, so the point may leave its cell by .15 at most.
    return {std::clamp(p.x, -.15f, 1.15f), std::clamp(p.y, -.15f, 1.15f), std::clamp(p.z, -.15f, 1.15f)};
}

Vec3 PointInCell(const Grid& grid, const Field& field, const Cell& cell, Vec3 corner) {
    const Crossings crossings(cell);
    const Vec3 middle = corner + crossings.middle * grid.cell;
    // A point that has moved too far is dropped for the middle of the crossings.
    const auto near = [&](Vec3 moved) { return Distance(moved, middle) < grid.cell * 1.2f ? moved : middle; };
    // An even cell does without normals at the crossings: it takes up to three steps along one
    // slope, each as long as the distance that is left.
    if (const std::optional<Vec3> slope = cell.EvenSlope(grid.cell)) {
        Vec3 p = middle;
        for (int i = 0; i < 3; ++i) {
            const float d = field.At(p);
            p = p - *slope * d;
            if (std::abs(d) < 1e-5f) break;
        }
        return near(p);
    }
    std::array<Vec3, 12> normals;
    bool isSmooth = true;
    for (int i = 0; i < crossings.count; ++i) {
        normals[i] = field.Normal(corner + crossings.at[i] * grid.cell, grid.cell * .08f);
        // A cosine of .8 is about 37 degrees. A normal that turns further from the first one marks
        // a hard edge, and MeetingPoint places the point.
        isSmooth &= Dot(normals[i], normals[0]) > .8f;
    }
    return isSmooth ? near(field.OntoSurface(middle, grid.cell * .2f)) : corner + MeetingPoint(crossings, normals) * grid.cell;
}

void AddQuad(Surface& surface, int a, int b, int c, int d, bool isFlipped) {
    if (a < 0 || b < 0 || c < 0 || d < 0) return;
    if (isFlipped) std::swap(b, d);
    const auto& p = surface.points;
    // Splits along the shorter diagonal; both ways keep the winding.
    if (Distance(p[a], p[c]) < Distance(p[b], p[d])) {
        surface.faces.push_back({{a, b, c}});
        surface.faces.push_back({{a, c, d}});
    } else {
        surface.faces.push_back({{a, b, d}});
        surface.faces.push_back({{b, c, d}});
    }
}

}  // namespace

Surface NetAround(const Field& field, float cell) {
    const Grid grid(field, cell);
    Surface surface;
    std::vector<int> pointOf(std::size_t(grid.count[0]) * grid.count[1] * grid.count[2], -1);
    grid.ForEachCellNearby(0, [&](const Field& near, int x, int y, int z) {
        const Cell cell(grid, x, y, z);
        if (!cell.IsCrossed()) return;
        pointOf[grid.Index(x, y, z)] = int(surface.points.size());
        surface.points.push_back(PointInCell(grid, near, cell, grid.Place(x, y, z)));
    });
    // Starts at 1 because point looks one cell back. A sample handles its edges towards +x, +y and
    // +z, so no grid edge is met twice.
    grid.ForEachCellNearby(1, [&](const Field&, int x, int y, int z) {
        const auto point = [&](int dx, int dy, int dz) { return pointOf[grid.Index(x - dx, y - dy, z - dz)]; };
        // The corner orders below face along the positive axis, which is outward when this sample
        // is inside; otherwise AddQuad flips them.
        const bool isInside = grid.At(x, y, z) < 0;
        if (isInside != (grid.At(x + 1, y, z) < 0))
            AddQuad(surface, point(0, 1, 1), point(0, 0, 1), point(0, 0, 0), point(0, 1, 0), !isInside);
        if (isInside != (grid.At(x, y + 1, z) < 0))
            AddQuad(surface, point(1, 0, 1), point(1, 0, 0), point(0, 0, 0), point(0, 0, 1), !isInside);
        if (isInside != (grid.At(x, y, z + 1) < 0))
            AddQuad(surface, point(1, 1, 0), point(0, 1, 0), point(0, 0, 0), point(1, 0, 0), !isInside);
    });
    return surface;
}

void CutAtColors(Surface& surface, const Field& field, float step) {
    // Covers the points that exist at the start, so cut must be given original corners, never a
    // point that it made.
    std::vector<int> color(surface.points.size());
    for (std::size_t i = 0; i < color.size(); ++i) color[i] = field.ColorAt(surface.points[i]);

    // The key has the smaller index first, so the face on the other side of an edge gets the same
    // new point and no crack opens.
    std::map<std::pair<int, int>, int> cuts;
    const auto cut = [&](int a, int b) {
        const auto [known, isNew] = cuts.try_emplace(std::minmax(a, b), int(surface.points.size()));
        if (isNew) {
            Vec3 from = surface.points[a], to = surface.points[b];
            // Nine halvings leave 1/512 of the edge. A third colour on the way counts as not being
            // a's.
            for (int i = 0; i < 9; ++i) {
                const Vec3 half = Mix(from, to, .5f);
                (field.ColorAt(half) == color[a] ? from : to) = half;
            }
            surface.points.push_back(field.OntoSurface(Mix(from, to, .5f), step, 2));
        }
        return known->second;
    };

    // The faces are made anew with under at 0, so under has to be set after this.
    std::vector<Surface::Face> faces;
    faces.reserve(surface.faces.size());
    for (const Surface::Face& face : surface.faces) {
        auto [a, b, c] = face.at;
        if (color[a] == color[b] && color[b] == color[c]) {
            faces.push_back({{a, b, c}, color[a]});
            continue;
        }
        if (color[a] != color[b] && color[b] != color[c] && color[a] != color[c]) {
            // Three colours meet: six triangles around a new middle point, two for each corner.
            const int ab = cut(a, b), bc = cut(b, c), ca = cut(c, a), middle = int(surface.points.size());
            surface.points.push_back((surface.points[ab] + surface.points[bc] + surface.points[ca]) * (1 / 3.f));
            faces.insert(faces.end(), {{{a, ab, middle}, color[a]}, {{a, middle, ca}, color[a]}, {{b, bc, middle}, color[b]},
                                       {{b, middle, ab}, color[b]}, {{c, ca, middle}, color[c]}, {{c, middle, bc}, color[c]}});
            continue;
        }
        while (color[b] != color[c]) std::tie(a, b, c) = std::tuple(b, c, a);  // a is the corner of another colour
        // Turning the corners kept the winding. Cutting off a leaves a four-sided piece, which
        // becomes two faces.
        const int ab = cut(a, b), ca = cut(a, c);
        faces.insert(faces.end(), {{{a, ab, ca}, color[a]}, {{ab, b, c}, color[b]}, {{ab, c, ca}, color[b]}});
    }
    surface.faces = std::move(faces);
}

}  // namespace builder
