// What others see of a player. It is also published with the account on the game server.
#pragma once
#include "core/Fields.h"

namespace User::Model {

struct Profile {
    bool Online = false;
    std::string Username, PlayerID, DisplayName, imageUrl, CurrentIdentity, FacebookId, SteamId, CustomId, Email;
    std::int32_t Exp = 0, Rank = 0;             // as of the last publication
    std::int64_t LastUpdate = 0, CreateAt = 0;  // unix seconds of the last and the first publication
    FIELDS(Online, Username, PlayerID, DisplayName, imageUrl, CurrentIdentity, FacebookId, SteamId, CustomId, Email, Exp, Rank, LastUpdate,
           CreateAt);
};

}  // namespace User::Model
