// Spider bots jump out one after another, each to its own block, and go off there. They only show what is settled.
//
//     SpiderBots::Send(row.Model, *e.playing, *e.begin, blocks, isEvolved);
#pragma once
#include <string>

#include "match/board/BlockObj.h"

namespace SpiderBots {

// isEvolved: they strike whoever stands there, for all to see.
void Send(const std::string& model, PlayingData& maker, BlockObj& from, const Blocks& to, bool isEvolved);

}  // namespace SpiderBots
