// A model as the content builder writes it and the renderer loads it: coloured triangles, skeleton, attachment points,
// and a coarse copy that casts the shadow. Lengths are the model's own; the figure looks along +z.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

struct MeshVertex {
    Vec3 position;
    std::array<std::int8_t, 3> normal;    // times 127
    std::int8_t secondShare = 0;          // how much the second bone moves it: 0 to 127 = none to all
    std::uint8_t color = 0;               // in the palette
    std::uint8_t open = 255;              // light that reaches it from around: 0 = none, 255 = all. Light walls: its alpha
    std::array<std::uint8_t, 2> bones{};  // 0, 0 in models without a skeleton
    bool operator==(const MeshVertex&) const = default;
};
static_assert(sizeof(MeshVertex) == 20);

struct MeshColor {
    std::string name;  // "top", "rim": recoloured by name
    Color color;       // as people write it (not linear)
    float gloss = 0, glow = 0;
    bool isSeat = false;  // takes the colour of the seat
    bool operator==(const MeshColor&) const = default;
};

struct MeshBone {
    std::string name;
    std::int32_t parent = -1;  // always an earlier bone
    Vec3 pivot;                // in the model's space, at rest
    bool operator==(const MeshBone&) const = default;
};

struct MeshPoint {
    std::string name;  // "f_tophead"
    std::int32_t bone = 0;
    Vec3 position;  // in the model's space, at rest
    float size = 1;  // of objects attached there
    bool operator==(const MeshPoint&) const = default;
};

// Triangles that are drawn or left out together. `hidden` has the bit of each piece type that something covers.
struct MeshRange {
    std::uint32_t first = 0, count = 0;  // indices
    std::uint32_t pieces = 0;            // bit of the piece type the triangles belong to; none for the bare body
    std::uint32_t under = 0;             // bits of the piece types that bury them: drawn once all of those are hidden
    bool IsDrawn(std::uint32_t hidden) const { return !(pieces & hidden) && !(under & ~hidden); }
    bool operator==(const MeshRange&) const = default;
};

// Triangles are counter-clockwise on the screen when seen from outside.
struct MeshData {
    std::vector<MeshVertex> vertices;
    std::vector<std::uint16_t> indices;
    std::vector<MeshRange> ranges;        // cover all indices
    std::vector<std::string> pieceTypes;  // "Hat", "Scarf": the bits used in the ranges, at most 32
    std::vector<MeshColor> palette;       // at most 256
    std::vector<MeshBone> bones;          // at most 255
    std::vector<MeshPoint> points;
    std::vector<MeshVertex> shadowVertices;  // colours not set
    std::vector<std::uint16_t> shadowIndices;

    std::uint32_t PieceBit(std::string_view type) const;  // 0 when the model has no such piece
    const MeshPoint* FindPoint(std::string_view name) const;
    std::int32_t FindBone(std::string_view name) const;  // -1 when missing

    std::string Write() const;
    static MeshData Read(std::string_view bytes);  // throws BadBytes; every index in the result is valid
    bool operator==(const MeshData&) const = default;
};

}  // namespace engine
