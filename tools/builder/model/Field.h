// The distance to the surface of a part: its solids melted together, with what is cut away. Also returns the colour
// and the bones at a place.
#pragma once
#include "builder/model/Model.h"

namespace builder {

// The two bones that move a place, and the share of the second one (0 to one half).
struct BoneShare {
    int first = 0, second = 0;
    float share = 0;

    float Difference(const BoneShare& o) const { return first == o.first ? std::abs(share - o.share) : 1; }
};

class Field {
public:
    explicit Field(const Part&);

    float At(Vec3 p) const;
    Vec3 Normal(Vec3 p, float step) const;
    Vec3 OntoSurface(Vec3 p, float step, int rounds = 3) const;
    int ColorAt(Vec3 p) const;
    BoneShare BonesAt(Vec3 p) const;

    // The same field with only the solids that matter within the radius: much faster to evaluate.
    Field Near(Vec3 center, float radius) const;
    const Bounds& Around() const { return around; }
    bool IsWrap() const { return isWrap; }

private:
    Field() = default;

    std::vector<const Solid*> shapes;  // in the order of the recipe, without paint
    std::vector<const Solid*> all;
    Bounds around;
    float widestBlend = 0;
    bool isWrap = false;
};

}  // namespace builder
