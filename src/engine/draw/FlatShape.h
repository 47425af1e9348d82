// Helpers for filling flat batches.
#pragma once
#include "engine/draw/Flat.h"

namespace engine {

inline std::uint32_t PackColor(Color c) {
    const auto part = [](float v) { return std::uint32_t(std::lround(Clamp01(v) * 255)); };
    return part(c.r) | part(c.g) << 8 | part(c.b) << 16 | part(c.a) << 24;
}

// A rectangle around a middle; `right` and `up` reach from there to its sides.
inline void AddQuad(FlatBatch& batch, Vec3 middle, Vec3 right, Vec3 up, Rect part, std::uint32_t color) {
    const auto first = std::uint32_t(batch.vertices.size());
    batch.vertices.push_back({middle - right - up, {part.x, part.y}, color});
    batch.vertices.push_back({middle + right - up, {part.x + part.width, part.y}, color});
    batch.vertices.push_back({middle + right + up, {part.x + part.width, part.y + part.height}, color});
    batch.vertices.push_back({middle - right + up, {part.x, part.y + part.height}, color});
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) batch.indices.push_back(first + corner);
}

}  // namespace engine
