// The player's battle passes: points, premium track, and which levels were claimed.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/Progression.h"

class UtilsBattlePass : public OwnerTools::ObjectUtility {
public:
    using UserBattlePass = User::Inspector::UserBattlePass;
    using Season = BattlePassSeasonInfo;

    UserBattlePass FindUserBattlePass(std::string_view id) const;  // none before the first point or purchase
    UserBattlePass CreatedBook(const Season&);

    // The free track determines the level.
    const BattlePassData* GetCurrentBPData(const Season&) const;  // the first level even before it is reached
    const BattlePassData* GetNextBPData(const Season&) const;     // the last one again at the end
    std::int32_t MaxBPLevel(const Season&) const;
    bool IsMaxBPLevel(const Season&) const;
    float GetPercentBPLevelUp(const Season&, std::int32_t points) const;

    void AddBattlePassPoint(const Season&, std::int32_t points);
    void SetBattlePassPoint(const Season&, std::int32_t points);

    bool IsClaimed(const Season&, const BattlePassData&) const;
    bool IsCanClaim(const Season&, const BattlePassData&) const;
    void ClaimReward(const Season&, const BattlePassData&);  // marks it as taken
    std::int32_t GetNotifCountCanClaim(const Season&) const;

    bool ActivePremium(const Season&);  // after payment; false: it was active already
    bool IsPremium(const Season&) const;
};
