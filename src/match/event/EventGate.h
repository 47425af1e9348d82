// Who may say what, and which events come too late.
#pragma once
#include "match/event/PlayerEventData.h"
#include "online/RelayRoom.h"

namespace EventGate {

// Empty when this sender may say it, else the reason for the log.
std::string_view Refusal(const PlayerEventData&, const online::RelayPlayerPtr& from);

// Of filtered types the first with a number counts; numbers have to rise.
bool isCheckCallBackIndexDtas(PlayerEventType, std::int32_t number);
void Forget();  // the numbers that came

}  // namespace EventGate
