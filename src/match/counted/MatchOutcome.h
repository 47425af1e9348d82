// The match as it was for the player who sits here: what rewards, statistics and missions ask about it.
//
//     const auto endgame = MatchOutcome::Book();        // into his record, once for each match; the last pages show it
#pragma once
#include "gamedata/reward/EndgameRewardData.h"

namespace MatchOutcome {

// Called when feats and title are settled, and again by whoever shows the result. Without a sign-in it is only worked out, and
// there is none while nobody's record is there.
std::optional<GameReward::Endgame::EndgameRewardData> Book();

void AddSpecialResources(const GameReward::RewardData&);  // earned on the way, paid out at the end

}  // namespace MatchOutcome
