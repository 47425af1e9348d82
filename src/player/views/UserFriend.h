// A player on one of the friends' lists.
#pragma once
#include "player/views/Profile.h"

namespace User::Inspector {

struct UserFriend {
    std::string ID;
    std::shared_ptr<Inspector::Profile> Profile;
    std::shared_ptr<User::UserData> UserData;  // the friend's record, once it was loaded
    bool IsNotZarnikPlayer = false, IsFacebookFriend = false, IsSteamFriend = false;

    explicit operator bool() const { return !ID.empty(); }
    bool IsOnline() const;
};

}  // namespace User::Inspector
