// The player's experience, and the levels whose rewards were claimed.
#pragma once
#include <cstdint>

#include "foundation/time/DateTime.h"
#include "player/OwnerTools.h"

struct ProgressData;

class UtilsProgression : public OwnerTools::ObjectUtility {
public:
    void AddUserExp(std::int32_t exp);  // up to the highest level
    void SetUserExp(std::int32_t exp);

    bool IsCanClaimLevelReward(std::int32_t lv) const;
    bool IsCanClaimLevelMissionReward(std::int32_t lv) const;
    void ClaimLevelReward(std::int32_t lv);
    void ClaimLevelMissionReward(std::int32_t lv);

    // When a level's bonus for quick players ends. An account without a creation date counts as new.
    Service::DateTime LevelMissionEnd(const ProgressData&) const;
    bool IsLevelMissionOpen(const ProgressData&) const;  // there is one, and it has not ended
};
