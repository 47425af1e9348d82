// What festivals change while they last: the things on an island, what its blocks hold, on which island a match is played; a chest
// beside the missions. (Their daily gifts are in DailyLoginData.) They don't affect the first lesson.
#pragma once
#include "screens/boxes/ChestObj.h"

class FestivalManager {
public:
    static void Start();  // matches ask from now on

    static void OnChestList(const std::vector<engine::Ref<ChestObj>>&);  // the last one is the festival's
};
