/*
 * Looks friends up by ID in a dictionary held in memory and judges who is online.
 */
#include "player/tools/UtilsFriend.h"

#include "foundation/time/Time.h"

UtilsFriend::UserFriend UtilsFriend::get(const std::string& id) const {
    const UserFriend* one = Friends.Find(id);
    return one ? *one : UserFriend();
}
UtilsFriend::UserFriend UtilsFriend::AddFriends(const std::string& id) {
    if (IsFriend(id)) return {};
    // The new friend has only an ID; a profile comes with a later update.
    return Friends[id] = {.ID = id};
}
void UtilsFriend::UpdateFriends(const std::vector<UserFriend>& friends) {
    for (const UserFriend& one : friends) add(one.ID, one);
}

bool UtilsFriend::IsOnline(const UserFriend& one) {
    if ((one.Profile && one.Profile->Online()) || IsOnlineOnPlatform(one)) return true;
    const std::int64_t last = one.Profile ? one.Profile->UnixLastUpdate() : 0;
    // A time of 0 means unknown and counts as offline; 179 seconds ago is still online, 180 is
    // not.
    return last && Service::Time::TimeServer::master.UnixTime() - last < 180;
}
