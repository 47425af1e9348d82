// Starts the module: movers take their place in the frame, and templates and assets know tweens, clips and animators.
#pragma once

namespace engine {

void StartMotion();

}  // namespace engine
