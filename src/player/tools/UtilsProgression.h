// His experience, and the levels whose rewards he has taken.
#pragma once
#include <cstdint>

#include "player/OwnerTools.h"

class UtilsProgression : public OwnerTools::ObjectUtility {
public:
    void AddUserExp(std::int32_t exp);  // up to the highest level
    void SetUserExp(std::int32_t exp);

    bool IsCanClaimLevelReward(std::int32_t lv) const;
    bool IsCanClaimLevelMissionReward(std::int32_t lv) const;
    void ClaimLevelReward(std::int32_t lv);
    void ClaimLevelMissionReward(std::int32_t lv);
};
