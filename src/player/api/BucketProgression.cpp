/*
 * Checks whether a reward has been earned and hands it to Claim. Nearly every call has the same
 * shape: return an empty Given if the record is missing, the condition isn't met or the reward was
 * already taken; otherwise pass Claim the rewards, the method they came by, and a function that
 * marks them as claimed. That mark is what the checks look at next time, so a new kind of reward
 * needs both halves. The daily reset stands apart: it gives nothing, but renews the daily counts.
 */
#include "player/api/BucketProgression.h"

#include "gamedata/GameConfigData.h"
#include "gamedata/SignedInPlayer.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/tools/UtilMission.h"
#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsBattlePass.h"
#include "player/tools/UtilsDailyLogin.h"
#include "player/tools/UtilsProgression.h"
#include "player/tools/UtilsSeasonRank.h"
#include "player/tools/UtilsStamina.h"
#include "player/tools/UtilsUserPurchase.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Record.h"
#include "player/views/Stat.h"

namespace Bucket {

namespace {

using GameReward::GetMethod, GameReward::RewardData;
using List = RewardData::List;

// Accepts a null level, so callers needn't test for it. Reaching the level exactly is enough: at
// level 5 a reward for Lv 5 passes and one for Lv 6 doesn't.
bool HasReached(const ProgressData* level) { return level && Owner::User && SignedInPlayer::Get().Level() >= level->Lv; }
// Turns a missing reward into an empty list, so that no null pointer is followed.
List OnlyIf(const RewardData* reward) { return reward ? List{*reward} : List(); }

}  // namespace

Given UserProgression::ClaimFirstTimeReward() {
    if (!Owner::User || !Owner::User->Account->IsFirstTime()) return {};
    return Claim(RewardData::JsonToRewards(GameConfigData::firstTime.rewards), GetMethod::FirstLogin_Reward, [] {
        // The first hero in the inventory becomes the default; with no heroes there, nothing is
        // chosen.
        if (const auto& heroes = Owner::User->Inventory->Characters; !heroes.empty()) heroes.front().SetDefaultCharacter();
    });
}

void UserProgression::DailyReset() {
    // The server's clock decides when a day is over, so changing the device's clock brings no new
    // day. It is read once, so the check and the new login use the same moment.
    const Service::DateTime now = Service::Time::TimeServer::master.Time();
    // Makes it fine to call this often: until the recorded day is over, nothing below runs.
    if (!Owner::User || !Owner::User->Record->DailyLogin().IsOver(now)) return;
    Owner::Tools()->DailyLogin->NewDayLogin(now);
    Owner::Tools()->Stamina->ClearStamina();
    Owner::Tools()->Mission->ResetPerDay();
    Owner::Tools()->UserPurchase->ResetPerDay();
}

Given UserProgression::CliamLevelUpReward(const ProgressData* level) {
    // HasReached has to come first, since it rules out a null level and a missing record for the
    // tests after it.
    if (!HasReached(level) || !level->Reward() || !Owner::Tools()->Progression->IsCanClaimLevelReward(level->Lv)) return {};
    return Claim({*level->Reward()}, GetMethod::Level_Reward, [&] {
        Owner::Tools()->Progression->ClaimLevelReward(level->Lv);
        EngineAnalytics::Mission::OnClaimGrowthMission(level->Lv);
    });
}

Given UserProgression::CliamLevelUpMissionReward(const ProgressData* level) {
    // Kept apart from the ordinary level reward: it has its own claimed mark, so claiming one
    // doesn't use up the other.
    if (!HasReached(level) || !Owner::Tools()->Progression->IsLevelMissionOpen(*level)) return {};
    if (!Owner::Tools()->Progression->IsCanClaimLevelMissionReward(level->Lv)) return {};
    return Claim(RewardData::JsonToRewards(level->MissionReward()->MissionReward), GetMethod::Level_Reward,
                 [&] { Owner::Tools()->Progression->ClaimLevelMissionReward(level->Lv); });
}

Given UserProgression::ClaimDailyBonus(const RewardData& reward) {
    if (!Owner::User) return {};
    const auto& daily = Owner::User->m_userproperty->GameData.Record.DailyLogin;
    // A Timestamp of 0 blocks the bonus just as an earlier claim does.
    if (daily.IsClaim || daily.Timestamp == 0) return {};
    return Claim({reward}, GetMethod::Daily_Reward, [] { Owner::Tools()->DailyLogin->ClaimDailyBonus(); });
}

Given UserProgression::CliamSeasonRankReward(const SeasonRankData& season) {
    // While the season is still running its rank can change, so nothing is paid until then.
    if (!Owner::User || season.isInEventTime()) return {};
    const auto joined = Owner::Tools()->SeasonRank->FindInspector(season.ID);
    // Without an entry for this season the player never joined it, and there is nothing to pay.
    if (!joined || joined.IsCliam()) return {};
    return Claim(Owner::Tools()->SeasonRank->CurrentRewards(season), GetMethod::Season_Rank_Reward,
                 [&] { Owner::Tools()->SeasonRank->UpdateSeasonRank(season, true); });
}

Given UserProgression::CliamRankUpReward(const User::Inspector::UserSeasonRank& season, const RankData& rank) {
    if (!Owner::User || !season || !season.IsCanCliamRankUp(rank)) return {};
    // Measured by the highest rank of the season, not the current one, so a later fall costs
    // nothing. With a highest Rank of 4, ranks 3 and 4 can be claimed and 5 can't.
    if (Owner::Tools()->SeasonRank->HighestRank(season).Rank < rank.Rank) return {};
    const List rewards = SeasonRankData::GetRewardFirsttimeRankUp(&rank, season.SeasonRankData());
    // Returns before Claim, so a rank without rewards isn't marked as claimed.
    if (rewards.empty()) return {};
    return Claim(rewards, GetMethod::Rank_Up_Reward,
                 [&] { season.OnCliamRankUp(rank); });
}

Given UserProgression::CliamMission(const User::Inspector::UserMissionData& mission, bool isForce) {
    if (!Owner::User || !mission || !mission.MissionData() || mission.IsClaimed()) return {};
    // Force skips only this test; a mission that was already claimed is refused above either way.
    if (!isForce && !mission.requestData().isCompleted()) return {};
    return Claim(mission.MissionData()->Rewards(), GetMethod::Mission_Reward, [&] { Owner::Tools()->Mission->ClaimMission(mission); });
}
Given UserProgression::ClaimBonusMission() {
    if (!Owner::User || !Owner::Tools()->Mission->IsBonusFull()) return {};
    // Fetched before ClaimBonusMission runs and copied into the list, so the player gets the
    // reward that belonged to the full bar.
    const auto reward = Owner::User->Progression->Mission.BonusReward();
    if (!reward) return {};
    return Claim({*reward}, GetMethod::Mission_Reward, [] { Owner::Tools()->Mission->ClaimBonusMission(); });
}

Given UserProgression::CliamAchievement(const User::Inspector::UserAchievementData& achievement) {
    // One status covers both cases: an unfinished achievement and a claimed one are each something
    // other than canclaim.
    if (!Owner::User || achievement.GetClaimingStatus() != User::Inspector::UserAchievementData::claimingStatus::canclaim) return {};
    return Claim(OnlyIf(achievement.reward()), GetMethod::Achievement_Reward, [&] { achievement.Claim(); });
}

Given UserProgression::ClaimBattlePass(const BattlePassSeasonInfo& season, const BattlePassData& level) {
    // IsCanClaim judges season and level together, and ClaimReward marks the same pair.
    if (!Owner::User || !Owner::Tools()->BattlePass->IsCanClaim(season, level)) return {};
    return Claim(OnlyIf(level.Reward()), GetMethod::Battlepass_Reward, [&] { Owner::Tools()->BattlePass->ClaimReward(season, level); });
}

}  // namespace Bucket
