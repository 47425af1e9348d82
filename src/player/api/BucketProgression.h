// Rewards for what the player has reached. Each is given once, and only when it is earned; false means that nothing was given.
#pragma once
#include "gamedata/progress/ProgressData.h"
#include "player/api/Bucket.h"
#include "player/views/Progression.h"

namespace Bucket {

struct UserProgression {
    using RewardList = GameReward::RewardData::List;

    static bool CliamLevelUpReward(const ProgressData*);
    static bool CliamLevelUpMissionReward(const ProgressData*);  // for those who were quick
    static bool ClaimDailyBonus(const GameReward::RewardData&);
    static bool CliamSeasonRankReward(const SeasonRankData&);  // when it is over
    static RewardList CliamRankUpReward(const User::Inspector::UserSeasonRank&, const RankData&);
    static bool CliamMission(const User::Inspector::UserMissionData&, bool isForce = false);  // forced, done or not
    static bool CliamAchievement(const User::Inspector::UserAchievementData&);
};

}  // namespace Bucket
