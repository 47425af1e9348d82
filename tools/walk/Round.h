// The route through all pages: from the menu into a room, a match, its end, and back to the menu.
#pragma once
#include "walk/Walk.h"

void WalkRound(Walk&);  // for a player who has unlocked everything
