// Which clock a clip, an animator or a tween uses: real time below a panel and game time elsewhere, unless one is set.
#pragma once
#include "core/Fields.h"

namespace engine {

class Node;

ENUM(MotionClock, byPlace, game, real)

// What this frame adds to the time of something on the node.
float MotionStep(MotionClock, const Node&);

}  // namespace engine
