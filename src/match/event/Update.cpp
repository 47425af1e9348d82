/*
 * Sends results that belong to no player's step and applies them on arrival, with no playback
 * before. Callback passes TurnState::None, so they never finish a walk or an action, whatever
 * `number` is.
 */
#include "match/event/Update.h"

#include "match/event/EventService.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/turn/TurnState.h"

namespace EventRenderManager::Update {

void Call(Service::Formula records) {
    records.AddFormula(EventService::CreateEvent::Update());
    PlayerEventManager::OnUpdate(nullptr, records);
}
void Callback(PlayingData* sender, const Service::Formula& formula, std::int32_t number) {
    const FormulaAdjustment::Playback queued(sender);
    RanderCallbackCenter::CallBack(TurnState::None, sender, formula, number);
}

}  // namespace EventRenderManager::Update
