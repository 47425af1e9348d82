/*
 * Draws random places, taking a separate random number for each axis.
 */
#include "foundation/scene/Vector.h"

#include "engine/Random.h"

namespace Service {

using engine::RandomReal;
using engine::Vec3;

Vec3 Vector::RandomVector(float min, float max) {
    const float x = RandomReal(min, max), y = RandomReal(min, max), z = RandomReal(min, max);
    return RandomVector(x, y, z);
}
Vec3 Vector::RandomVector(Vec3 root, float x, float y, float z) {
    // x, y and z are half widths: with x = 2 the place lies up to 2 to either side of root.
    const float dx = RandomReal(-x, x), dy = RandomReal(-y, y), dz = RandomReal(-z, z);
    return root + Vec3{dx, dy, dz};
}
Vec3 Vector::BetweenRandomVector(Vec3 a, Vec3 b) {
    // The axes are independent, so the place lies in the box between a and b, not on the line
    // joining them.
    const float x = RandomReal(a.x, b.x), y = RandomReal(a.y, b.y), z = RandomReal(a.z, b.z);
    return {x, y, z};
}

}  // namespace Service
