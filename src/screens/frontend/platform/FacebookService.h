// Access to the social network: who is signed in there, and which of their friends play.
#pragma once
#include "player/api/BucketSocial.h"
#include "screens/frontend/platform/FacebookModel.h"

class FacebookService {
public:
    using UserInfo = FacebookModel::UserInfo;
    using FriendData = FacebookModel::FriendData;

    static void Init(const std::function<void()>& done);  // at every start of the game; the library itself starts once
    static bool IsReady() { return OwnerUser.has_value(); }
    static void FacebookLogin(std::function<void(std::optional<UserInfo>)>);
    static void GetProfile(const std::string& userID, std::function<void(std::optional<FriendData>, std::string why)>);
    static void GetGameFriends(std::function<void(Bucket::Friend::List)>);
    static void Logout();
    static void OnHideUnity(bool isGameShown);  // the game's time stands still behind the network's own window

    static inline std::optional<UserInfo> OwnerUser;  // none: nobody is signed in there

private:
    static User::Inspector::UserFriend Convert(const FriendData&);
};
