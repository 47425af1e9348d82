/*
 * Shrinks a large picture to a square icon and draws a line around the shape in the same pass.
 * Shrink averages blocks of pixels into tones whose colours are already multiplied by alpha;
 * InkIcon then asks DistanceTo how far each pixel is from the shape, and lays ink where the shape
 * leaves room.
 */
#include "builder/icons/IconInk.h"

#include <algorithm>
#include <cmath>

namespace builder {
namespace {

constexpr float ink[] = {0x2e, 0x22, 0x3a}, lineWidth = 6.5f;  // for 256 pixels

struct Tone {  // colours times alpha
    float r = 0, g = 0, b = 0, a = 0;
};

std::vector<Tone> Shrink(engine::Pixels large, int size) {
    // From 1024 to 256 pixels a step is 4, and each of the 16 pixels of a block has a share of
    // 1/16. The picture has to be at least as wide as the icon and as high as size * step.
    const int step = large.width / size;
    const float share = 1.f / float(step * step);
    std::vector<Tone> small(std::size_t(size) * std::size_t(size));
    for (int y = 0; y < size * step; ++y)
        for (int x = 0; x < size * step; ++x) {
            const engine::Pixel p = large.At(x, y);
            Tone& tone = small[std::size_t(y / step * size + x / step)];
            const float alpha = float(p.a) / 255 * share;
            tone.r += float(p.r) * alpha;
            tone.g += float(p.g) * alpha;
            tone.b += float(p.b) * alpha;
            tone.a += alpha;
        }
    return small;
}

// From a pixel to the nearest one of the shape, in pixels; parts of pixels count.
float DistanceTo(const std::vector<Tone>& shape, int size, int x, int y, int reach) {
    // Stays this large when no pixel of the shape is within reach, which leaves no ink. A pixel
    // with an alpha of 0.25 counts as 0.75 farther away, so the line follows smooth edges without
    // steps.
    float nearest = 1e9f;
    for (int v = std::max(0, y - reach); v <= std::min(size - 1, y + reach); ++v)
        for (int u = std::max(0, x - reach); u <= std::min(size - 1, x + reach); ++u)
            if (const float alpha = shape[std::size_t(v * size + u)].a; alpha > 0.02f)
                nearest = std::min(nearest, std::hypot(float(u - x), float(v - y)) + 1 - alpha);
    return nearest;
}

}  // namespace

engine::Pixels InkIcon(const engine::Pixels& large, int size) {
    const std::vector<Tone> shape = Shrink(large, size);
    const float width = lineWidth * float(size) / 256;
    engine::Pixels icon{size, size, std::vector<engine::Pixel>(shape.size())};
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const Tone& tone = shape[std::size_t(y * size + x)];
            // At 256 pixels the width is 6.5: ink is full up to a distance of 6 and gone at 7, so
            // a reach of 6 + 2 misses nothing. The factor 1 - tone.a lets it fill only what the
            // shape leaves free.
            const float line =
                tone.a >= 1 ? 0 : std::clamp(width + 0.5f - DistanceTo(shape, size, x, y, int(width) + 2), 0.f, 1.f) * (1 - tone.a);
            const float alpha = tone.a + line;
            if (alpha <= 0) continue;
            // Divides by alpha because the tones are multiplied by it and the icon isn't. The test
            // above keeps this from dividing by zero.
            const auto mix = [&](float v, float i) { return std::uint8_t(std::min(255.f, (v + i * line) / alpha)); };
            icon.At(x, y) = {mix(tone.r, ink[0]), mix(tone.g, ink[1]), mix(tone.b, ink[2]), std::uint8_t(std::min(255.f, 255 * alpha))};
        }
    return icon;
}

}  // namespace builder
