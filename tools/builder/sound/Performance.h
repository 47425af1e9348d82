// Renders the effects and the parts of songs in a sound book, at a common loudness.
#pragma once
#include "builder/sound/SoundBook.h"

namespace builder {

Wave Perform(const Effect&, int take = 0);
Wave Perform(const Song&, const SongPart&);

}  // namespace builder
