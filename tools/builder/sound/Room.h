// The echo of a room: many short delays that feed themselves, each side a little different.
#pragma once
#include "builder/sound/Wave.h"

namespace builder {

struct Room {
    float share = 0;  // of the echo in the sound; 0 is the open air
    float size = 0.5f;

    void Apply(Wave&) const;  // the wave grows until the echo has died
};

}  // namespace builder
