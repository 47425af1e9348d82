// The outcome of the match for the local player: what rewards, statistics and missions ask about it.
//
//     const auto endgame = MatchOutcome::Book();        // into the player's record, once for each match; the last pages show it
#pragma once
#include "gamedata/reward/EndgameRewardData.h"

namespace MatchOutcome {

// Called when feats and title are settled, and again by the pages that show the result. Without a sign-in it is only calculated;
// without a player's record there is none.
std::optional<GameReward::Endgame::EndgameRewardData> Book();

void AddSpecialResources(const GameReward::RewardData&);  // earned on the way, paid out at the end

}  // namespace MatchOutcome
