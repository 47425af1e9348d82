// What festivals change while they last: what lies about on an island, what its blocks hold, on which one a match is played; a
// chest beside the missions. (A gift of the daily ones: DailyLoginData.) Without one, all is as ever. The first lesson knows none.
#pragma once
#include "screens/boxes/ChestObj.h"

class FestivalManager {
public:
    static void Start();  // matches ask from now on

    static void OnChestList(const std::vector<engine::Ref<ChestObj>>&);  // the last one is the festival's
};
