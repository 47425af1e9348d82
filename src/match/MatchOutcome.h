// The match as it was for the player who sits here: what rewards, statistics and missions ask about it.
//
//     const auto endgame = MatchOutcome::Book();        // into his record, once for each match; the last pages show it
#pragma once
#include "gamedata/reward/EndgameRewardData.h"

namespace MatchOutcome {

// Called when feats and title are settled, and again by whoever shows the result. Without a sign-in it is only worked out, and
// there is none while nobody's record is there.
std::optional<GameReward::Endgame::EndgameRewardData> Book();

// Given on the way, paid out at the end: gems for hits, things that lay on the board.
void AddSpecialResources(const GameReward::RewardData&);
void AddSpecialItem(const GameReward::RewardData&);

}  // namespace MatchOutcome
