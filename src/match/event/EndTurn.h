// The way from one turn to the next. The client that ends a turn calculates the results and names the next player; the host
// answers with the next turn, in which the board may break; then every client moves on to it in the same way.
#pragma once
#include "foundation/formula/Formula.h"

class PlayingData;

namespace EventRenderManager::EndTurn {

void Call(PlayingData& ended, std::int32_t turnNumber);
void OnCallbackEndTurn(PlayingData* starting, const Service::Formula&, std::int32_t number);
void Begin(std::int32_t number);  // the host's answer
void OnCallbackNextTurn(PlayingData* starting, const Service::Formula&, std::int32_t number);

}  // namespace EventRenderManager::EndTurn
