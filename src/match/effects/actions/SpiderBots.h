// Spider bots jump out one after another, each to its own block, and go off there. This only shows what was decided before.
//
//     SpiderBots::Send(row.Model, *e.playing, *e.begin, blocks, isEvolved);
#pragma once
#include <string>

#include "match/board/BlockObj.h"

namespace SpiderBots {

// isEvolved: they visibly strike the players there.
void Send(const std::string& model, PlayingData& maker, BlockObj& from, const Blocks& to, bool isEvolved);

}  // namespace SpiderBots
