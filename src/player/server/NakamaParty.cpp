// The party and the matchmaker.
#include <algorithm>

#include "engine/Log.h"
#include "player/server/NakamaService.h"


namespace {

// Adds each player once at most.
void Add(std::vector<wire::game::Presence>& list, const wire::game::Presence& user) {
    // Players are compared by userId alone, and a presence without one is left out.
    if (!user.userId.empty() && !std::ranges::count(list, user.userId, &wire::game::Presence::userId)) list.push_back(user);
}
void Remove(std::vector<wire::game::Presence>& list, const wire::game::Presence& user) {
    std::erase_if(list, [&](const wire::game::Presence& p) { return p.userId == user.userId; });
}

}  // namespace

// Sets the socket's handlers, which only update members and raise isPartymatching or
// isFindMatching. HandOutParty turns these flags into calls of the callbacks later.
void NakamaService::ListenToParty() {
    online::GameSocket& socket = lines->socket;
    socket.onParty = engine::Bound(this, [this](const wire::game::Party& joined) {
        party = joined;
        Add(UserPartys, joined.self);
        for (const Presence& user : joined.presences) Add(UserPartys, user);
        isPartymatching = true;
    });
    socket.onPartyPresence = engine::Bound(this, [this](const wire::game::PartyPresence& change) {
        if (!party || party->id != change.party) return;  // of a party left before
        for (const Presence& user : change.joins) Add(UserPartys, user);
        for (const Presence& user : change.leaves) Remove(UserPartys, user);
    });
    // A ticket that names no party is the player's own. The two are kept apart because each has
    // its own way to stop.
    socket.onPartyTicket = engine::Bound(
        this, [this](const wire::game::PartyTicket& ticket) { (ticket.party.empty() ? Matching : PartyMatching) = ticket.ticket; });
    socket.onMatched = engine::Bound(this, [this](const wire::game::Matched& matched) {
        engine::LogInfo("matched with " + std::to_string(matched.users.size()) + " players");
        // The match has used up the tickets, so a later stop has nothing to leave.
        Matching.clear();
        PartyMatching.clear();
        matchedUsers = matched.users.size();
        matchID = matched.ticket;
        for (const Presence& user : matched.users) Add(ConnectedOpponents, user);
        isFindMatching = true;
    });
}

void NakamaService::HandOutParty() {
    // While no callback is set, the flag stays up.
    if (m_callback_matchmaking && isFindMatching) {
        isFindMatching = false;
        // The callback is taken out before it runs, so it hears of one match only and may set its
        // successor itself. A match without users gives false.
        std::exchange(m_callback_matchmaking, {})(matchedUsers > 0);
    }
    if (!isPartymatching || !party) return;
    // Lowered before the callbacks, so that each joining is handed out once, and one that is noted
    // while they run isn't lost.
    isPartymatching = false;
    // The callbacks stay for later parties, until they are replaced.
    if (const auto created = m_callback_createparty) created(party->id);
    // Runs a copy, so that a callback may call OnJoinParty and replace the stored one without
    // destroying itself.
    if (const auto joined = m_callback_joinparty) joined(true);
}

void NakamaService::OnCreateParty(std::int32_t max, Answer<std::string> partyID) {
    // A party joined earlier but not yet handed out must not reach the new callback.
    isPartymatching = false;
    m_callback_createparty = std::move(partyID);
    lines->socket.CreateParty({.open = true, .max = max}, {});
}

void NakamaService::OnJoinParty(const std::string& partyID, Done done) {
    isPartymatching = false;
    m_callback_joinparty = std::move(done);
    lines->socket.JoinParty({partyID}, {});
}

void NakamaService::OnLeaveParty() {
    if (!party) return;
    // From here on the onPartyPresence handler ignores late changes of this party, which would
    // otherwise fill UserPartys again.
    party.reset();
    PartyMatching.clear();
    UserPartys.clear();
    lines->socket.LeaveParty({});
}

void NakamaService::OnPartyMatchmaker(const std::string& query, std::int32_t min, std::int32_t max) {
    lines->socket.EnterMatchmaker({query, min, max}, {});
}
void NakamaService::OnStopPartyMatchmaker() {
    // Leaves the matchmaker only with both a party and a ticket, but forgets the ticket in either
    // case.
    if (party && !PartyMatching.empty()) lines->socket.LeaveMatchmaker({});
    PartyMatching.clear();
}

void NakamaService::OnMatchmakerCabllback(Done matched) {
    // Drops a match found before this call; the new callback hears only of later ones.
    isFindMatching = false;
    m_callback_matchmaking = std::move(matched);
}

// Forgets players and tickets on this side only: nothing is sent to the server, and party itself
// stays set.
void NakamaService::ClearMatching() {
    UserPartys.clear();
    ConnectedOpponents.clear();
    Matching.clear();
    PartyMatching.clear();
}

void NakamaService::OnMatchmaker(const std::string& query, std::int32_t min, std::int32_t max) {
    lines->socket.EnterMatchmaker({query, min, max, true}, {});
}
void NakamaService::OnStopMatchmaker() {
    // The ticket arrives through the onPartyTicket handler, and the request to leave is sent only
    // if one is there.
    if (!Matching.empty()) lines->socket.LeaveMatchmaker({});
    Matching.clear();
}
void NakamaService::OnSendPartyData(std::int64_t code, const std::string& data) { lines->socket.SendToParty({code, data}, {}); }
void NakamaService::OnAcceptParty(const Presence& user) { lines->socket.AcceptIntoParty({user.userId}, {}); }
void NakamaService::OnUpdateStatus(const StatusData& status) { lines->socket.SetStatus({core::ToJson(status)}, {}); }
