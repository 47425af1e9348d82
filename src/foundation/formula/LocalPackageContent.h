// Temporary values that callers attach to a formula or an entry while working with it: layout, tweens, counters.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Math.h"
#include "foundation/formula/Any.h"

namespace engine {
class Node;
}

namespace Service {

struct LocalPackageContent {
    bool Bol = false;
    std::int32_t Int = 0;
    std::vector<std::int32_t> Ints;
    float Float = 0;
    std::vector<float> Floats;
    std::string String;
    engine::Vec2 vecter2;
    engine::Vec3 vecter3;
    engine::Vec4 vecter4;
    engine::Quat quaternion;
    engine::Color color;
    engine::Rect rect;
    Any texture, texture2D, animclip, animationCurve;
    engine::Ref<engine::Node> transform;
    Any material, renderer, obj;
};

}  // namespace Service
