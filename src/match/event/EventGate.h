// Which client may send what, and which events come too late. What the host calculates is trusted; a guest may run a changed
// game, so the results in its events are checked against what this client has seen itself.
#pragma once
#include "match/event/PlayerEventData.h"
#include "online/RelayRoom.h"

namespace EventGate {

struct Sender {
    online::RelayPlayerPtr player;
    bool isHost = false;  // when the event arrived
};
Sender SenderOf(const online::RelayPlayerPtr&);

// Empty if this sender may send it, else the reason for the log. Checked when the event arrives.
std::string_view Refusal(const PlayerEventData&, const Sender&);
// The same for what depends on the state of the match. Checked when the event is about to be played.
std::string_view Untimely(const PlayerEventData&, const Sender&);

bool IsTalkingTooFast(const Sender&);  // only guests can: the host also talks for bots

// What this client has seen of the match, and the events of others may refer to.
void OnTurn(std::int32_t number, std::int32_t seat);            // whose turn it is
void OnAction(const PlayerEventData&);                          // it is played: its player may open the block that it aims at
void OnDirectWalk(std::int32_t seat, std::int32_t blockID);  // something carries the player there: the player's own client sends that walk

// A player walks once and acts once in a turn: the first event with the turn's number counts, and numbers have to rise. The room
// keeps them for players who reconnect.
bool isCheckCallBackIndexDtas(PlayerEventType, std::int32_t number);
void Forget();

}  // namespace EventGate
