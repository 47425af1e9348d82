// The way from one turn to the next. Whoever ends a turn calculates what its end brings and says who comes next; the host
// answers with the next turn, in which the board may break; every client then passes over to it alike.
#pragma once
#include "foundation/formula/Formula.h"

class PlayingData;

namespace EventRenderManager::EndTurn {

void Call(PlayingData& ended, std::int32_t turnNumber);
void OnCallbackEndTurn(PlayingData* starting, const Service::Formula&, std::int32_t number);
void Begin(std::int32_t number);  // the host's answer
void OnCallbackNextTurn(PlayingData* starting, const Service::Formula&, std::int32_t number);

}  // namespace EventRenderManager::EndTurn
