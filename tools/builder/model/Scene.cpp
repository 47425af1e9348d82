/*
 * Keeps one distance field for each part of a model and answers questions about a place from them
 * together. LightAt steps out along the normal and compares each step with DistanceTo. BuriedBy
 * asks the other fields one by one and compares their bones with those of the place.
 */
#include "builder/model/Scene.h"

namespace builder {

Scene::Scene(const Model& model) {
    for (const Part& part : model.parts) fields.emplace_back(part);
}

float Scene::DistanceTo(Vec3 p) const {
    constexpr float reach = .2f;
    float nearest = reach;
    for (const Field& field : fields)
        if (field.Around().Has(p, nearest)) nearest = std::min(nearest, field.At(p));
    return nearest;
}

float Scene::LightAt(Vec3 p, Vec3 normal) const {
    float taken = 0, weight = 1;
    for (int i = 1; i <= 5; ++i, weight *= .72f) {
        // The extra .004 keeps the surface itself from counting. The farthest place is .164 away,
        // below the reach of .2, so open space takes nothing.
        const float step = .032f * float(i);
        taken += weight * (step - std::min(step, DistanceTo(p + normal * (step + .004f))));
    }
    return std::clamp(1 - 2.3f * taken, .25f, 1.f);
}

std::uint64_t Scene::BuriedBy(std::size_t part, Vec3 p, const BoneShare& bones) const {
    std::uint64_t parts = 0;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        const Field& field = fields[i];
        if (i == part || !field.Around().Has(p) || field.At(p) > (field.IsWrap() ? -.007f : -.025f)) continue;
        const BoneShare other = field.BonesAt(p);
        // With a share under .1, a different second bone hardly matters.
        const bool movesAlong =
            other.first == bones.first && std::abs(other.share - bones.share) < .12f && (other.second == bones.second || other.share < .1f);
        if (movesAlong) parts |= std::uint64_t(1) << i;
    }
    return parts;
}

}  // namespace builder
