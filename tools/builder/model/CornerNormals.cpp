#include "builder/model/CornerNormals.h"

namespace builder {

CornerNormals::CornerNormals(const Surface& s, const Field& f, float c) : surface(s), field(f), cell(c), flatArea(s.points.size()) {
    for (const Vec3 p : surface.points) smooth.push_back(field.Normal(p, std::max(cell * .3f, .0025f)));
    for (const Surface::Face& face : surface.faces) FlattenAround(face);
}

Vec3 CornerNormals::FlatNormal(const Surface::Face& face) const {
    const auto [a, b, c] = face.at;
    return Cross(surface.points[b] - surface.points[a], surface.points[c] - surface.points[a]);
}

// A place in the face, close to the corner but past a rounded edge.
Vec3 CornerNormals::Inside(const Surface::Face& face, int corner) const {
    const auto& p = surface.points;
    const Vec3 at = p[face.at[corner]], middle = (p[face.at[0]] + p[face.at[1]] + p[face.at[2]]) * (1 / 3.f);
    return Mix(at, middle, std::min(.15f, 1.5f * cell / std::max(Distance(at, middle), 1e-6f)));
}

// The normals at the corners of a flat face lean over its rim, which makes the face look bent: the largest face sets them.
void CornerNormals::FlattenAround(const Surface::Face& face) {
    const Vec3 across = FlatNormal(face);
    const float area = across.Length();
    const Vec3 flat = across.Unit();
    for (int k = 0; k < 3; ++k) {
        const int point = face.at[k];
        const float lean = Dot(smooth[point], flat);
        if (area <= flatArea[point] || lean < .7f) continue;
        if (lean < .9995f && Dot(field.Normal(Inside(face, k), cell * .1f), flat) < .9995f) continue;
        flatArea[point] = area;
        smooth[point] = flat;
    }
}

CornerNormal CornerNormals::At(const Surface::Face& face, int corner) const {
    const Vec3 normal = smooth[face.at[corner]];
    if (Dot(FlatNormal(face).Unit(), normal) > .92f) return {normal};
    const Vec3 own = field.Normal(field.OntoSurface(Inside(face, corner), cell * .1f, 2), std::max(cell * .1f, .001f));
    if (Dot(own, normal) >= .86f) return {normal};
    const auto step = [](float v) { return int(std::lround((v + 1) * 4)); };
    return {own, 1 + step(own.x) + 10 * step(own.y) + 100 * step(own.z)};
}

}  // namespace builder
