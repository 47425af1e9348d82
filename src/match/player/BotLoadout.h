// What a bot brings into a match: a hero by chance, about as strong as the player who hosts, in something to wear.
#pragma once
#include "match/player/PlayingInfo.h"

Playing::RawData MakeBotLoadout(const std::string& name);
