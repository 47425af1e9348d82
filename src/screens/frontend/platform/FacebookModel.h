// What the social network reports about players.
#pragma once
#include <string>

#include "foundation/settings/ZarnikSetting.h"

struct FacebookModel {
    struct UserInfo {  // who is signed in there. The token is as good as a password
        std::string Name, UserID, AccessToken;
    };
    struct FriendData {
        std::string id, name, defaultName;

        // Empty when the settings name no address for pictures.
        std::string image_profile() const {
            const std::string& address = ZarnikSetting::Instance().GraphAddress;
            return address.empty() ? "" : address + id + "/picture";
        }
        std::string image_profile_large() const {
            const std::string small = image_profile();
            return small.empty() ? "" : small + "?type=large";
        }
    };
};
