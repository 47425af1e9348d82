#include "match/event/EndTurn.h"

#include "engine/Guarded.h"
#include "match/MatchReset.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/WinnerObj.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"

namespace EventRenderManager::EndTurn {
namespace {

struct Ended {
    Service::Formula formula;
    std::int32_t number = -1;  // of the turn that follows
} unanswered;
const bool isReset = MatchReset::Add([] { unanswered = {}; });

void SendNext(const Service::Formula& ended, std::int32_t number) {
    Service::Formula formula;
    formula.AddFormulas(ended);
    formula.AddFormula(EventKey::after, PlayerEventManager::HasPlayedAll() ? PlayerEventManager::LastHeard() : "unplayed");
    TurnBaseManager::Get()->CalculateNextTurn(formula, number);
    TurnBaseManager::customEvent.BeginDig.CallAll(formula);
    FormulaAdjustment::AdjustFormulaProtection(formula);
    PlayerEventManager::OnNextTurn(TurnBaseManager::Get()->ThisPlayingTurn(), formula);
}

}  // namespace

void Call(PlayingData& ended, std::int32_t turnNumber) {
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn || !turn->IsReady() || turnNumber < PlayingRoom::TurnRunningNumber.Int()) return;  // others have ended it
    Service::Formula formula(EventKey::turnRunningIndex, turnNumber);
    for (BlockObj* block : BlockAreaSystem::GetBlockAvalible()) {
        Core::CoreEnvironment::Endturn e(block);
        e.playing = &ended;
        e.formula = formula;
        e.CallEvent(Core::Call::calculate);
    }
    Core::CoreBuff::Endturn buff(&ended);
    buff.formula = formula;
    buff.CallEvent(Core::Call::calculate);
    FormulaAdjustment::AdjustFormulaProtection(formula);
    turn->OnEndAndNextGameTurn(ended, turnNumber, formula);
}

// The current host answers, but only when it has played all earlier events: with the answer, clients that have missed something
// take over its match.
void OnCallbackEndTurn(PlayingData*, const Service::Formula& formula, std::int32_t number) {
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn || turn->IsGameOver()) return;
    // Every client works out the next player itself, whatever the sender of the event says.
    if (const std::int32_t next = turn->NextSeat(); formula[EventKey::playerStart].isHave && next != PlayingRoom::PlayerTurn.Int())
        formula.GetFormula(EventKey::playerStart)->SetValue(next);
    turn->TakeTurnFacts(formula, number);
    unanswered = {formula, number};
    if (!PlayingSetting::IsHost()) TurnBaseManager::customEvent.BeginDig.CallAll(formula);
    else if (PlayerEventManager::HasPlayedAll()) Begin(number);
}

void Begin(std::int32_t number) {
    if (number == 0 && unanswered.number < 0) return PlayerEventManager::OnEndTurn(PlayingData::player.get(), {}, 0);
    if (unanswered.number != number) {  // this client has not received how the turn ended
        unanswered = {Service::Formula(EventKey::turnRunningIndex, number - 1), number};
        unanswered.formula.AddFormula(EventKey::playerStart, PlayingRoom::PlayerTurn.Int());
    }
    SendNext(unanswered.formula, number);
}

void OnCallbackNextTurn(PlayingData*, const Service::Formula& formula, std::int32_t number) {
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn) return;
    turn->TakeTurnFacts(formula, number);  // this client may not have agreed that the turn was over
    if (formula[EventKey::brakeblock].isHave) BlockAreaSystem::AdvanceRound();
    engine::Guarded(nullptr, [&] { WinnerObj::OnCalculateReSpwanFlag(Core::Call::caster, formula, false); });
    turn->CallbackNextTurn(formula, number);
}

}  // namespace EventRenderManager::EndTurn
