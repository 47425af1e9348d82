// Where every client applies the results of an event to its own match: hits, buffs, flags, environments. Each record counts
// once, however often the event is handed over. Afterwards the deaths are shown, and the turn of the event's player goes on.
#pragma once
#include <functional>

#include "foundation/formula/Formula.h"
#include "match/turn/TurnState.h"

class PlayingData;

namespace EventRenderManager::RanderCallbackCenter {

// `number` is the turn for which the event was sent; -1 for what is no step of a turn.
void CallBack(TurnState, PlayingData* sender, const Service::Formula&, std::int32_t number);

}  // namespace EventRenderManager::RanderCallbackCenter
