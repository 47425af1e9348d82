// Four players at the table, so that the screens of a match can be looked at without one.
#pragma once
#include "match/player/PlayingData.h"

void SeatSamplePlayers();
void NameAtLength();  // as long, and in as many languages, as players may call themselves
