// Plain pixels in memory, and their files. Independent of the rest of the engine, so tools may use them on any thread.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

struct Pixels {
    static constexpr int largest = 8192;  // of a side

    int width = 0, height = 0;
    std::vector<Pixel> list;  // row by row from the bottom left

    Pixel& At(int x, int y) { return list[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
};

std::optional<Pixels> ReadPicture(std::string_view file);  // png or jpg; none when damaged or too large
std::optional<Pixels> ReadPictureSize(std::string_view file);  // the same without its pixels, at once
std::string WritePng(const Pixels&);

}  // namespace engine
