// Who may say what, and which events come too late. The host is believed what he calculates; a guest may have changed his
// game, so what his events bring is held against what this client has seen itself.
#pragma once
#include "match/event/PlayerEventData.h"
#include "online/RelayRoom.h"

namespace EventGate {

struct Sender {
    online::RelayPlayerPtr player;
    bool isHost = false;  // when the event came
};
Sender SenderOf(const online::RelayPlayerPtr&);

// Empty when this sender may say it, else the reason for the log. Asked when the event comes.
std::string_view Refusal(const PlayerEventData&, const Sender&);
// The same, as far as it depends on how the match stands. Asked when the event is to be played.
std::string_view Untimely(const PlayerEventData&, const Sender&);

bool IsTalkingTooFast(const Sender&);  // a guest; the host speaks for bots, too

// What this client knows of the match, and others may refer to.
void OnTurn(std::int32_t number, std::int32_t seat);            // whose it is
void OnAction(const PlayerEventData&);                          // it is played: its player may open the block that it aims at
void OnDirectWalk(std::int32_t seat, std::int32_t blockID);  // something carries him there: his own client sends it

// Of filtered types the first with a number counts; numbers have to rise.
bool isCheckCallBackIndexDtas(PlayerEventType, std::int32_t number);
void Forget();

}  // namespace EventGate
