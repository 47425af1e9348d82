// Somebody on one of the friends' lists.
#pragma once
#include "player/views/Profile.h"

namespace User::Inspector {

struct UserFriend {
    std::string ID;
    std::shared_ptr<Inspector::Profile> Profile;
    std::shared_ptr<User::UserData> UserData;  // his record, once somebody has looked at it
    bool IsNotZarnikPlayer = false, IsFacebookFriend = false, IsSteamFriend = false;

    explicit operator bool() const { return !ID.empty(); }
    bool IsOnline() const;
};

}  // namespace User::Inspector
