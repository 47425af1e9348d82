// All parts of a model together: what light reaches a place, and which parts bury it.
#pragma once
#include <cstdint>

#include "builder/model/Field.h"

namespace builder {

class Scene {
public:
    explicit Scene(const Model&);

    // 1 in the open, less where other surfaces are close; never quite dark.
    float LightAt(Vec3 p, Vec3 normal) const;

    // One bit for each part that has the place deep inside and moves with it.
    std::uint64_t BuriedBy(std::size_t part, Vec3 p, const BoneShare&) const;

    const std::vector<Field>& Fields() const { return fields; }  // one for each part

private:
    float DistanceTo(Vec3 p) const;

    std::vector<Field> fields;
};

}  // namespace builder
