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
    RenderTarget(int width, int height);
    // What it holds while nothing draws.
    void SetCleared(Pixel p) { cleared = p; }

protected:
    void ReadBack() override;

private:
    Pixel cleared;
};

}  // namespace engine
