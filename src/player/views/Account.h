// The player's account, mails and friends.
#pragma once
#include "player/record/UserProperty.h"
#include "player/views/ParentInspector.h"
#include "player/views/UserFriend.h"
#include "player/views/UserMailBox.h"

namespace User::Inspector {

class Account : public ParentInspector {
public:
    using ParentInspector::ParentInspector;

    bool Enable() const { return Raw().Enable; }
    const std::string& Token() const { return Raw().Token; }
    const std::string& UserID() const { return Raw().UserID; }
    User::UserStatus UserStatus() const { return Raw().UserStatus; }
    bool IsFirstTime() const;  // has neither a hero nor a coin

    std::vector<UserMailBox> MailsBox;
    std::vector<UserFriend> Friends;
};

}  // namespace User::Inspector
