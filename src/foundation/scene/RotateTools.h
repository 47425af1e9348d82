// Angles in degrees, written from 0 to 360 or from -180 to 180.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include "core/Fields.h"
#include "engine/Math.h"

namespace Service {

struct RotateTools {
    ENUM_IN_CLASS(AnglesType, Clamp360, Euler180)
    static float C360To180Format(float a) { return a <= 180 ? a : a - 360; }
    static float C180To360Format(float e);  // any angle into [0, 360)
    static engine::Vec3 ToAngles(engine::Quat, AnglesType);
};

}  // namespace Service
