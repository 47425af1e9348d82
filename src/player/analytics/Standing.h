// A player's standing in the current season and battle pass.
#pragma once
#include "player/UserData.h"

struct Standing {
    explicit Standing(const User::UserData&);

    std::int32_t passLevel = 0, rank = 0;
    std::string seasonID;  // empty: no season runs
};
