// Random places, angles in other ranges, colours as text, files of a folder.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"
#include "engine/Math.h"

namespace Service {

struct Vector {  // both ends included
    static engine::Vec3 RandomVector(float min, float max);  // as far as this in each direction
    static engine::Vec3 RandomVector(engine::Vec3 root, float x, float y, float z);
    static engine::Vec3 RandomVector(float x, float y, float z) { return RandomVector({}, x, y, z); }
    static engine::Vec3 BetweenRandomVector(engine::Vec3 a, engine::Vec3 b);
};

struct RotateTools {
    ENUM_IN_CLASS(AnglesType, Clamp360, Euler180)
    static float C360To180Format(float a) { return a <= 180 ? a : a - 360; }
    static float C180To360Format(float e);  // any angle into [0, 360)
    static engine::Vec3 ToAngles(engine::Quat, AnglesType);
};

struct Colour {
    static std::uint8_t ToByte(float f) { return std::uint8_t(engine::Clamp01(f) * 255); }
    static std::string ToRGBHex(engine::Color, bool isMark);  // "#FF7F00", or without the mark
};

struct File {
    // The files directly in the folder that end so, newest first; none when there is no such folder.
    static std::optional<std::vector<std::filesystem::path>> GetFileInfo(const std::filesystem::path& folder, std::string_view filter = {});
};

}  // namespace Service
