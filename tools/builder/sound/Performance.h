// Plays what a sound book tells: effects and the parts of songs, at the loudness that all of them share.
#pragma once
#include "builder/sound/SoundBook.h"

namespace builder {

Wave Perform(const Effect&, int take = 0);
Wave Perform(const Song&, const SongPart&);

}  // namespace builder
