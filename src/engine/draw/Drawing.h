// Draws all cameras in each frame. Window.h starts it; other code only needs Camera and the behaviours that it shows.
#pragma once
#include <memory>

#include "engine/draw/Camera.h"

namespace engine {

namespace gl {
class Painter;
}

// Adds drawing and particles to the frame; further calls do nothing.
void StartDrawing();
// The painter from now on; none: cameras only clear their targets.
void SetPainter(std::unique_ptr<gl::Painter>);
gl::Painter* GetPainter();

// One camera, now. DrawFrame draws all that run.
void DrawCamera(Camera&);
void DrawFrame();

// What the last picture cost.
struct DrawCost {
    double milliseconds = 0, shadows = 0;  // includes the graphics card's work only with WaitForPictures(true)
    int meshes = 0, triangles = 0, calls = 0;
};
DrawCost& GetDrawCost();
void WaitForPictures(bool);  // for measuring

}  // namespace engine
