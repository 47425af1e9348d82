// His friends, as the game server told them last. They are not saved.
#pragma once
#include "core/Above.h"
#include "player/OwnerTools.h"
#include "player/views/UserFriend.h"

class UtilsFriend : public OwnerTools::ObjectUtility {
public:
    using UserFriend = User::Inspector::UserFriend;

    void add(const std::string& id, UserFriend one) { Friends[id] = std::move(one); }
    UserFriend get(const std::string& id) const;         // none: no friend
    UserFriend AddFriends(const std::string& id);        // none: he is one already
    void UpdateFriends(const std::vector<UserFriend>&);  // others stay
    void RemoveFriends(const UserFriend& one) { Friends.Remove(one.ID); }
    bool IsFriend(const std::string& id) const { return Friends.Find(id); }

    // The server or his platform says so, or he published his profile less than three minutes ago.
    static bool IsOnline(const UserFriend&);
    static inline core::Above<bool(const UserFriend&)> IsOnlineOnPlatform = [](const UserFriend&) { return false; };

    core::Dict<UserFriend> Friends;
};
