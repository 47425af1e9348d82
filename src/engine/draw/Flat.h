// Flat triangles under a camera: widgets, sprites, lines and particles all end up here and are sorted together.
// A module that has some adds a source at start-up; the renderer calls it for each camera and draws in order.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "engine/Math.h"
#include "engine/Ref.h"

namespace engine {

class Camera;
class Material;
class Texture;

struct FlatVertex {
    Vec3 position;
    Vec2 uv;
    std::uint32_t color = 0xffffffff;  // r in the lowest byte
};

// Lets triangles fade out towards the edges of a rectangle, or where a picture over it is clear.
struct FlatMask {
    Rect area;             // in the space of the vertices
    Vec2 softness;         // how far the fading reaches in from the edges
    Ref<Texture> picture;  // none: the edges alone
};

struct FlatBatch {
    Ref<Texture> texture;    // none: plain white, so omit the batch when its picture was destroyed
    Ref<Material> material;  // none: picture times colour, blended
    std::vector<FlatVertex> vertices;
    std::vector<std::uint32_t> indices;
    Mat4 matrix;               // from the vertices to the world
    std::optional<Rect> clip;  // in the space of the vertices, before the matrix
    std::optional<FlatMask> mask;
};

struct FlatItem {
    const FlatBatch* batch;
    std::int32_t sortingLayer = 0;  // index in the list of sorting layers
    std::int32_t order = 0;         // then by this, then as added
};

using FlatSource = std::function<void(const Camera&, std::vector<FlatItem>&)>;
void AddFlatSource(FlatSource);
const std::vector<FlatSource>& GetFlatSources();

}  // namespace engine
