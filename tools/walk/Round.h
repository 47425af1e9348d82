// The round that every page is seen on: from the menu into a room, a match, its end, and back to the menu.
#pragma once
#include "walk/Walk.h"

void WalkRound(Walk&);  // of a player for whom everything is open
