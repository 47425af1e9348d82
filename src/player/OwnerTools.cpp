/*
 * Builds the tools in the order of PLAYER_TOOLS and hands each the same record, through which it
 * also reaches the other tools.
 */
#include "player/OwnerTools.h"

#include "player/UserData.h"
#include "player/tools/AllTools.h"

OwnerTools::ObjectUtility* OwnerTools::ObjectUtility::Initialize(User::UserData& user) {
    m_userData = &user;
    return this;
}
User::UserProperty& OwnerTools::ObjectUtility::m_userProperty() const { return *m_userData->m_userproperty; }
OwnerTools* OwnerTools::ObjectUtility::m_tools() const { return m_userData->Tools.get(); }

bool OwnerTools::ObjectUtility::modify() {
    if (!m_tools()) return false;
    m_tools()->changes.Note();
    return true;
}

OwnerTools::OwnerTools(User::UserData& user) {
#define PLAYER_TOOL(name, type)        \
    name = std::make_unique<type>();   \
    name->Initialize(user);
    PLAYER_TOOLS(PLAYER_TOOL)
#undef PLAYER_TOOL
}
// Defined here because unique_ptr needs the complete tool types to delete them, and the header
// only declares their names.
OwnerTools::~OwnerTools() = default;
