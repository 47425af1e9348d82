// Announces what happens to the island by itself, counts it down on every client, and runs it.
//
// When a turn ends, the host may announce one activity, which is due a number of turns later. The host then decides
// what it does, within the event that ends the turn, and every client plays it before the next turn begins.
#pragma once
#include <functional>
#include <vector>

#include "foundation/formula/Formula.h"
#include "gamedata/match/GameActivityData.h"

namespace GameActivityTurns {

using Step = std::function<void()>;

void Init();                                          // a match begins, with the activities of its mode
void Init(const std::vector<GameActivityData*>& only);  // a lesson brings its own

// On the host, when a turn has ended: adds to the event what is announced, and what happens.
void OnSendGameActivity(std::int32_t turn, Service::Formula event);
// On every client, in the passage to the next turn. `render` applies its results, then `endturn` goes on.
void OnStartActiveGameActivity(const Service::Formula& event, std::int32_t turn, Step render, Step endturn);

void AddGameAct(const Service::FormulaData& record);  // it was announced
void OnTurn(std::int32_t turn);                       // takes over the room's state after this turn: activities begin or end

}  // namespace GameActivityTurns
