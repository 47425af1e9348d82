// A view: reads one area of a player's record as it stands now. It belongs to the UserData that it reads.
#pragma once
#include "player/UserData.h"

namespace User::Inspector {

class ParentInspector {
public:
    explicit ParentInspector(UserData& user) : m_userData(user) {}
    UserProperty& Raw() const { return *m_userData.m_userproperty; }

protected:
    OwnerTools* m_tools() const { return m_userData.Tools.get(); }

    UserData& m_userData;
};

}  // namespace User::Inspector
