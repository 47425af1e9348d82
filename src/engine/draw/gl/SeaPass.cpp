/*
 * Draws the sea with a single triangle that has no vertex data. The constructor computes a foam
 * pattern once on the processor and uploads it as a texture. Draw then hands the shader the
 * inverse camera matrix, the colors after the tone curve, the place of the island and the time.
 */
#include "engine/draw/gl/SeaPass.h"

#include <epoxy/gl.h>

#include "engine/Time.h"
#include "engine/draw/gl/ShaderText.h"

namespace engine::gl {
namespace {

constexpr int side = 256;  // pixels of the foam pattern

float Smooth(float from, float to, float v) {
    const float t = Clamp01((v - from) / (to - from));
    return t * t * (3 - 2 * t);
}

// The borders between scattered cells, broken here and there. It repeats without a seam.
std::vector<std::uint8_t> MakeFoam() {
    constexpr int cells = 7;
    std::uint32_t seed = 7;  // the same sea every time
    const auto random = [&] {
        seed = seed * 1664525u + 1013904223u;
        // The upper 24 bits divided by 2^24 give 0 up to just below 1, and a float holds them
        // exactly.
        return float(seed >> 8) / 16777216.f;
    };
    Vec2 middles[cells * cells];
    for (int i = 0; i < cells * cells; ++i) {
        const float x = random(), y = random();
        // Each middle keeps 0.15 of a cell away from its cell's borders, so two of them are never
        // closer than 0.3 cells.
        middles[i] = Vec2{float(i % cells) + 0.15f + 0.7f * x, float(i / cells) + 0.15f + 0.7f * y} * (1.f / cells);
    }

    std::vector<std::uint8_t> pattern(side * side);
    constexpr float turn = 2 * pi;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const Vec2 at{(float(x) + 0.5f) / side, (float(y) + 0.5f) / side};
            // Whole numbers of waves fit into the pattern here and in `broken`, otherwise a seam
            // would show.
            const Vec2 p = at + Vec2{std::sin(at.y * turn * 3), std::cos(at.x * turn * 2)} * 0.012f;
            float nearest = 9, second = 9;
            for (const Vec2 middle : middles) {
                Vec2 d = p - middle;
                // Takes the shorter way around the edge of the pattern: a distance of 0.9 becomes
                // -0.1.
                d = {d.x - std::round(d.x), d.y - std::round(d.y)};
                const float length = d.Length() * cells;
                // A new nearest middle pushes the former one to second place. The difference
                // between the two is 0 on a border and grows towards a middle.
                if (length < nearest) second = std::exchange(nearest, length);
                else second = std::min(second, length);
            }
            const float border = 1 - Smooth(0.02f, 0.10f, second - nearest);
            const float broken =
                0.5f + 0.5f * std::sin(p.x * turn * 3 + 2 * std::sin(p.y * turn * 2)) * std::sin(p.y * turn * 2 + 1 + std::sin(p.x * turn));
            pattern[std::size_t(y * side + x)] = std::uint8_t(255 * border * Smooth(0.52f, 0.85f, broken));
        }
    return pattern;
}

// The same tone curve as in the shaders.
Vec3 Tone(Vec3 c) {
    // The lower limit avoids dividing by zero for black.
    const float m = std::max({c.x, c.y, c.z, 0.001f});
    // The first value scales all channels by one factor and keeps their ratios; the second bends
    // each channel by itself.
    const auto part = [m](float v) { return std::sqrt(Mix(v * (1 - std::exp(-1.35f * m)) / m, 1 - std::exp(-1.35f * v), 0.4f)); };
    return {part(c.x), part(c.y), part(c.z)};
}

}  // namespace

SeaPass::SeaPass(bool isEmbedded) : program(text::seaVertex, text::seaFragment, {}, isEmbedded) {
    // The core profile doesn't draw without a vertex array, so an empty one is bound.
    glGenVertexArrays(1, &nothing);
    glGenTextures(1, &foam);
    glBindTexture(GL_TEXTURE_2D, foam);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, side, side, 0, GL_RED, GL_UNSIGNED_BYTE, MakeFoam().data());
    glGenerateMipmap(GL_TEXTURE_2D);
    // Wrapping stays at OpenGL's default, GL_REPEAT, which is why the pattern has to be seamless.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
}

SeaPass::~SeaPass() {
    glDeleteTextures(1, &foam);
    glDeleteVertexArrays(1, &nothing);
}

void SeaPass::Draw(const Camera& camera) {
    const Surroundings& light = camera.surroundings ? *camera.surroundings : GetSurroundings();
    const Vec3 sun = light.sun.Unit(), eye = camera.GetNode()->GetPosition();
    const float depth = light.island.y - light.seaHeight;
    program.Use();
    program.Set("toWorld", (camera.GetProjection() * camera.GetView()).Inverse());
    program.Set("eye", eye);
    program.Set("seaNear", Tone(light.seaNear));
    program.Set("seaFar", Tone(light.seaFar));
    program.Set("foam", Tone(light.foam));
    program.Set("horizon", Tone(light.haze));
    // Follows the sun's direction from the island down to sea level. With a sun of (0.6, 0.8, 0)
    // and a depth of 4, x moves by 0.6 / 0.8 * 4 = 3. The limit of 0.1 stops a low sun from moving
    // it endlessly far.
    program.Set("island", Vec3{light.island.x - sun.x / std::max(sun.y, 0.1f) * depth,
                               light.island.z - sun.z / std::max(sun.y, 0.1f) * depth, 1 / std::max(light.islandRadius, 0.01f)});
    program.Set("seaHeight", light.seaHeight);
    // A float loses fine steps as it grows, so the time starts again at 0 after 3600.
    program.Set("time", float(std::fmod(GameTime(), 3600.0)));
    glBindTexture(GL_TEXTURE_2D, foam);
    glBindVertexArray(nothing);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace engine::gl
