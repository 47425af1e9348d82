// What a bot brings into a match: a level near the host's, and a random hero with something to wear.
#pragma once
#include "match/player/PlayingInfo.h"

Playing::RawData MakeBotLoadout(const std::string& name);
