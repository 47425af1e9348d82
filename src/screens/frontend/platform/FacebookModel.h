// What the social network tells of players.
#pragma once
#include <string>

struct FacebookModel {
    // Where its pictures are; a setting of the deployment. Empty: nobody's picture is shown.
    static inline std::string graphAddress;

    struct UserInfo {  // who is signed in there. The token is as good as a password
        std::string Name, UserID, AccessToken;
    };
    struct FriendData {
        std::string id, name, defaultName;

        std::string image_profile() const { return graphAddress.empty() ? "" : graphAddress + id + "/picture"; }
        std::string image_profile_large() const { return graphAddress.empty() ? "" : image_profile() + "?type=large"; }
    };
};
