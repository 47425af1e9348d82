// His experience, and the levels whose rewards he has taken.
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

    // The bonus of a level for those who are quick: until when it can be had. An account that doesn't say when it was made is new.
    Service::DateTime LevelMissionEnd(const ProgressData&) const;
    bool IsLevelMissionOpen(const ProgressData&) const;  // there is one, and its time runs
};
