// Rewards for what the player has reached. Each is given once, and only when it is earned. What he really got is answered; none
// means that there was nothing to claim. Pages go on from there with Claims (screens/shared/Claims.h).
#pragma once
#include "gamedata/progress/ProgressData.h"
#include "player/api/Claim.h"
#include "player/views/Progression.h"

namespace Bucket {

struct UserProgression {
    static Given ClaimFirstTimeReward();  // what a new player begins with
    static void DailyReset();             // when a new day has begun for him: it counts, and so much begins anew with it

    static Given CliamLevelUpReward(const ProgressData*);
    static Given CliamLevelUpMissionReward(const ProgressData*);  // for those who were quick
    static Given ClaimDailyBonus(const GameReward::RewardData&);
    static Given CliamSeasonRankReward(const SeasonRankData&);  // when it is over
    static Given CliamRankUpReward(const User::Inspector::UserSeasonRank&, const RankData&);
    static Given CliamMission(const User::Inspector::UserMissionData&, bool isForce = false);  // forced, done or not
    static Given ClaimBonusMission();                                                          // for a full bar
    static Given CliamAchievement(const User::Inspector::UserAchievementData&);
    static Given ClaimBattlePass(const BattlePassSeasonInfo&, const BattlePassData& level);
};

}  // namespace Bucket
