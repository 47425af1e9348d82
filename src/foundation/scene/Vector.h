// Random places around a point and between two. Both ends of a range are included.
#pragma once
#include "engine/Math.h"

namespace Service {

struct Vector {
    static engine::Vec3 RandomVector(float min, float max);  // each coordinate is within this range
    static engine::Vec3 RandomVector(engine::Vec3 root, float x, float y, float z);
    static engine::Vec3 RandomVector(float x, float y, float z) { return RandomVector({}, x, y, z); }
    static engine::Vec3 BetweenRandomVector(engine::Vec3 a, engine::Vec3 b);
};

}  // namespace Service
