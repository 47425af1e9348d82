// By what a player signs in, and what this device remembers of it, so that he is in at the next start without typing.
//
//     AccountInformation account = AccountInformation::LoadRemember();
//     if (account.IsAvalible()) Bucket::Authen::OnLogin(account, ...);
//
// Passwords, tokens and the device's own number are secrets: they are written locked, with a key that only this user can read.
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

    void Save() const;  // in place of what was remembered
    static bool IsHas();
    static AccountInformation LoadRemember();  // empty when there is none, or none that can be read
    static void Clear();
    static std::string LastPlayer();  // the ID, also when he has logged out; empty: nobody has played here
};
