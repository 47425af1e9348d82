// Blocked players.
#pragma once
#include "player/OwnerTools.h"
#include "player/record/Record.h"
#include "player/views/UserFriend.h"

// Answers who is blocked and changes that list. Find gives the entry or null, IsBlackList reduces
// it to yes or no, and adding asks it first so that an ID is entered once.
class UtilsBlackList : public OwnerTools::ObjectUtility {
public:
    void AddBlackList(const std::string& userID, const std::string& displayName);
    void RemovedBlackList(std::string_view userID);
    const User::Model::BlackList* Find(std::string_view userID) const;
    bool IsBlackList(std::string_view userID) const { return Find(userID); }
    std::vector<User::Inspector::UserFriend> GetFriendsBlackList() const;  // for the pages that list friends
};
