// Draws all cameras in each frame. Window.h starts it; nobody else needs more than Camera and the behaviours it shows.
#pragma once
#include <memory>

#include "engine/draw/Camera.h"

namespace engine {

namespace gl {
class Painter;
}

// Hangs the picture and the particles into the frame; the first call does it.
void StartDrawing();
// Who draws from now on; none: cameras only clear their targets.
void SetPainter(std::unique_ptr<gl::Painter>);
gl::Painter* GetPainter();

// One camera, now. DrawFrame draws all that run.
void DrawCamera(Camera&);
void DrawFrame();

// What the last picture cost.
struct DrawCost {
    double milliseconds = 0, shadows = 0;  // the graphics card's work counts only while it is waited for
    int meshes = 0, triangles = 0, calls = 0;
};
DrawCost& GetDrawCost();
void WaitForPictures(bool);  // for measuring

}  // namespace engine
