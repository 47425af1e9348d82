// The messages between game and game server over the realtime socket, as lines of JSON. docs/wire.md lists the calls
// and events. An empty message is a sign of life and is answered with one.
#pragma once
#include "wire/Game.h"

namespace wire::game {

// From the game. The answer to a call has the same id.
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
struct PartyAccept {  // from the creator of a party that is not open
    std::string userId;
    FIELDS(userId);
};
struct PartySend {
    std::int64_t code = 0;
    std::string data;
    FIELDS(code, data);
};
struct MatchmakerEnter {
    std::string query;
    std::int32_t min = 0, max = 0;
    bool alone = false;  // the player alone, without the party
    FIELDS(query, min, max, alone);
};
struct ChatJoin {
    std::string room;
    FIELDS(room);
};
struct ChatLeave {
    std::string room;
    FIELDS(room);
};
struct ChatSend {
    std::string room;
    core::JsonText content;
    FIELDS(room, content);
};
struct Status {  // a status that others see while the player is online
    std::string text;
    FIELDS(text);
};

// From the server: the answer to a call, or an event. Events are numbered, so that a client that reconnects can ask for those it
// missed. The first of each connection is "welcome", or "back" if the session still existed; it has no number.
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
struct PartyRequest {  // event "partyRequest": to the creator of a party that is not open
    std::string party;
    Presence player;
    FIELDS(party, player);
};
struct PartyData {  // event "partyData": to the other members
    std::string party;
    Presence sender;
    std::int64_t code = 0;
    std::string data;
    FIELDS(party, sender, code, data);
};
struct PartyTicket {  // event "partyTicket": to every member; without a party, to the one who entered alone
    std::string party, ticket;
    FIELDS(party, ticket);
};
struct Matched {  // event "matched": the same list to every member of both parties
    std::string ticket;
    std::vector<Presence> users;
    FIELDS(ticket, users);
};

struct ChatRoom {  // event "chatRoom": to the one who joined it
    std::string id, room;
    std::vector<Presence> presences;
    FIELDS(id, room, presences);
};
struct ChatPresence {  // event "chatPresence": to the others in the room
    std::string room;
    std::vector<Presence> joins, leaves;
    FIELDS(room, joins, leaves);
};
struct ChatMessage {  // event "chatMessage": to everybody in the room, the sender too
    std::string room;
    Presence sender;
    core::JsonText content;
    std::int64_t created = 0;  // unix seconds
    FIELDS(room, sender, content, created);
};

}  // namespace wire::game
