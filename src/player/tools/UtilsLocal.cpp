/*
 * Lets the owner's match state outlive a new reading of the record: it is handed on while the user
 * ID stays the same, and anyone else starts with a fresh one.
 */
#include "player/tools/UtilsLocal.h"

#include "player/UserData.h"
#include "player/record/UserProperty.h"

OwnerTools::ObjectUtility* UtilsLocal::Initialize(User::UserData& user) {
    const std::string& id = user.m_userproperty->UserID;
    MatchMaking = user.isOwner() && ofOwner && ofOwner->UserID == id ? ofOwner : std::make_shared<UtilsMatchMaking>();
    MatchMaking->UserID = id;
    if (user.isOwner()) ofOwner = MatchMaking;
    return ObjectUtility::Initialize(user);
}
