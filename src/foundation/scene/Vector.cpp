#include "foundation/scene/Vector.h"

#include <cstdio>

#include "engine/Files.h"
#include "engine/Random.h"

namespace Service {

using engine::RandomReal;
using engine::Vec3;

Vec3 Vector::RandomVector(float min, float max) {
    const float x = RandomReal(min, max), y = RandomReal(min, max), z = RandomReal(min, max);
    return RandomVector(x, y, z);
}
Vec3 Vector::RandomVector(Vec3 root, float x, float y, float z) {
    const float dx = RandomReal(-x, x), dy = RandomReal(-y, y), dz = RandomReal(-z, z);
    return root + Vec3{dx, dy, dz};
}
Vec3 Vector::BetweenRandomVector(Vec3 a, Vec3 b) {
    const float x = RandomReal(a.x, b.x), y = RandomReal(a.y, b.y), z = RandomReal(a.z, b.z);
    return {x, y, z};
}

float RotateTools::C180To360Format(float e) {
    const float turned = e - std::ceil(e / 360) * 360;
    return turned < 0 ? turned + 360 : turned;
}
Vec3 RotateTools::ToAngles(engine::Quat q, AnglesType type) {
    const Vec3 e = q.Euler();
    const auto convert = type == AnglesType::Euler180 ? C360To180Format : C180To360Format;
    return {convert(e.x), convert(e.y), convert(e.z)};
}

std::string Colour::ToRGBHex(engine::Color c, bool isMark) {
    char text[8];
    std::snprintf(text, sizeof text, "#%02X%02X%02X", ToByte(c.r), ToByte(c.g), ToByte(c.b));
    return text + !isMark;
}

std::optional<std::vector<std::filesystem::path>> File::GetFileInfo(const std::filesystem::path& folder, std::string_view filter) {
    if (!std::filesystem::is_directory(folder)) return {};
    return engine::ListFiles(folder, filter);
}

}  // namespace Service
