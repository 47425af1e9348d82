// Events whose rewards were claimed.
#pragma once
#include "player/OwnerTools.h"
#include "player/record/UserProperty.h"

// Remembers which events have paid out: Find gives the entry or null, and claiming checks it
// first.
class UtilsEventReward : public OwnerTools::ObjectUtility {
public:
    void ClaimEventReward(const std::string& eventID);
    const User::Model::EventRewards* Find(std::string_view eventID) const;
    bool IsClaimed(std::string_view eventID) const { return Find(eventID); }
};
