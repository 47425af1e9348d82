// The account's fields in the record: token and status.
#pragma once
#include "player/OwnerTools.h"
#include "player/record/UserProperty.h"

class UtilsAccount : public OwnerTools::ObjectUtility {
public:
    void UpdateToken(const std::string& token) {
        modify();
        m_userProperty().Token = token;
    }
    void UpdateUserStatus(User::UserStatus status) {
        modify();
        m_userProperty().UserStatus = status;
    }
};
