// Colours as text, for labels and the web: "#FF7F00".
#pragma once
#include <string>

#include "engine/Math.h"

namespace Service {

struct Colour {
    static std::uint8_t ToByte(float f) { return std::uint8_t(engine::Clamp01(f) * 255); }
    static std::string ToRGBHex(engine::Color, bool isMark);  // with "#" or without
};

}  // namespace Service
