#include "match/event/PlayerEventManager.h"

#include <map>

#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/UniKey.h"
#include "match/event/Broadcast.h"
#include "match/event/ChooseGround.h"
#include "match/event/EndTurn.h"
#include "match/event/EventGate.h"
#include "match/event/RoomSetup.h"
#include "match/event/TakeAction.h"
#include "match/event/Update.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "match/turn/TurnBaseManager.h"

namespace {

constexpr std::size_t mostBytes = 512 << 10;

PlayerEventData m_Callback;
std::int32_t derived = 0;

void Send(PlayerEventData data) {
    data.Uni = Service::String::RandomUniKey(0, true);
    const std::string text = data.PushDataToString();
    if (PlayerEventManager::send) PlayerEventManager::send(std::string(core::NameOf(data.Event)), text);
    else PlayerEventManager::ReturnMessage(text, nullptr);
}

void Send(PlayerEventType type, const PlayingData* player, const Service::Formula& formula) {
    PlayerEventData data{.Event = type, .UserSeat = PlayerEventManager::ValidateSeat(player)};
    data.Amount = PlayingRoom::TurnRunningNumber.Int();
    data.Formula.AddFormulas(formula);
    Send(std::move(data));
}

// At most ten lines a second for each sender.
void Complain(const online::RelayPlayerPtr& from, std::string_view what) {
    struct Told {
        double since = 0;
        int lines = 0;
    };
    static std::map<std::int32_t, Told> told;
    Told& t = told[from ? from->number : 0];
    if (engine::RealTime() - t.since > 1) t = {engine::RealTime(), 0};
    if (++t.lines <= 10) engine::LogWarning("event from " + (from ? from->userId : "this game") + ": " + std::string(what));
}

void Play(const PlayerEventData& e) {
    PlayingData* sender = PlayingData::OfSeat(e.UserSeat);
    const auto isNew = [&] { return EventGate::isCheckCallBackIndexDtas(e.Event, e.Amount); };
    switch (e.Event) {
        case PlayerEventType::Regis:
            if (PlayerEventManager::onRegister) PlayerEventManager::onRegister(e.Message);
            break;
        case PlayerEventType::RoomInfomation: EventRenderManager::RoomSetup::Callback(); break;
        case PlayerEventType::EndTurn:
            if (isNew()) EventRenderManager::EndTurn::OnCallbackEndTurn(sender, e.Formula, e.Amount);
            break;
        case PlayerEventType::Next:
            if (isNew()) EventRenderManager::EndTurn::OnCallbackNextTurn(sender, e.Formula, e.Amount);
            break;
        case PlayerEventType::PlayerTakeAction:
            if (isNew() || GameSetting::setting().isUnlimitedActionCount) EventRenderManager::TakeAction::Callback(sender, e.Formula, e.Amount);
            break;
        case PlayerEventType::PlayerMove:
            if (isNew()) EventRenderManager::Walk::Callback(sender, e.Formula, e.Amount, {});
            break;
        case PlayerEventType::PlayerChooseGround: EventRenderManager::ChooseGround::Callback(sender, e.Formula); break;
        case PlayerEventType::Update: EventRenderManager::Update::Callback(sender, e.Formula, e.Amount); break;
        case PlayerEventType::Broadcast: EventRenderManager::Broadcast::Callback(e.Message, e.Formula); break;
        case PlayerEventType::Message:
            if (PlayerEventManager::onMessage) PlayerEventManager::onMessage(e.UserSeat, e.Formula);
            break;
        case PlayerEventType::GameOver:
            if (TurnBaseManager* turn = TurnBaseManager::Get(); turn && isNew()) turn->OnEndGame(e.Amount, true, e.Formula);
            break;
        default: break;
    }
}

}  // namespace

void PlayerEventManager::OnPlayerRegister(const std::string& playerID) { Send({.Event = PlayerEventType::Regis, .Message = playerID}); }
void PlayerEventManager::OnBroadcast(const std::string& name, const Service::Formula& f) {
    PlayerEventData data{.Event = PlayerEventType::Broadcast, .Message = name, .Amount = PlayingRoom::TurnRunningNumber.Int()};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnPlayerChooseGround(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::PlayerChooseGround, p, f); }
void PlayerEventManager::OnPlayerTakeAction(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::PlayerTakeAction, p, f); }
void PlayerEventManager::OnPlayerMove(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::PlayerMove, p, f); }
void PlayerEventManager::OnUpdate(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::Update, p, f); }
void PlayerEventManager::OnEndTurn(const PlayingData* p, const Service::Formula& f, std::int32_t turnNumber) {
    PlayerEventData data{.Event = PlayerEventType::EndTurn, .UserSeat = ValidateSeat(p), .Amount = turnNumber};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnNextTurn(const PlayingData* p, const Service::Formula& f) { Send(PlayerEventType::Next, p, f); }
void PlayerEventManager::OnMessage(const PlayingData* p, const Service::Formula& f) {
    PlayerEventData data{.Event = PlayerEventType::Message, .UserSeat = ValidateSeat(p)};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnSetupRoom(const PlayingData* p, const Service::Formula& f) {
    PlayerEventData data{.SenderEvent = DeviceSide::Server, .Event = PlayerEventType::RoomInfomation, .UserSeat = ValidateSeat(p), .Amount = PlayingRoom::TurnRunningNumber.Int()};
    data.Formula.AddFormulas(f);
    Send(std::move(data));
}
void PlayerEventManager::OnGameOver(std::int32_t winner, std::string_view caseOfWin) {
    PlayerEventData data{.Event = PlayerEventType::GameOver, .Amount = winner};
    data.Formula.AddFormula("winner", winner);
    data.Formula.AddFormula("case_of_win", caseOfWin);
    Send(std::move(data));
}

void PlayerEventManager::ReturnMessage(std::string_view text, const online::RelayPlayerPtr& from) {
    if (text.size() > mostBytes) return Complain(from, "too large");
    PlayerEventData data = PlayerEventData::PushStringToData(text);
    if (data.Event == PlayerEventType::none) return Complain(from, "no event");
    if (const std::string_view refusal = EventGate::Refusal(data, from); !refusal.empty()) return Complain(from, std::string(core::NameOf(data.Event)) + ": " + std::string(refusal));
    // An event may be sent, and offline played, while another plays.
    PlayerEventData outer = std::exchange(m_Callback, std::move(data));
    const std::int32_t outerDerived = std::exchange(derived, 0);
    const PlayerEventData playing = m_Callback;
    try {
        Play(playing);
    } catch (const std::exception& e) {
        Complain(from, std::string(core::NameOf(playing.Event)) + ": " + e.what());
    }
    m_Callback = std::move(outer);
    derived = outerDerived;
}

std::int32_t PlayerEventManager::ValidateSeat(const PlayingData* player) { return player ? player->userSeat() : -1; }
const PlayerEventData& PlayerEventManager::Playing() { return m_Callback; }
std::string PlayerEventManager::DerivedID(std::string_view kind, std::int32_t place) {
    return m_Callback.Uni + '-' + std::string(kind) + '-' + std::to_string(place) + '-' + std::to_string(derived++);
}
