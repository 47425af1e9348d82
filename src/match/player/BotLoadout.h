// What a bot brings into a match: a random hero, about as strong as the host's, in something to wear.
#pragma once
#include "match/player/PlayingInfo.h"

Playing::RawData MakeBotLoadout(const std::string& name);
