// Sprites, lines and particles of the scene, handed to the renderer for each camera.
#pragma once
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/Flat.h"

namespace engine {

class FlatScene {
public:
    static void Advance();  // the particles, by one frame
    static void Collect(const Camera&, std::vector<FlatItem>&);
};

}  // namespace engine
