/*
 * Records claimed events with the time of the claim, one entry for each event ID.
 */
#include "player/tools/UtilsEventReward.h"

#include <algorithm>

#include "foundation/time/Time.h"

void UtilsEventReward::ClaimEventReward(const std::string& eventID) {
    modify();
    // A second claim keeps the first time.
    if (!IsClaimed(eventID))
        m_userProperty().GameData.Record.EventRewards.push_back({eventID, Service::Time::TimeServer::master.UnixTime()});
}
const User::Model::EventRewards* UtilsEventReward::Find(std::string_view eventID) const {
    const auto& claimed = m_userProperty().GameData.Record.EventRewards;
    const auto at = std::ranges::find(claimed, eventID, &User::Model::EventRewards::EventID);
    // Points into the list, so a later claim may invalidate it.
    return at == claimed.end() ? nullptr : &*at;
}
