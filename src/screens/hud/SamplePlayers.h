// Players at the table, so that the screens of a match can be looked at without one.
#pragma once
#include "match/player/PlayingData.h"

void SeatSamplePlayers(std::int32_t count = 4);
void NameAtLength();  // the longest names that are allowed, in several languages
