// What game and game server say to each other over the realtime socket, as lines of JSON. docs/wire.md lists the calls
// and events. An empty message is a sign of life and is answered with one.
#pragma once
#include "services/wire/Game.h"

namespace services::wire::game {

// From the game. Each call is answered under its number.
struct SocketCall {
    std::int64_t id = 0;
    std::string call;
    core::JsonText data;
    FIELDS(id, call, data);
};
struct PartyCreate {
    bool open = true;
    std::int32_t max = 0;  // without the creator
    FIELDS(open, max);
};
struct PartyJoin {
    std::string party;
    FIELDS(party);
};
struct MatchmakerEnter {
    std::string query;
    std::int32_t min = 0, max = 0;
    FIELDS(query, min, max);
};
struct MatchmakerLeave {
    std::string ticket;
    FIELDS(ticket);
};

// From the server: the answer to a call, or an event. Events are numbered, so that a line that comes back can ask for
// those it missed. The first on every line is "welcome", or "back" when the session still stood; it has no number.
struct SocketMessage {
    std::int64_t id = 0;  // of the call that is answered; 0 for an event
    std::optional<Failure> failure;
    std::int64_t number = 0;
    std::string event;
    core::JsonText data;
    FIELDS(id, failure, number, event, data);
};

struct Presence {
    std::string userId, sessionId, userName;
    FIELDS(userId, sessionId, userName);
    bool operator==(const Presence&) const = default;
};
struct Notification {  // event "notification"
    std::int32_t code = 0;
    std::string subject, content, sender;
    std::int64_t created = 0;  // unix seconds
    FIELDS(code, subject, content, sender, created);
};
struct Party {  // event "party": to the one who created or joined it
    std::string id;
    Presence self;
    std::vector<Presence> presences;
    FIELDS(id, self, presences);
};
struct PartyPresence {  // event "partyPresence": to the other members
    std::string party;
    std::vector<Presence> joins, leaves;
    FIELDS(party, joins, leaves);
};
struct PartyTicket {  // event "partyTicket": to every member
    std::string party, ticket;
    FIELDS(party, ticket);
};
struct Matched {  // event "matched": the same list to every member of both parties
    std::string ticket;
    std::vector<Presence> users;
    FIELDS(ticket, users);
};

}  // namespace services::wire::game
