// The part of the social network's library that the game uses. A build without the library offers no social login.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "screens/frontend/platform/FacebookModel.h"

struct SocialSdk {
    virtual ~SocialSdk() = default;
    // Called once in each run of the program. `hide` reports when the library's own window covers the game, and when it no longer does.
    virtual void Init(std::function<void()> done, std::function<void(bool isGameShown)> hide) = 0;
    // No user: the player has cancelled, or it failed. Answers at once if somebody is already signed in.
    virtual void Login(const std::vector<std::string>& permissions, std::function<void(std::optional<FacebookModel::UserInfo>)>) = 0;
    virtual void GetProfile(const std::string& userID, std::function<void(std::optional<FacebookModel::FriendData>, std::string why)>) = 0;
    virtual void GetGameFriends(std::function<void(std::vector<FacebookModel::FriendData>)>) = 0;  // those who play; none on failure
    virtual void Logout() = 0;

    static inline std::unique_ptr<SocialSdk> library;
};
