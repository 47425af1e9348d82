// The picture of a closed page while it fades out. Nothing on it works any more: it takes no taps and runs no
// callbacks.
#pragma once
#include "engine/Node.h"

void FadeAway(engine::Node& page, float seconds);
