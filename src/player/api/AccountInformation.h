// The credentials a player signs in with, and what this device remembers of them, so that the next start needs no typing.
//
//     AccountInformation account = AccountInformation::LoadRemember();
//     if (account.IsAvalible()) Bucket::Authen::OnLogin(account, ...);
//
// Passwords, tokens and the device's own number are secrets: they are saved encrypted, with a key that only this user can read.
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

    void Save() const;  // replaces what was remembered
    static bool IsHas();
    static AccountInformation LoadRemember();  // empty when there is none, or none that can be read
    static void Clear();
    static std::string LastPlayer();  // the player's ID, kept after signing out; empty: nobody has played here
};
