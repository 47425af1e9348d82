/*
 * Converts angles in degrees between ranges, for single values and for the three angles of a
 * rotation.
 */
#include "foundation/scene/RotateTools.h"

#include <cmath>

float Service::RotateTools::C180To360Format(float e) {
    // Leaves a value above -360 and at most 0: 450 becomes -270, then 90.
    const float turned = e - std::ceil(e / 360) * 360;
    return turned < 0 ? turned + 360 : turned;
}
engine::Vec3 Service::RotateTools::ToAngles(engine::Quat q, AnglesType type) {
    const engine::Vec3 e = q.Euler();
    const auto convert = type == AnglesType::Euler180 ? C360To180Format : C180To360Format;
    return {convert(e.x), convert(e.y), convert(e.z)};
}
