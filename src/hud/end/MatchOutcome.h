// What the player's record has to know of a match that is over, gathered from the match.
#pragma once
#include "gamedata/reward/MatchResult.h"

class PlayingData;

MatchResult GetMatchOutcome(const PlayingData&);
