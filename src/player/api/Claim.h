// The way of every claim through the record: what it brings, then the mark that it was taken, then the save. Whoever asks has
// looked whether it is due.
//
//     return Claim(mission.Rewards(), GetMethod::Mission_Reward, [&] { tools.Mission->ClaimMission(mine); });
#pragma once
#include "gamedata/reward/GameReward.h"
#include "player/api/BucketUserData.h"

namespace Bucket {

// What a claim has brought: none when there was nothing to claim. A list without anything is a claim that brought nothing.
using Given = GameReward::RewardData::Given;

template <class Mark> Given Claim(const GameReward::RewardData::List& rewards, GameReward::GetMethod why, Mark&& mark) {
    const Given given = GameReward::RewardData::AddRewardsToLocal(rewards, why);
    if (!given) return {};
    mark();
    UserData::PrivateSave();
    return given;
}

}  // namespace Bucket
