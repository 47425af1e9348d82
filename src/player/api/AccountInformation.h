// By what a player signs in. The password, and for some kinds the user name, are secrets.
#pragma once
#include "core/Fields.h"

struct AccountInformation {
    struct LoginType {
        static constexpr std::string_view Username = "Username", Facebook = "Facebook", Steam = "Steam", QuickSDK = "QuickSDK",
                                          WeGame = "WeGame", Guest = "Guest";
    };

    std::string userID, username, password;
    std::string loginType;
    bool isGuest = false;
    FIELDS(userID, username, password, loginType, isGuest);

    bool IsAvalible() const { return !username.empty() || isGuest; }
};
