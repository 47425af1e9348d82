#include "match/event/EndTurn.h"

#include "engine/Guarded.h"
#include "engine/Time.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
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

constexpr std::string_view waitting_key = "endturn-waitinghosttimeout";
constexpr float waitForHost = 5, waitForEvents = 10;

void SendNext(const engine::Ref<PlayingData>& starting, Service::Formula formula, std::int32_t number) {
    formula.AddFormula(EventKey::after, PlayerEventManager::HasPlayedAll() ? PlayerEventManager::LastHeard() : "unplayed");
    TurnBaseManager::Get()->CalculateNextTurn(formula, number);
    TurnBaseManager::customEvent.BeginDig.CallAll(formula);
    FormulaAdjustment::AdjustFormulaProtection(formula);
    PlayerEventManager::OnNextTurn(starting.Get(), formula);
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

// Whoever is the host by then answers; a client that becomes it while it waits does so too. First he plays all that was said
// before: those who have missed something take over his match with the answer, as it then is.
void OnCallbackEndTurn(PlayingData* starting, const Service::Formula& formula, std::int32_t number) {
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn || turn->IsGameOver()) return;
    // Everybody works out who follows, whatever is said by who has ended his turn.
    if (const std::int32_t next = turn->NextSeat(); formula[EventKey::playerStart].isHave && next != PlayingRoom::PlayerTurn.Int()) {
        formula.GetFormula(EventKey::playerStart)->SetValue(next);
        starting = PlayingData::OfSeat(next);
    }
    turn->TakeTurnFacts(formula, number);
    const Service::Formula next = formula;
    const bool isHost = PlayingSetting::IsHost();
    if (isHost && PlayerEventManager::HasPlayedAll()) return SendNext(starting, next, number);
    if (!isHost) TurnBaseManager::customEvent.BeginDig.CallAll(next);
    Service::Timmer::StopAndDelete(waitting_key);
    const auto timer = Service::Timmer::WaitInfinity(
        isHost ? 0 : waitForHost, ArenaManager::Instant->GetNode(),
        [starting = engine::Ref<PlayingData>(starting), next, number, since = engine::RealTime()](AddOn::Timmer& t) {
            const bool isOld = number != PlayingRoom::TurnRunningNumber.Int();  // its answer came while this client was away
            const bool isReady = PlayerEventManager::HasPlayedAll() || engine::RealTime() - since > waitForEvents;
            if (!isOld && !(PlayingSetting::IsHost() && isReady)) return;
            t.StopAndDelete();
            if (isOld) return;
            SendNext(starting, next, number);
        });
    timer->ID = waitting_key;
}

void OnCallbackNextTurn(PlayingData*, const Service::Formula& formula, std::int32_t number) {
    Service::Timmer::StopAndDelete(waitting_key);
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn) return;
    turn->TakeTurnFacts(formula, number);  // this client may not have agreed that the turn was over
    if (formula[EventKey::brakeblock].isHave) BlockAreaSystem::AdvanceRound();
    engine::Guarded(nullptr, [&] { WinnerObj::OnCalculateReSpwanFlag(Core::Call::caster, formula, false); });
    turn->CallbackNextTurn(formula, number);
}

}  // namespace EventRenderManager::EndTurn
