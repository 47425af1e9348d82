/*
 * Chooses this frame's real or game step; only byPlace looks at where the node is.
 */
#include "engine/motion/MotionClock.h"

#include "engine/Time.h"
#include "engine/motion/Look.h"

namespace engine {

float MotionStep(MotionClock clock, const Node& node) {
    const bool isReal = clock == MotionClock::real || (clock == MotionClock::byPlace && IsOnScreen(node));
    return isReal ? RealStep() : GameStep();
}

}  // namespace engine
