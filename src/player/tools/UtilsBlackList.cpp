/*
 * Keeps the blocked players as entries in the saved record and looks them up by user ID with a
 * linear search. Adding and removing edit that one list in place after modify(), so there is no
 * second copy to keep in step. The friend pages get views that are built from it on each call.
 */
#include "player/tools/UtilsBlackList.h"

#include <algorithm>

#include "foundation/time/Time.h"
#include "player/record/UserProperty.h"

void UtilsBlackList::AddBlackList(const std::string& userID, const std::string& displayName) {
    modify();
    // One entry for each ID: blocking the same player again keeps the first name and time.
    if (!IsBlackList(userID))
        m_userProperty().GameData.Record.BlackList.push_back({displayName, userID, Service::Time::TimeServer::master.UnixTime()});
}
void UtilsBlackList::RemovedBlackList(std::string_view userID) {
    modify();
    auto& blocked = m_userProperty().GameData.Record.BlackList;
    if (const auto at = std::ranges::find(blocked, userID, &User::Model::BlackList::UserID); at != blocked.end()) blocked.erase(at);
}
const User::Model::BlackList* UtilsBlackList::Find(std::string_view userID) const {
    const auto& blocked = m_userProperty().GameData.Record.BlackList;
    const auto at = std::ranges::find(blocked, userID, &User::Model::BlackList::UserID);
    // Points into the record's list, so it must not be held across a later add or removal.
    return at == blocked.end() ? nullptr : &*at;
}
std::vector<User::Inspector::UserFriend> UtilsBlackList::GetFriendsBlackList() const {
    std::vector<User::Inspector::UserFriend> list;
    // The time of blocking is passed on as the profile's LastUpdate.
    for (const auto& [name, id, since] : m_userProperty().GameData.Record.BlackList)
        list.push_back({.ID = id,
                        .Profile = std::make_shared<User::Inspector::Profile>(
                            User::Model::Profile{.PlayerID = id, .DisplayName = name, .LastUpdate = since})});
    return list;
}
