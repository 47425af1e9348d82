#include "player/api/BucketProgression.h"

#include "gamedata/SignedInPlayer.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketUserData.h"
#include "player/tools/UtilMission.h"
#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsDailyLogin.h"
#include "player/tools/UtilsProgression.h"
#include "player/tools/UtilsSeasonRank.h"
#include "player/views/Profile.h"
#include "player/views/Stat.h"

namespace Bucket {

namespace {

using GameReward::GetMethod, GameReward::RewardData;

bool HasReached(const ProgressData* level) { return level && Owner::User && SignedInPlayer::Get().Level() >= level->Lv; }
bool Saved() {
    UserData::PrivateSave();
    return true;
}

}  // namespace

bool UserProgression::CliamLevelUpReward(const ProgressData* level) {
    if (!HasReached(level) || !Owner::Tools()->Progression->IsCanClaimLevelReward(level->Lv)) return false;
    if (level->Reward()) RewardData::AddRewardsToLocal(*level->Reward(), GetMethod::Level_Reward);
    Owner::Tools()->Progression->ClaimLevelReward(level->Lv);
    EngineAnalytics::Mission::OnClaimGrowthMission(level->Lv);
    return Saved();
}

bool UserProgression::CliamLevelUpMissionReward(const ProgressData* level) {
    const auto mission = level ? level->MissionReward() : std::nullopt;
    if (!mission || !HasReached(level) || !Owner::Tools()->Progression->IsCanClaimLevelMissionReward(level->Lv)) return false;
    const Service::DateTime since = Owner::User->Profile->CreateAt();
    if (since.UnixTime() && Service::Time::TimeServer::master.isTimeOut(since.AddDays(mission->MissionDurationDay))) return false;
    RewardData::AddRewardsToLocal(RewardData::JsonToRewards(mission->MissionReward), GetMethod::Level_Reward);
    Owner::Tools()->Progression->ClaimLevelMissionReward(level->Lv);
    return Saved();
}

bool UserProgression::ClaimDailyBonus(const RewardData& reward) {
    if (!Owner::User) return false;
    const auto& daily = Owner::User->m_userproperty->GameData.Record.DailyLogin;
    if (daily.IsClaim || daily.Timestamp == 0) return false;
    RewardData::AddRewardsToLocal(reward, GetMethod::Daily_Reward);
    Owner::Tools()->DailyLogin->ClaimDailyBonus();
    return Saved();
}

bool UserProgression::CliamSeasonRankReward(const SeasonRankData& season) {
    if (!Owner::User || season.isInEventTime()) return false;
    const auto joined = Owner::Tools()->SeasonRank->FindInspector(season.ID);
    if (!joined || joined.IsCliam()) return false;
    RewardData::AddRewardsToLocal(Owner::Tools()->SeasonRank->CurrentRewards(season), GetMethod::Season_Rank_Reward);
    Owner::Tools()->SeasonRank->UpdateSeasonRank(season, true);
    return Saved();
}

UserProgression::RewardList UserProgression::CliamRankUpReward(const User::Inspector::UserSeasonRank& season, const RankData& rank) {
    if (!Owner::User || !season || !season.IsCanCliamRankUp(rank)) return {};
    const RankData* best = season.BestRank();
    if (!best || best->Rank < rank.Rank) return {};
    const RewardList rewards = SeasonRankData::GetRewardFirsttimeRankUp(&rank, season.SeasonRankData());
    RewardData::AddRewardsToLocal(rewards, GetMethod::Rank_Up_Reward);
    season.OnCliamRankUp(rank);
    Saved();
    return rewards;
}

bool UserProgression::CliamMission(const User::Inspector::UserMissionData& mission, bool isForce) {
    if (!Owner::User || !mission || !mission.MissionData() || mission.IsClaimed() || !(isForce || mission.requestData().isCompleted()))
        return false;
    RewardData::AddRewardsToLocal(mission.MissionData()->Rewards(), GetMethod::Mission_Reward);
    Owner::Tools()->Mission->ClaimMission(mission);
    return Saved();
}

bool UserProgression::CliamAchievement(const User::Inspector::UserAchievementData& achievement) {
    if (!Owner::User || achievement.GetClaimingStatus() != User::Inspector::UserAchievementData::claimingStatus::canclaim) return false;
    Owner::Tools()->Achievement->CollectRewards({achievement});
    achievement.Claim();
    return Saved();
}

}  // namespace Bucket
