// Where a bot goes: to the flag, into the grass, away from the edge.
#pragma once
#include "match/event/WalkType.h"

class BlockObj;
class BotData;

namespace BotWalk {

struct Choice {
    BlockObj* block = nullptr;
    WalkType walk = WalkType::normal;
    bool isMade = false;  // the board has moved the bot already: there was no choice
};
Choice OnWalk(BotData&);

}  // namespace BotWalk
