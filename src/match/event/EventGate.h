// Who may say what, and which events come too late.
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

// Of filtered types the first with a number counts; numbers have to rise.
bool isCheckCallBackIndexDtas(PlayerEventType, std::int32_t number);
void Forget();  // the numbers that came

}  // namespace EventGate
