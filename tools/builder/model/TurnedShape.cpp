/*
 * Builds the mesh of a part from its laps by joining neighbouring rings with bands of triangles.
 * The constructor works out the slopes and lengths of the bands first, since a ring's normals
 * depend on the bands above and below it. A band makes its own two rings, so colours and normals
 * can change where bands meet while the positions agree. Corners and faces go to the writer twice,
 * for the mesh and for its shadow.
 */
#include "builder/model/TurnedShape.h"

#include "engine/Math.h"

namespace builder {
namespace {

constexpr float tip = .001f;  // a ring this small is a point

class TurnedShape {
public:
    TurnedShape(const Part& p, MeshWriter& w) : part(p), writer(w), sides(p.corners * 2) {
        for (std::size_t i = 0; i + 1 < part.laps.size(); ++i) {
            // From radius 1 to radius 2 one unit lower, down is (1, -1) and the slope (1, 1) /
            // 1.41.
            const Vec2 down{part.laps[i + 1].radius - part.laps[i].radius, part.laps[i + 1].height - part.laps[i].height};
            lengths.push_back(std::max(down.Length(), 1e-6f));
            slopes.push_back(Vec2{-down.y, down.x} * (1 / lengths.back()));
        }
    }

    void Add() {
        for (int band = 0; band < int(slopes.size()); ++band) AddBand(band);
    }

private:
    struct Ring {
        std::vector<Corner> corners;
        std::vector<int> indices, shadows;
        bool isTip = false;
        std::size_t At(int i) const { return isTip ? 0 : std::size_t(i) % corners.size(); }
    };

    void AddBand(int band) {
        const Ring upper = AddRing(band, band), lower = AddRing(band + 1, band);
        for (int i = 0; i < sides; ++i) {
            // At a tip two of the three corners would be the same, so that half of the quad is
            // left out.
            if (!lower.isTip) AddFace({&upper, i}, {&lower, i}, {&lower, i + 1});
            if (!upper.isTip) AddFace({&upper, i}, {&lower, i + 1}, {&upper, i + 1});
        }
    }

    Ring AddRing(int lap, int band) {
        Ring ring;
        ring.isTip = part.laps[lap].radius < tip;
        for (int i = 0; i < (ring.isTip ? 1 : sides); ++i) {
            ring.corners.push_back(MakeCorner(lap, band, i));
            if (ring.isTip) ring.corners[0].normal = {0, slopes[band].y > 0 || lap == 0 ? 1.f : -1.f, 0};
            ring.indices.push_back(writer.AddCorner(ring.corners.back()));
            ring.shadows.push_back(writer.AddShadowCorner(ring.corners.back()));
        }
        return ring;
    }

    // Every corner of the outline is rounded by two points.
    Corner MakeCorner(int lapIndex, int band, int i) const {
        const Lap& lap = part.laps[lapIndex];
        const float half = engine::pi / float(part.corners), middle = 2 * half * (float(i / 2) + .5f),
                    end = middle + (i & 1 ? half : -half);
        // radius reaches to the flat sides. Four corners, radius 1 and round .2 give half = 45
        // degrees and inner = .8 / .707 = 1.13, so without jag the first two points are (1, .8)
        // and (.8, 1).
        const float round = std::min(part.corner, lap.radius * .6f), inner = (lap.radius - round) / std::cos(half);
        const Vec2 out{std::cos(end), std::sin(end)};
        // Depends on the lap and i but not on the band, so two bands that meet get the same places
        // and no gap.
        const float uneven = 1 + lap.jag * std::sin(float(i / 2) * 37.7f + lap.height * 91 + float(i & 1) * 11);
        const Vec2 at = (Vec2{std::cos(middle), std::sin(middle)} * inner + out * round) * uneven;
        const Vec2 slope = Slope(lapIndex, band);
        return {.position = {at.x + lap.x, lap.height, lap.z - at.y},
                .normal = Vec3{out.x * slope.x, slope.y, -out.y * slope.x}.Unit(),
                .color = part.laps[band].color,
                .open = lap.open};
    }

    // Bands that meet at a flat angle share a smooth edge.
    Vec2 Slope(int lap, int band) const {
        const int other = lap == band ? band - 1 : band + 1;
        if (other < 0 || other >= int(slopes.size())) return slopes[band];
        const Vec2 a = slopes[band], b = slopes[other];
        // A cosine of .45 is about 63 degrees; from there on the edge stays hard.
        if (a.x * b.x + a.y * b.y <= .45f) return a;
        // Both bands arrive at the same sum, so their normals match. Lengths of 1 and 3 weigh 1 to
        // 9.
        const Vec2 sum = a * (lengths[band] * lengths[band]) + b * (lengths[other] * lengths[other]);
        return sum * (1 / sum.Length());
    }

    struct At {
        const Ring* ring;
        int i;
        const Corner& Get() const { return ring->corners[ring->At(i)]; }
        int Index() const { return ring->indices[ring->At(i)]; }
        int Shadow() const { return ring->shadows[ring->At(i)]; }
    };
    void AddFace(At a, At b, At c) {
        const Vec3 face = Cross(b.Get().position - a.Get().position, c.Get().position - a.Get().position);
        if (face.Length() < 1e-7f) return;
        // The normals decide which way is out. The swap comes before both calls, so the shadow
        // face turns the same way.
        if (Dot(face, a.Get().normal + b.Get().normal + c.Get().normal) < 0) std::swap(b, c);
        writer.AddFace(a.Index(), b.Index(), c.Index(), writer.PieceBit(part.type));
        writer.AddShadowFace(a.Shadow(), b.Shadow(), c.Shadow());
    }

    const Part& part;
    MeshWriter& writer;
    const int sides;
    std::vector<Vec2> slopes;  // outward and up, for each band
    std::vector<float> lengths;
};

}  // namespace

void AddTurnedShape(const Part& part, MeshWriter& writer) { TurnedShape(part, writer).Add(); }

}  // namespace builder
