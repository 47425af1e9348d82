/*
 * Keeps what the record holds for a season: the points of the best rank, whether the season's
 * reward was claimed, and the ranks whose first-time reward was claimed. Lookups go through the
 * views in Progression; copies of a view share one entry, so writing to Raw() of a returned view
 * changes the record. UpdateSeasonRank() without arguments compares the present rank with the
 * stored one and lets its overload write. When a season is no longer running,
 * GetRemainingRewardSeasonRankData() finds it and CurrentRewards() looks up what it pays.
 */
#include "player/tools/UtilsSeasonRank.h"

#include <algorithm>

#include "foundation/time/Time.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "player/record/UserProperty.h"
#include "player/views/Stat.h"

UtilsSeasonRank::UserSeasonRank UtilsSeasonRank::FindInspector(std::string_view seasonID) const {
    for (const UserSeasonRank& season : m_userData->Progression->SeasonRank)
        if (season.SeasonRankID() == seasonID) return season;
    return {};
}
UtilsSeasonRank::UserSeasonRank UtilsSeasonRank::GetAvalibleUserSeasonRank() const {
    const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData();
    return season ? FindInspector(season->ID) : UserSeasonRank();
}
// Joining again returns the entry that exists. A new one goes into the record and, as a view, into
// Progression, because FindInspector() searches only the views.
UtilsSeasonRank::UserSeasonRank UtilsSeasonRank::AddUserRankData(const SeasonRankData& season) {
    if (const UserSeasonRank joined = FindInspector(season.ID)) return joined;
    modify();
    return m_userData->Progression->SeasonRank.emplace_back(
        m_userProperty().GameData.Progression.SeasonRank.Add({.SeasonRankID = season.ID}), *m_userData);
}

void UtilsSeasonRank::UpdateSeasonRank() {
    modify();
    const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData();
    const RankData* rank = RankData::GetRank(std::int32_t(m_userData->Stat->RankExp()));
    // A player without rank points is not entered into the season.
    if (!season || !rank || m_userData->Stat->RankExp() == 0) return;
    const UserSeasonRank joined = FindInspector(season->ID);
    const RankData* best = joined ? joined.BestRank() : nullptr;
    // Ranks are compared, not points, so more points within the same rank leave the entry alone. A
    // stored rank of 3 is overwritten by a present 4, but not by a 3 or a 2.
    if (!joined || !best || best->Rank < rank->Rank) UpdateSeasonRank(*season, false);
}
UtilsSeasonRank::UserSeasonRank UtilsSeasonRank::UpdateSeasonRank(const SeasonRankData& season, bool isClaim) {
    modify();
    const UserSeasonRank joined = AddUserRankData(season);
    // A claim leaves the points as they are, so CurrentRewards() still finds the same reward
    // afterwards. Otherwise the present points are written without a comparison, which the
    // overload above makes beforehand.
    if (isClaim) joined.Raw().IsCliam = true;
    else joined.Raw().Rank = std::int32_t(m_userData->Stat->RankExp());
    joined.Raw().LastUpdate = Service::Time::TimeServer::master.UnixTime();
    return joined;
}

const SeasonRankData* UtilsSeasonRank::GetRemainingRewardSeasonRankData() const {
    if (!FeatureUnlocking::isUnlockedFeature(FeatureDefine::rank)) return nullptr;
    for (const SeasonRankData* season : SeasonRankData::SeasonRankDatas.All())
        if (const UserSeasonRank joined = FindInspector(season->ID); joined && !joined.IsCliam() && !season->isInEventTime()) return season;
    return nullptr;
}
UtilsSeasonRank::RewardList UtilsSeasonRank::CurrentRewards(const SeasonRankData& season) const {
    const UserSeasonRank joined = FindInspector(season.ID);
    const RankData* best = joined ? joined.BestRank() : nullptr;
    const RewardList* rewards = best ? season.Rewards.Get(best->Rank) : nullptr;
    return rewards ? *rewards : RewardList();
}

void UtilsSeasonRank::UpdateCliamRankUp(const UserSeasonRank& season, const RankData& rank) {
    modify();
    // The check keeps a rank from being listed twice and skips an empty view, which has no entry
    // to write to.
    if (IsCanCliamRankUp(season, rank)) season.Raw().CliamsRankUp.push_back(std::int32_t(rank.Rank));
}
// Tells that the rank is unclaimed, not that it was reached; CountRankRewards() compares with
// HighestRank() for that.
bool UtilsSeasonRank::IsCanCliamRankUp(const UserSeasonRank& season, const RankData& rank) const {
    return season && !std::ranges::count(season.Raw().CliamsRankUp, std::int32_t(rank.Rank));
}
bool UtilsSeasonRank::IsFullCliamRankUp(const UserSeasonRank& season) const {
    return std::ranges::none_of(RankData::GetRanks(), [&](const RankData& rank) { return IsCanCliamRankUp(season, rank); });
}
const RankData* UtilsSeasonRank::GetNextRankNotYetClaim(const UserSeasonRank& season) const {
    for (const RankData& rank : RankData::GetRanks())
        if (IsCanCliamRankUp(season, rank) && !SeasonRankData::GetRewardFirsttimeRankUp(&rank, season.SeasonRankData()).empty())
            return &rank;
    return nullptr;
}

const RankData& UtilsSeasonRank::HighestRank(const UserSeasonRank& season) const {
    const RankData *best = season ? season.BestRank() : nullptr, *present = RankData::GetRank(std::int32_t(m_userData->Stat->RankExp()));
    const bool isRunning = season && season.SeasonRankData() && season.SeasonRankData()->isInEventTime();
    // The present rank counts only while the season runs. With a best rank of 2 and a present one
    // of 4 the result is 4 during the season and 2 after it. With neither, the first rank of the
    // table stands in.
    if (present && isRunning && (!best || best->Rank < present->Rank)) best = present;
    return best ? *best : RankData::GetRanks().front();
}
std::int32_t UtilsSeasonRank::CountRankRewards(const UserSeasonRank& season) const {
    if (!season) return 0;
    const RankData& highest = HighestRank(season);
    return std::int32_t(std::ranges::count_if(RankData::GetRanks(), [&](const RankData& rank) {
        return rank.Rank != RankData::Ranks::BRONZE && rank.Rank <= highest.Rank && IsCanCliamRankUp(season, rank) &&
               !SeasonRankData::GetRewardFirsttimeRankUp(&rank, season.SeasonRankData()).empty();
    }));
}
