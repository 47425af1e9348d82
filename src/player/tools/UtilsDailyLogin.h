// The days on which he came. They need not follow one another, but after two weeks without him they count from the start.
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
    bool DailyLoginFirsttime() const;  // today's bonus waits
};
