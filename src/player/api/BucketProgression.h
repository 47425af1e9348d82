// Rewards for the player's progress. Each is given once, and only when it is earned. The calls return what was really given; none
// means that there was nothing to claim. Pages go on from there with Claims (screens/shared/Claims.h).
#pragma once
#include "gamedata/progress/ProgressData.h"
#include "player/api/Claim.h"
#include "player/views/Progression.h"

namespace Bucket {

struct UserProgression {
    static Given ClaimFirstTimeReward();  // what a new player begins with
    static void DailyReset();             // on a new day: counts the login and resets all daily counts

    static Given CliamLevelUpReward(const ProgressData*);
    static Given CliamLevelUpMissionReward(const ProgressData*);  // for reaching the level in time
    static Given ClaimDailyBonus(const GameReward::RewardData&);
    static Given CliamSeasonRankReward(const SeasonRankData&);  // after its end
    static Given CliamRankUpReward(const User::Inspector::UserSeasonRank&, const RankData&);
    static Given CliamMission(const User::Inspector::UserMissionData&, bool isForce = false);  // forced: even if unfinished
    static Given ClaimBonusMission();                                                          // for a full bar
    static Given CliamAchievement(const User::Inspector::UserAchievementData&);
    static Given ClaimBattlePass(const BattlePassSeasonInfo&, const BattlePassData& level);
};

}  // namespace Bucket
