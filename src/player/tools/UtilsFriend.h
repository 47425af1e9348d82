// The player's friends, as last received from the game server. They are not saved.
#pragma once
#include "core/Above.h"
#include "player/OwnerTools.h"
#include "player/views/UserFriend.h"

class UtilsFriend : public OwnerTools::ObjectUtility {
public:
    using UserFriend = User::Inspector::UserFriend;

    void add(const std::string& id, UserFriend one) { Friends[id] = std::move(one); }
    UserFriend get(const std::string& id) const;         // none: not a friend
    UserFriend AddFriends(const std::string& id);        // none: already a friend
    void UpdateFriends(const std::vector<UserFriend>&);  // others stay
    void RemoveFriends(const UserFriend& one) { Friends.Remove(one.ID); }
    bool IsFriend(const std::string& id) const { return Friends.Find(id); }

    // If the server or the friend's platform says so, or the profile was published less than three minutes ago.
    static bool IsOnline(const UserFriend&);
    static inline core::Above<bool(const UserFriend&)> IsOnlineOnPlatform = [](const UserFriend&) { return false; };

    core::Dict<UserFriend> Friends;
};
