// Where a player stands in the season and the battle pass that run now.
#pragma once
#include "player/UserData.h"

struct Standing {
    explicit Standing(const User::UserData&);

    std::int32_t passLevel = 0, rank = 0;
    std::string seasonID;  // none: no season runs
};
