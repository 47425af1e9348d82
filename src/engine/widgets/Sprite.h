// A named part of an atlas, as the content builder packs it: Load<Sprite>("shapes/gear").
#pragma once
#include "engine/draw/Texture.h"

namespace engine {

class Sprite : public Resource {
public:
    Ref<Texture> texture;
    Rect area;       // in pixels of the texture, from the bottom left
    Vec4 border;     // left, bottom, right, top: what keeps its size when it is sliced, in pixels
    float scale = 1; // units for each pixel: 0.5 for what is baked at double size
};

}  // namespace engine
