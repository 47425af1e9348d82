// What a match brings to a player. It only works that out; Bucket::Game::OnGameOver gives it to him.
#pragma once
#include "gamedata/reward/EndgameRewardData.h"
#include "player/UserData.h"

namespace GameReward::Endgame {

EndgameRewardData OnGameOverReward(const User::UserData&, const MatchResult&);

// A match that was not blessed pays less of some things.
bool isLimitReward(const RewardData&);
std::int32_t GetLimitReward(const RewardData&);

}  // namespace GameReward::Endgame
