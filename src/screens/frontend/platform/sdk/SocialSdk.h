// The social network's library, with as much of it as the game calls. A build that has none offers no social login.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "screens/frontend/platform/FacebookModel.h"

struct SocialSdk {
    virtual ~SocialSdk() = default;
    // Once in the life of the program. While its own window hides the game, it tells so.
    virtual void Init(std::function<void()> done, std::function<void(bool isGameShown)> hide) = 0;
    // Nobody: he didn't want to, or it failed. Whoever is signed in there already comes back at once.
    virtual void Login(const std::vector<std::string>& permissions, std::function<void(std::optional<FacebookModel::UserInfo>)>) = 0;
    virtual void GetProfile(const std::string& userID, std::function<void(std::optional<FacebookModel::FriendData>, std::string why)>) = 0;
    virtual void GetGameFriends(std::function<void(std::vector<FacebookModel::FriendData>)>) = 0;  // those who play; none on failure
    virtual void Logout() = 0;

    static inline std::unique_ptr<SocialSdk> library;
};
