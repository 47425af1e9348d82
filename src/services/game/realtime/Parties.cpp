/*
 * Groups sessions into parties and matches either two waiting parties or enough single players who
 * want the same. The list owns the parties, while bySession and tickets only point into it, so a
 * party has to be out of both before it is erased; Leave sees to that. Joining or leaving changes
 * a party's size and therefore withdraws its ticket. A match sends its members one common id and
 * ends their search, but leaves the parties as they are.
 */
#include "services/game/realtime/Parties.h"

#include <algorithm>

#include "services/game/accounts/Secrets.h"

namespace services::game {

static constexpr std::size_t maxDataBytes = 16 << 10;
static constexpr std::chrono::minutes longestPause{60}, pauseIsForgotten{2};

template <class T> void Parties::TellMembers(const Party& party, std::string_view event, const T& data, const std::string& exceptSession) {
    const std::string text = core::ToJson(data);
    for (const Presence& member : party.members)
        if (member.sessionId != exceptSession) tell(member.sessionId, event, text);
}

Parties::Party* Parties::Find(const std::string& sessionId) {
    const auto found = bySession.find(sessionId);
    return found == bySession.end() ? nullptr : &*found->second;
}

std::string Parties::Create(const Presence& creator, const wire::game::PartyCreate& wanted) {
    if (wanted.max > 100) return "a party has at most 100 places beside its creator's";
    Leave(creator.sessionId);
    // wanted.max leaves out the creator: 3 gives 4 places, and 0 or less gives 1.
    parties.push_back({.id = Secrets::NewId(), .isOpen = wanted.open, .places = std::size_t(std::max(wanted.max, 0)) + 1});
    bySession[creator.sessionId] = std::prev(parties.end());
    Enter(parties.back(), creator);
    return {};
}

std::string Parties::Join(const Presence& player, const wire::game::PartyJoin& wanted) {
    const auto party = std::find_if(parties.begin(), parties.end(), [&](const Party& p) { return p.id == wanted.party; });
    if (party == parties.end()) return "there is no such party";
    if (Find(player.sessionId) == &*party) return {};
    if (party->members.size() >= party->places) return "the party is full";
    if (!party->isOpen) {
        if (party->asking.size() >= 100) return "too many ask for this party";
        // Asking again moves the player to the end instead of adding a second entry.
        std::erase(party->asking, player);
        party->asking.push_back(player);
        tell(party->members.front().sessionId, "partyRequest", core::ToJson(wire::game::PartyRequest{party->id, player}));
        return {};
    }
    // Keeps a session in one party. This may erase the player's old party, but std::list keeps the
    // iterator to the new one valid.
    Leave(player.sessionId);
    LeaveMatchmaker(party->members.front().sessionId);
    bySession[player.sessionId] = party;
    Enter(*party, player);
    return {};
}

std::string Parties::Accept(const std::string& creatorSession, const wire::game::PartyAccept& wanted) {
    Party* party = Find(creatorSession);
    if (!party || party->members.front().sessionId != creatorSession) return "only the first of a party accepts others";
    const auto player =
        std::find_if(party->asking.begin(), party->asking.end(), [&](const Presence& p) { return p.userId == wanted.userId; });
    if (player == party->asking.end()) return "this player did not ask";
    const Presence accepted = *player;
    party->asking.erase(player);
    // Open just for this Join, which would otherwise put the player back among those asking. Join
    // still checks the places, so a full party refuses.
    party->isOpen = true;
    const std::string refusal = Join(accepted, {party->id});
    party->isOpen = false;
    return refusal;
}

std::string Parties::Send(const Presence& sender, const wire::game::PartySend& wanted) {
    const Party* party = Find(sender.sessionId);
    if (!party) return "there is no party";
    if (wanted.data.size() > maxDataBytes) return "a message to the party has at most 16 KB";
    TellMembers(*party, "partyData", wire::game::PartyData{party->id, sender, wanted.code, wanted.data}, sender.sessionId);
    return {};
}

// The newcomer gets the whole list, itself included; the others get only the newcomer.
void Parties::Enter(Party& party, const Presence& player) {
    party.members.push_back(player);
    tell(player.sessionId, "party", core::ToJson(wire::game::Party{party.id, player, party.members}));
    TellMembers(party, "partyPresence", wire::game::PartyPresence{party.id, {player}, {}}, player.sessionId);
}

void Parties::Leave(const std::string& sessionId) {
    LeaveAlone(sessionId);
    for (Party& p : parties) std::erase_if(p.asking, [&](const Presence& asking) { return asking.sessionId == sessionId; });
    const auto found = bySession.find(sessionId);
    if (found == bySession.end()) return;
    const Entry party = found->second;
    // Has to come before the erase below, since it finds the party through bySession. It also
    // takes the party's pointer out of tickets before the party itself can be erased.
    LeaveMatchmaker(sessionId);
    bySession.erase(found);
    const auto member =
        std::find_if(party->members.begin(), party->members.end(), [&](const Presence& p) { return p.sessionId == sessionId; });
    const Presence gone = *member;
    party->members.erase(member);
    TellMembers(*party, "partyPresence", wire::game::PartyPresence{party->id, {}, {gone}});
    if (party->members.empty()) parties.erase(party);
}

std::string Parties::EnterMatchmaker(const Presence& player, const wire::game::MatchmakerEnter& wanted, Steady now) {
    if (wanted.min < 1 || wanted.max < wanted.min || wanted.max > 100 || wanted.query.size() > 1024) return "no match can be like this";
    if (wanted.alone) {
        EnterAlone(player, wanted);
        return {};
    }
    Party* party = Find(player.sessionId);
    if (!party) return "there is no party";
    if (!party->ticket.empty()) {
        tell(player.sessionId, "partyTicket", core::ToJson(wire::game::PartyTicket{party->id, party->ticket}));
        return {};
    }
    // A pause is remembered for two minutes past its end, so that another match within that time
    // lengthens it. Matched at minute 0 with a length of 1, a player is held back until minute 1
    // and forgotten from minute 3 on.
    std::erase_if(pauses, [&](const auto& p) { return p.second.matched + p.second.length + pauseIsForgotten <= now; });
    // One member with a running pause holds back the whole party.
    for (const Presence& member : party->members)
        if (const auto pause = pauses.find(member.userId); pause != pauses.end() && now < pause->second.matched + pause->second.length)
            return "this party has just been matched";
    party->ticket = Secrets::NewId();
    party->wanted = wanted;
    TellMembers(*party, "partyTicket", wire::game::PartyTicket{party->id, party->ticket});

    // The waiting parties don't fit each other, so only the new one is compared: the nearest in size first, then the longest wait.
    const auto distance = [&](const Party* p) { return std::abs(int(p->members.size()) - int(party->members.size())); };
    Party* best = nullptr;
    // The strict comparison keeps the earlier ticket when distances are equal. If the new party
    // has 2 members and those waiting have 3, 1 and 2, the last is chosen; without it, the party
    // of 3 would be.
    for (Party* other : tickets)
        if (Fit(*party, *other) && (!best || distance(other) < distance(best))) best = other;
    best ? Match(*best, *party, now) : tickets.push_back(party);
    return {};
}

// Gathers the waiting singles with the same query, min and max, oldest first and the newcomer
// included, and matches them once they number min. Pauses play no part here, and the ticket id
// that is sent is not kept.
void Parties::EnterAlone(const Presence& player, const wire::game::MatchmakerEnter& wanted) {
    LeaveAlone(player.sessionId);
    singles.push_back({player, wanted});
    tell(player.sessionId, "partyTicket", core::ToJson(wire::game::PartyTicket{{}, Secrets::NewId()}));

    wire::game::Matched matched{Secrets::NewId(), {}};
    for (const Single& s : singles) {
        // A user waiting in two sessions counts once, or they could be matched with themselves.
        const bool isKnown =
            std::any_of(matched.users.begin(), matched.users.end(), [&](const Presence& p) { return p.userId == s.player.userId; });
        if (!isKnown && s.wanted.query == wanted.query && s.wanted.min == wanted.min && s.wanted.max == wanted.max)
            matched.users.push_back(s.player);
    }
    if (matched.users.size() < std::size_t(wanted.min)) return;
    const std::string text = core::ToJson(matched);
    // matched holds copies, so LeaveAlone can shrink singles during this loop.
    for (const Presence& p : matched.users) {
        LeaveAlone(p.sessionId);
        tell(p.sessionId, "matched", text);
    }
}

void Parties::LeaveAlone(const std::string& sessionId) {
    std::erase_if(singles, [&](const Single& s) { return s.player.sessionId == sessionId; });
}

// Ends both kinds of search: the session's own as a single, and that of its whole party, whichever
// member calls.
void Parties::LeaveMatchmaker(const std::string& sessionId) {
    LeaveAlone(sessionId);
    Party* party = Find(sessionId);
    if (!party) return;
    std::erase(tickets, party);
    party->ticket.clear();
}

// Both must want exactly the same, and neither may fill more than half of max. With min 4 and max
// 8, parties of 3 and 1 fit, 2 and 1 are too few together, and a party of 5 fits none. A user who
// is in both through two sessions rules the pair out.
bool Parties::Fit(const Party& a, const Party& b) const {
    if (b.wanted.query != a.wanted.query || b.wanted.min != a.wanted.min || b.wanted.max != a.wanted.max) return false;
    const std::size_t half = std::size_t(a.wanted.max) / 2;
    if (a.members.size() > half || b.members.size() > half || a.members.size() + b.members.size() < std::size_t(a.wanted.min)) return false;
    return std::none_of(a.members.begin(), a.members.end(), [&](const Presence& m) {
        return std::any_of(b.members.begin(), b.members.end(), [&](const Presence& n) { return m.userId == n.userId; });
    });
}

void Parties::Match(Party& first, Party& second, Steady now) {
    wire::game::Matched matched{Secrets::NewId(), first.members};
    matched.users.insert(matched.users.end(), second.members.begin(), second.members.end());
    for (const Presence& player : matched.users) {
        // A first match gets the default pause of 1 minute. If an earlier pause is still
        // remembered, it doubles instead: 2, 4, 8, 16, 32, then 60 rather than 64.
        const auto [pause, isFirst] = pauses.try_emplace(player.userId);
        if (!isFirst) pause->second.length = std::min(2 * pause->second.length, longestPause);
        pause->second.matched = now;
    }
    for (Party* party : {&first, &second}) {
        // The party that has just entered is not in tickets yet; for it this does nothing.
        std::erase(tickets, party);
        party->ticket.clear();
        TellMembers(*party, "matched", matched);
    }
}

}  // namespace services::game
