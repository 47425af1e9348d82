/*
 * Carries a match over a broken connection. InitArena has a seat held, after which
 * OnErrorNetworking leads to StartReconnect, where two slots of RoomConnect are borrowed and
 * Attempt repeats itself by timer. Success, timeout and a lost seat all end in StopRecontent,
 * which gives the slots back through Forget; outside the menu it then watches for the room, and
 * ConnectToArena resumes the match. The flags and the named timers are shared state, which
 * CloseArena clears.
 */
#include "match/relay/Reconnect.h"

#include "engine/Log.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
#include "match/event/Broadcast.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"
#include "match/view/MatchDoors.h"
#include "player/analytics/EngineAnalytics.h"

namespace {

constexpr float retryEvery = 3, lookEvery = 0.1f, longest = 60;
constexpr std::string_view againTimer = "recontent", timeoutTimer = "recontent-timeout", roomTimer = "recontent-room",
                           broadcast = "reconnect";

RoomConnect::callback connectFinish, joinedFinish;  // what the slots held before

bool IsInMenu() { return Manager::gameState == Manager::GameState::mainmenu; }

// Outside the menu StopRecontent leaves the watch for the room running, so entering it later still
// resumes the match.
void GiveUp() {
    EngineAnalytics::TimeStatistics::OnReconnectTimeout();
    Reconnect::StopRecontent();
    MatchDoors::Get().reconnectSign.timedOut();
}

void Attempt() {
    // Set before the seat is checked: GiveUp ends in Forget, which hands the slots back only while
    // this is true.
    Reconnect::isReconnecting = true;
    online::RelayLink& link = RoomConnect::Link();
    if (link.IsSeatLost() && !IsInMenu()) return GiveUp();
    const bool isStarted = IsInMenu() ? link.Reconnect() : link.ReconnectAndRejoin();
    engine::LogInfo("Reconnect:" + std::string(link.StateName()) + (isStarted ? "" : ", no connection yet"));
    Service::Timmer::Wait(retryEvery, Attempt, true)->ID = againTimer;
}

void CountDown() {
    const auto timer = Service::Timmer::Wait(longest, GiveUp, true);
    timer->ID = timeoutTimer;
    // Cut to whole seconds: at a runtime of 12.4 the rest is 60 - 12.4 = 47.6, and the sign gets
    // 47.
    timer->RealtimeUpdate = [](float runtime) { MatchDoors::Get().reconnectSign.count(std::int32_t(longest - runtime)); };
}

// The room may be entered long after the last attempt began.
void WaitForRoom() {
    Service::Timmer::StopAndDeleteAll(roomTimer);
    Service::Timmer::WaitInfinity(
        lookEvery, nullptr,
        [](AddOn::Timmer& t) {
            if (!RoomConnect::inRoom()) return;
            MatchDoors::Get().reconnectSign.close();
            t.StopAndDelete();
            Reconnect::ConnectToArena();
        },
        true)->ID = roomTimer;
}

// The exchange lets the slots be restored once per reconnect; a second call would overwrite them
// with the emptied copies.
void Forget() {
    if (std::exchange(Reconnect::isReconnecting, false)) {
        RoomConnect::OnJoinedFinish = std::exchange(joinedFinish, {});
        RoomConnect::OnConnectToMasterFinish = std::exchange(connectFinish, {});
    }
    for (const std::string_view id : {againTimer, timeoutTimer, roomTimer}) Service::Timmer::StopAndDeleteAll(id);
}

}  // namespace

void Reconnect::InitArena() {
    if (GameSetting::setting().IsOffline() || !RoomConnect::inRoom()) return;
    IsActive = true;
    RoomConnect::Link().SetHold(std::chrono::milliseconds(GameSetting::setting().waittingPlayerTtl));
    EventRenderManager::Broadcast::Add(std::string(broadcast), ArenaManager::Instant, [](const Service::Formula& f) {
        engine::LogInfo("back again: seat " + std::to_string(f[EventKey::playerID].ValueInt()));
    });
}

void Reconnect::CloseArena() {
    IsActive = isAway = isBack = false;
    Forget();
    EventRenderManager::Broadcast::Remove(broadcast);
}

void Reconnect::OnErrorNetworking(const callback& otherwise) { IsActive ? StartReconnect() : otherwise(); }
void Reconnect::OnDisconnected(const online::RelayPlayerPtr&, const callback& tell) { tell(); }
void Reconnect::OnRoomError(const callback& tell) {
    if (RoomConnect::m_isJoinedRoom && !IsActive) tell();
}

void Reconnect::StartReconnect() {
    if (isReconnecting) return;
    isAway = true;
    if (ArenaManager::isReady) ArenaManager::Instant->OnLineBroken();
    else EventOrder::Break();  // the room's values will be newer than the events that wait here
    // Both slots are emptied so that the functions in them don't run during the reconnect. One
    // then gets StopRecontent: in the menu reaching the lobby is enough, elsewhere the room must
    // be joined.
    joinedFinish = std::exchange(RoomConnect::OnJoinedFinish, {});
    connectFinish = std::exchange(RoomConnect::OnConnectToMasterFinish, {});
    (IsInMenu() ? RoomConnect::OnConnectToMasterFinish : RoomConnect::OnJoinedFinish) = StopRecontent;
    MatchDoors::Get().reconnectSign.open([] {
        StopRecontent();
        MatchDoors::Get().restartGame();
    });
    EngineAnalytics::TimeStatistics::OnDisconnect();
    EngineAnalytics::TimeStatistics::OnReconnect();
    // Started before the first attempt, which may give up at once: Forget must find this timer to
    // stop it, or GiveUp would run again after 60 s.
    CountDown();
    Attempt();
}

void Reconnect::StopRecontent() {
    Forget();
    if (IsInMenu()) MatchDoors::Get().reconnectSign.close();
    else WaitForRoom();
}

void Reconnect::ConnectToArena() {
    isAway = false;
    if (!ArenaManager::Instant || !PlayingData::player) return;
    EngineAnalytics::TimeStatistics::OnReconnectSucceed();
    EventRenderManager::Broadcast::Call(std::string(broadcast), Service::Formula(EventKey::playerID, PlayingData::player->userSeat()));
    // Marked before OnReturn, so that code called there already finds IsBack true.
    OnMissed();
    ArenaManager::Instant->OnReturn();
}
