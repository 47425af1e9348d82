// His rank in each season: the best that he reached, and the rewards that he has taken for it.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/Progression.h"

class UtilsSeasonRank : public OwnerTools::ObjectUtility {
public:
    using UserSeasonRank = User::Inspector::UserSeasonRank;
    using RewardList = GameReward::RewardData::List;

    UserSeasonRank FindInspector(std::string_view seasonID) const;  // none: he did not take part
    bool IsHave(std::string_view seasonID) const { return bool(FindInspector(seasonID)); }
    UserSeasonRank GetAvalibleUserSeasonRank() const;
    UserSeasonRank AddUserRankData(const SeasonRankData&);  // he takes part from now on

    void UpdateSeasonRank();  // after a match: a better rank than ever in this season is kept
    UserSeasonRank UpdateSeasonRank(const SeasonRankData&, bool isClaim);

    // At the end of a season: the first that is over and still owes him something, and what that is.
    const SeasonRankData* GetRemainingRewardSeasonRankData() const;
    RewardList CurrentRewards(const SeasonRankData&) const;

    // For reaching a rank for the first time in a season. What he has earned stays earned when he falls, and whoever begins a
    // season with a rank has reached it: the higher one of his best and his present rank counts.
    const RankData& HighestRank(const UserSeasonRank&) const;
    void UpdateCliamRankUp(const UserSeasonRank&, const RankData&);
    bool IsCanCliamRankUp(const UserSeasonRank&, const RankData&) const;
    bool IsFullCliamRankUp(const UserSeasonRank&) const;
    const RankData* GetNextRankNotYetClaim(const UserSeasonRank&) const;
    std::int32_t CountRankRewards(const UserSeasonRank&) const;  // that he can take; the first rank's does not count
};
