// Every claim changes the record in this order: the reward, the mark that it was taken, the save. The caller has checked that it is due.
//
//     return Claim(mission.Rewards(), GetMethod::Mission_Reward, [&] { tools.Mission->ClaimMission(mine); });
#pragma once
#include "gamedata/reward/GameReward.h"
#include "player/api/BucketUserData.h"

namespace Bucket {

// What a claim has brought. None: there was nothing to claim. An empty list: the claim brought nothing.
using Given = GameReward::RewardData::Given;

template <class Mark> Given Claim(const GameReward::RewardData::List& rewards, GameReward::GetMethod why, Mark&& mark) {
    const Given given = GameReward::RewardData::AddRewardsToLocal(rewards, why);
    if (!given) return {};
    mark();
    UserData::PrivateSave();
    return given;
}

}  // namespace Bucket
