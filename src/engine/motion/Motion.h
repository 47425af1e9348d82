// Starts the module: adds movers to the frame, and makes tweens, clips and animators available to templates and assets.
#pragma once

namespace engine {

void StartMotion();

}  // namespace engine
