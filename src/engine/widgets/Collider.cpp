/*
 * Keeps each collider in a shared list while it is enabled.
 */
#include "engine/widgets/Collider.h"

#include "engine/draw/RunningList.h"

namespace engine {

void Collider::Enabled() { RunningList<Collider>::Add(this); }
void Collider::Disabled() { RunningList<Collider>::Remove(this); }

}  // namespace engine
