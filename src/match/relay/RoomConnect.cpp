/*
 * Connects the game to the relay through one object, which owns the queue and listens to the link;
 * the static methods reach it through `m`. OnHandleJoinToRoom waits for the master, fills the
 * callback slots and then searches, joins or creates. The answer comes back later as a report:
 * OnJoinedRoom runs the joined slot, OnOperationResponse handles a refusal. Changed room values
 * pass through the queue before the registered handlers, and a line that breaks in a room goes to
 * Reconnect. UseLink has to come first, since Link and queue need `m` to be set.
 */
#include "match/relay/RoomConnect.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/text/UniKey.h"
#include "foundation/time/GameService.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/event/PlayerEventManager.h"
#include "match/relay/MatchmakingService.h"
#include "match/relay/PhotonViewClient.h"
#include "match/relay/Reconnect.h"
#include "match/view/MatchDoors.h"
#include "player/api/GameApiOperator.h"

using wire::relay::Code;
using wire::relay::Lobby;

namespace {

bool isLossTold = false;  // until the next Connect

void RoomError(const std::string& type, const std::string& info) { MatchDoors::Get().roomError(type, info); }

// Into a room that others create to play again: it may not exist yet.
RoomConnect::callbackFail TryAgain(const RoomConnect::Ticket& ticket, RoomConnect::callback onexit) {
    constexpr int attempts = 8;
    constexpr float apart = 2;  // seconds
    return [ticket, onexit = std::move(onexit), left = attempts](const online::OperationResponse&) mutable {
        if (left == 0) return onexit ? onexit() : void();
        engine::LogInfo("RetryCount : " + std::to_string(--left));
        Service::Timmer::Wait(apart, [ticket] { RoomConnect::Join(ticket->roomname); });
    };
}

}  // namespace

// ---- The connection

void RoomConnect::UseLink(std::shared_ptr<online::RelayLink> to, std::function<std::string()> signIn) {
    CloseLink();
    m = Service::Tools::gameservice()->Add<RoomConnect>();
    m->Begin(std::move(to), std::move(signIn));
}

void RoomConnect::CloseLink() {
    if (m) engine::Destroy(m.Get());
}

void RoomConnect::Begin(std::shared_ptr<online::RelayLink> to, std::function<std::string()> signIn) {
    link = std::move(to);
    token = std::move(signIn);
    m_queue = std::make_unique<RoomQueue>(*link);
    RoomKey::line = m_queue.get();
    link->callNames = {"Callback"};
    link->AddViewTemplate(PhotonViewClient::templateName, PhotonViewClient::Make);
    Listen(link.get());
}

void RoomConnect::Removed() {
    Listen(nullptr);
    // A new instance may already have put its own queue here; then `line` and `send` belong to it
    // and stay as they are.
    if (RoomKey::line != m_queue.get()) return;
    RoomKey::line = nullptr;
    PlayerEventManager::send = {};
}

void RoomConnect::Connect(callback connected, callback failed) {
    isLossTold = false;
    OnConnectToMasterFinish = std::move(connected);
    OnConnectToMasterFailed = std::move(failed);
    if (!m) return;
    // No connection is made in this case, so no report would run the slot; it is run here, before
    // Connect returns.
    if (isConnected()) return OnConnectToMasterFinish ? OnConnectToMasterFinish() : void();
    ZarnikSetting::BuildVersionData& build = ZarnikSetting::Instance().BuildData();
    if (build.SelfHosting)
        m->link->Connect(build.ServerAddress + ':' + std::to_string(build.ServerPort), std::string(core::NameOf(build.CloudRegionCode)),
                         m->token());
    else m->link->Connect(ZarnikSetting::Instance().IsChina() ? build.PhotonChinaAppID : build.PhotonAppID, "", m->token());
}

// Runs `then` once the link is on the master and ready, looking again each frame without a time
// limit; without `m` it is never run.
void RoomConnect::OnVerifyJointToMaster(callback then) {
    if (m) m->Run(m->WaitForMaster(std::move(then)));
}
engine::Routine RoomConnect::WaitForMaster(callback then) {
    while (!(link->IsOnMaster() && link->IsReady())) co_await engine::FrameEnd();
    then();
}

void RoomConnect::Step() { m_queue->Step(engine::GameStep()); }

void RoomConnect::FocusChanged(bool hasFocus) {
    const bool isWaiting = Manager::gameState == Manager::GameState::mainmenu || Manager::gameState == Manager::GameState::waitingroom;
    if (!hasFocus || isConnected() || ArenaManager::isReady || GameSetting::setting().IsOffline() || !isWaiting) return;
    if (std::exchange(isLossTold, true)) return;
    engine::LogError("the connection to the relay was lost in the background");
    RoomError("ResumeLoseConnect", "lose-disconnect");
}

// ---- Entering a room

void RoomConnect::OnHandleJoinToRoom(const Ticket& ticket, callback onfinish, callback onexit, callbackFail onfail) {
    // These two don't go to the relay from here, and the three callbacks are dropped.
    if (ticket->joinType == JoinType::offline || ticket->joinType == JoinType::tryhero) return MatchDoors::Get().startOffline(ticket);
    const bool isStanding = ticket->joinType == JoinType::joinbyroomname && ticket->IsInvite;  // its host is there: a refusal is final
    if (ticket->permission == RoomPermission::Replay && !isStanding) {
        // CreatedRoom then calls JoinOrCreateRoom rather than CreateRoom, and a refusal leads to
        // TryAgain instead of the caller's onfail.
        ticket->joinOrCreated = true;
        onfail = TryAgain(ticket, onexit);
    }
    engine::LogInfo("OnHandleJoinToRoom : " + std::string(core::NameOf(ticket->joinType)));
    OnVerifyJointToMaster([=] {
        // Filled only after the wait: JoinSetup puts onexit in the slot that OnJoinedLobby runs,
        // so an arrival in the lobby before this point could run it too early.
        JoinSetup(onfinish, onexit, onfail);
        // An invited party member with a room name joins that room; the same ticket with an empty
        // name goes on to CreatedRoom.
        const bool isGuest = ticket->joinType == JoinType::party && ticket->IsInvite && !ticket->roomname.empty();
        if (ticket->joinType == JoinType::join) MatchmakingService::Matchmaking(ticket);
        else if (ticket->joinType == JoinType::joinbyroomname || isGuest) Join(ticket->roomname);
        else CreatedRoom(ticket);
    });
}

void RoomConnect::OnStopJoinToRoom() { MatchmakingService::StopMatchmaking(); }

void RoomConnect::JoinSetup(callback joined, callback exit, callbackFail fail) {
    OnJoinedFinish = std::move(joined);
    OnConnectToMasterFinish = std::move(exit);
    OnJoinFail = std::move(fail);
}

void RoomConnect::JoinRandom(const Ticket& ticket, const std::string& filter, bool isLastTry) {
    // Only the last round carries options for a new room. In earlier ones a search that finds
    // nothing is answered with noneFound, which OnOperationResponse passes to FindNotFoundRoom.
    const auto own = isLastTry ? MatchmakingService::OnCreate(*ticket) : std::nullopt;
    if (isLastTry && !own) return;
    OnVerifyJointToMaster([=] {
        if (!m->link->JoinRandomRoom({.lobby = Lobby::customSqlLobby,
                                      .maxPlayers = ticket->maxSeat(),
                                      .filter = filter,
                                      .expectedUsers = ticket->expectusers,
                                      .orCreate = own}))
            RoomError("CreatedRoom", "joinrandomroom");
    });
}

void RoomConnect::Join(const std::string& roomname) {
    // The name is captured as a copy, since the wait may outlast the caller's string.
    OnVerifyJointToMaster([roomname] { m->link->JoinRoom(roomname); });
}

void RoomConnect::CreatedRoom(const Ticket& ticket) {
    const auto options = MatchmakingService::OnCreate(*ticket);
    if (!options) return;
    OnVerifyJointToMaster([ticket, options = *options] {
        if (ticket->joinOrCreated && !m->link->JoinOrCreateRoom(options)) RoomError("CreatedRoom", "joinorcreateroom");
        if (!ticket->joinOrCreated && !m->link->CreateRoom(options)) RoomError("CreatedRoom", "createroom");
    });
}

bool RoomConnect::CreatedOfflineRoom(const Ticket& ticket) {
    const auto options = MatchmakingService::OnCreate(*ticket);
    if (!options) return false;
    PlayModeData::SetupCurrentPlayModeData(ticket->modeData);
    for (const online::Change& c : options->properties) RoomKey(c.key).Set(c.value);
    return true;
}

// `left` is run in one of three ways: on the relay's report if LeaveRoom succeeds, through a
// direct call of OnLeftRoom if it returns false, and right here without a connection object.
void RoomConnect::ExitLobby(callback left) {
    m_isJoinedRoom = false;
    if (m) queue().Forget();
    if (m && m->link->LeaveRoom()) {
        OnLeaveRoom = std::move(left);
        return;
    }
    engine::LogInfo("ExitLobby : OutRoom on DisbleRoom !");
    OnLeaveRoom = std::move(left);
    if (m) return m->OnLeftRoom();  // the relay won't report it
    if (const callback f = std::exchange(OnLeaveRoom, {})) f();
}

void RoomConnect::LeaveRunningMatch() {
    const online::RelayRoom* here = inRoom() ? Room() : m ? m->link->HeldRoom() : nullptr;
    if (!here) return;
    // A copy, because `here` points into the link, which gives the room up in ExitLobby.
    const online::RelayRoom room = *here;
    if (Reconnect::IsAway()) MatchDoors::Get().reconnectSign.close();  // the connection broke as the player left: there is no way back
    Reconnect::CloseArena();  // the seat is not held
    ExitLobby({});
    // Has to follow ExitLobby, which tells the queue to forget the room.
    queue().Remember(room);
}

void RoomConnect::CloseAndPlay() {
    if (!inRoom()) return;
    PlayingRoom::SetVisible(false);
    m->link->SetOpen(false);
}

void RoomConnect::SetRealtime() {
    if (m && queue().InRoom()) queue().SetRealtime();  // also while disconnected
}

void RoomConnect::Clean() {
    // OnLeaveRoom is left out: a leave may still be waiting for the report that runs it.
    OnConnectToMasterFinish = OnConnectToMasterFailed = OnJoinedFinish = {};
    OnJoinFail = {};
    OnPlayerDisconnected = OnPlayerjoinroomCallback = {};
}

// ---- Reports of the relay

void RoomConnect::OnJoinedLobby() {
    // The slot is kept, so each arrival in the lobby runs it: Connect's function at first, later
    // the onexit that JoinSetup put there.
    if (const callback f = OnConnectToMasterFinish) f();
}

void RoomConnect::OnDisconnected(online::RelayCause cause) {
    m_isJoinedRoom = false;
    m_queue->CleanCustomPropertiesHandle();
    if (cause == online::RelayCause::takenOver) return GameApiOperator::onDuplicateLogin();
    RoomError("DisableConnect", "disconnectCause:" + std::string(core::NameOf(cause)));
    if (const callback f = OnConnectToMasterFailed) f();
}

void RoomConnect::OnJoinedRoom() {
    m_isJoinedRoom = true;
    // If the player's own view is still there, this is a return, and queue and events pick up
    // again. On a first entry a new one is made, whose Start leads to OnPhotonViewEnteredRoom.
    if (link->FindView(link->Player()->number)) {
        m_queue->OnReturn();
        PlayerEventManager::OnReturn();
    } else {
        link->CreateView(PhotonViewClient::templateName);
    }
    MatchmakingService::OnMatching();
    // Run from a copy: in a reconnect this is StopRecontent, which puts the former function back
    // into the slot while it runs.
    if (const callback f = OnJoinedFinish) f();
}

void RoomConnect::OnLeftRoom() {
    m_isJoinedRoom = false;
    m_queue->CleanCustomPropertiesHandle();
    PlayerEventManager::send = {};
    if (const callback f = std::exchange(OnLeaveRoom, {})) f();
}

void RoomConnect::OnPlayerLeftRoom(const online::RelayPlayerPtr& player) {
    m_isJoinedRoom = false;
    engine::LogInfo("player left: " + player->userId);
    Reconnect::OnDisconnected(player, [player] {
        if (const callbackDis f = OnPlayerDisconnected) f(player);
    });
}

void RoomConnect::OnEvent(int code, const std::string& text) {
    if (code != lineBrokeInRoom) return;
    if (text == core::NameOf(online::RelayCause::takenOver)) return GameApiOperator::onDuplicateLogin();
    Reconnect::OnErrorNetworking([text] {
        if (Manager::gameState == Manager::GameState::mainmenu) MatchDoors::Get().restartGame();
        else RoomError("DisableConnect", "errorresponse:" + text);
    });
}

void RoomConnect::OnOperationResponse(const online::OperationResponse& response) {
    if (response.returnCode == 0) return;
    engine::LogInfo("OperationResponse " + std::to_string(response.returnCode));
    // During a search this is the end of a round, not a refusal, so OnJoinFail is not run.
    if (MatchmakingService::isRuning && response.returnCode == std::int32_t(Code::noneFound)) {
        m_isJoinedRoom = false;
        return MatchmakingService::FindNotFoundRoom();
    }
    if (const callbackFail f = OnJoinFail) f(response);
    else MatchDoors::Get().connectError(response);
}

void RoomConnect::OnCall(const std::string&, const std::string& text) { PlayerEventManager::ReturnMessage(text, link->Sender()); }

// The clock counts from the last arrival on: the same for every client, whatever its device says.
void RoomConnect::OnPhotonViewEnteredRoom(const online::RelayView& view) {
    if (!m) return;
    // Events get their way out only when the player's own view has started; OnLeftRoom takes it
    // away again.
    if (view.IsMine()) PlayerEventManager::send = [](const std::string& name, const std::string& text) { queue().AddRPCQueue(name, text); };
    if (const callbackDis f = OnPlayerjoinroomCallback) f(view.Owner());
    queue().roomTime.Init(PlayingRoom::Info::CreatedAt.Long());
    engine::LogInfo("view " + std::to_string(view.Id()) + " entered, room clock " + std::to_string(queue().roomTime.UnixTime()));
}

// ---- Values that changed

void RoomConnect::EavesdropUpdate(callback then) { EavesdropUpdate("eavesdropUpdate", Service::String::UniSimple(4), std::move(then)); }

void RoomConnect::EavesdropUpdate(const std::string& key, const online::Value& value, callback then) {
    // Offline there is no answer to wait for: `then` runs at once and the value is not written.
    if (GameSetting::setting().IsOffline()) return then();
    // The random ending keeps waits for the same key apart, since handlers are stored by name.
    const std::string name = "callback-" + key + '-' + Service::String::UniSimple(4);
    // Registered before the value is set, so the answer can't slip by. With key "a" and value 2, a
    // change of "a" to 1 is passed over; for eavesdropUpdate any value counts.
    AddRoomPropertiesUpdate(name, [=](const online::Changes& changes) {
        for (const online::Change& c : changes)
            if (c.key == key && (c.value == value || key == "eavesdropUpdate")) {
                // This erases the running lambda's own entry; `name` and `then` stay valid because
                // OnRoomPropertiesUpdate calls it from a copy.
                RemoveRoomPropertiesUpdate(name);
                return then();
            }
    });
    RoomKey(key).Set(value);
}

void RoomConnect::AddRoomPropertiesUpdate(const std::string& name, PropertiesHandler handler) {
    if (m) m->m_callbackRoomPropertiesUpdate[name] = std::move(handler);
}
void RoomConnect::RemoveRoomPropertiesUpdate(const std::string& name) {
    if (m) m->m_callbackRoomPropertiesUpdate.erase(name);
}
void RoomConnect::OnRoomPropertiesUpdate(const online::Changes& changes) {
    // The queue takes the changes first, so that handlers reading the room find the new values.
    m_queue->OnRoomPropertiesUpdate(changes);
    const auto handlers = m_callbackRoomPropertiesUpdate;  // they may remove themselves
    // A handler removed by an earlier one in this pass is still called once more.
    for (const auto& [name, handler] : handlers) handler(changes);
}
