// Works out what a match brings to a player; Bucket::Game::OnGameOver gives it.
#pragma once
#include "gamedata/reward/EndgameRewardData.h"
#include "player/UserData.h"

namespace GameReward::Endgame {

EndgameRewardData OnGameOverReward(const User::UserData&, const MatchResult&);

// A match that was not blessed pays less of some rewards.
bool isLimitReward(const RewardData&);
std::int32_t GetLimitReward(const RewardData&);

}  // namespace GameReward::Endgame
