// Days on which the player came. They need not be consecutive, but after two weeks of absence the count starts anew.
#pragma once
#include <cstdint>

#include "foundation/time/DateTime.h"
#include "player/OwnerTools.h"

class UtilsDailyLogin : public OwnerTools::ObjectUtility {
public:
    void NewDayLogin(const Service::DateTime& now);  // the daily reset calls it
    void AddDayLogin(std::int32_t days);
    void RemoveAllDaysLoggedin();
    void ClaimDailyBonus();
    bool DailyLoginFirsttime() const;  // today's bonus is not claimed yet
};
