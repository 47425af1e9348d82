// The player's rank in each season: the best one reached, and which rewards were claimed for it.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/Progression.h"

class UtilsSeasonRank : public OwnerTools::ObjectUtility {
public:
    using UserSeasonRank = User::Inspector::UserSeasonRank;
    using RewardList = GameReward::RewardData::List;

    UserSeasonRank FindInspector(std::string_view seasonID) const;  // none: the player did not take part
    bool IsHave(std::string_view seasonID) const { return bool(FindInspector(seasonID)); }
    UserSeasonRank GetAvalibleUserSeasonRank() const;
    UserSeasonRank AddUserRankData(const SeasonRankData&);  // the player takes part from now on

    void UpdateSeasonRank();  // after a match: a better rank than ever in this season is kept
    UserSeasonRank UpdateSeasonRank(const SeasonRankData&, bool isClaim);

    // After a season: the first that is over and has an unclaimed reward, and what that is.
    const SeasonRankData* GetRemainingRewardSeasonRankData() const;
    RewardList CurrentRewards(const SeasonRankData&) const;

    // Rewards for reaching a rank for the first time in a season. They stay earned when the rank falls, and a rank held when the
    // season begins counts as reached: the higher of the best and the present rank decides.
    const RankData& HighestRank(const UserSeasonRank&) const;
    void UpdateCliamRankUp(const UserSeasonRank&, const RankData&);
    bool IsCanCliamRankUp(const UserSeasonRank&, const RankData&) const;
    bool IsFullCliamRankUp(const UserSeasonRank&) const;
    const RankData* GetNextRankNotYetClaim(const UserSeasonRank&) const;
    std::int32_t CountRankRewards(const UserSeasonRank&) const;  // that can be claimed; the first rank's does not count
};
