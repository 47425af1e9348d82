// Which clock a clip, an animator or a tween goes by: real time below a panel and game time elsewhere, unless it says so.
#pragma once
#include "core/Fields.h"

namespace engine {

class Node;

ENUM(MotionClock, byPlace, game, real)

// What this frame adds to the time of something on the node.
float MotionStep(MotionClock, const Node&);

}  // namespace engine
