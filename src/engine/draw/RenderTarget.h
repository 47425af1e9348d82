// A picture that cameras draw into. Widgets and materials show it like any other.
//
//     auto* target = new engine::RenderTarget(512, 512);
//     camera->SetTarget(target);
//     ...
//     delete target;   // the camera then draws nothing, and a widget that showed the target shows nothing
#pragma once
#include "engine/draw/Texture.h"

namespace engine {

class RenderTarget : public Texture {
public:
    RenderTarget(int width, int height) : Texture(width, height) {}
    // Another one of the same size and kind.
    // What it holds while nothing draws.
    void SetCleared(Pixel p) { pixels.list.assign(pixels.list.size(), p); }

protected:
    void ReadBack() override;
};

}  // namespace engine
