// The base of what is offered for some time: from one moment to another, in seconds since 1970. 0 is no limit.
#pragma once
#include "gamedata/GameDataTools.h"

struct BaseData : GameDataTools {
    bool IsEnabled = false;
    std::string Id;
    std::int64_t DatetimeStart = 0, DatetimeEnd = 0;
};
