// The picture that a closed page leaves for a moment while it fades. Nothing of it works any more: it takes no taps and
// calls nobody.
#pragma once
#include "engine/Node.h"

void FadeAway(engine::Node& page, float seconds);
