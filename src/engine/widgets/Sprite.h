// A named part of an atlas that the content builder has baked: Load<Sprite>("marks/gear") is in ui/marks.png.
#pragma once
#include "engine/draw/Texture.h"

namespace engine {

struct SpritePlace {
    Rect area;        // in pixels of the texture, from the bottom left
    Vec4 border;      // left, bottom, right, top: what keeps its size when it is sliced, in pixels
    float scale = 1;  // units for each pixel: 0.5 for what is baked at double size
    FIELDS(area, border, scale);
};

class Sprite : public Resource, public SpritePlace {
public:
    Sprite(Texture* t, const SpritePlace& p) : SpritePlace(p), texture(t) {}
    Ref<Texture> texture;
};

}  // namespace engine
