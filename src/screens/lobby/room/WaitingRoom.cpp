/*
 * Runs the page of a waiting room from entering to leaving. OnInit clears what the last room left
 * behind and starts to listen; OnLoad waits for the network, the world and the player's own
 * registration, and only then sets isReady. From then on Step checks the room at intervals: each
 * client moves its start along, and the host also sends bots and opens the room to strangers.
 * OnExit leads out, while ReContinueRoom keeps the page and takes it into the next room.
 */
#include "screens/lobby/room/WaitingRoom.h"

#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/language/Phrases.h"
#include "gamedata/match/MapData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/event/Broadcast.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/OwnLoadout.h"
#include "match/player/PlayingModel.h"
#include "match/relay/PhotonViewClient.h"
#include "match/relay/RoomConnect.h"
#include "player/api/BucketGame.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/FlowParts.h"
#include "screens/flow/GameUtility.h"
#include "screens/hud/SamplePlayers.h"
#include "screens/lobby/CloseScreens.h"
#include "screens/lobby/RoomCode.h"
#include "screens/lobby/party/NakamaMatchMakingHandle.h"
#include "screens/lobby/room/RoomCall.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/world/MainWorld.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"
#include "wire/RoomValues.h"

using LaunchType = LaunchMode::LaunchType;

namespace {

constexpr float timeToFade = 1, openForAllAfter = 20, longestEntering = 30;  // seconds

}  // namespace

// ---- entering

WaitingRoom* WaitingRoom::Open(const Ticket& ticket) {
    // The result is null if no page opens, so a caller has to check it.
    WaitingRoom* room = OpenAnew();
    if (room) room->preparingdata = ticket;
    return room;
}

void WaitingRoom::OnInit() {
    isReady = isLeaving = false;
    // Without this, a player known from the last room would count as a repeated registration in
    // the next one and never take a seat.
    registered.clear();
    sinceEntering = 0;
    roomEvent = {};
    start.Reset();
    Manager::gameState = Manager::GameState::waitingroom;
    preparingdata->Update();
    lobbySeat->Init(*this);
    RoomCall::Listen(*this);
    RoomConnect::OnConnectToMasterFinish = {};
    RoomConnect::OnLeaveRoom = engine::Bound(this, [this] { OnRemoved(); });  // until the player leaves on purpose
    RoomConnect::OnPlayerDisconnected = engine::Bound(this, [this](const online::RelayPlayerPtr& gone) {
        if (!IsHere()) return;
        if (start.isStartedGame()) return;  // the match begins without that player
        // A registered player who leaves stops the start. One who never registered was not counted
        // on, so the room is merely checked again. In a rush nobody counts, and OnReadyUpdate()
        // returns at once.
        const bool wasCountedOn = !IsRush() && Playing::PlayingInfo(RoomLine::PlayerIDOf(gone)).isReady();
        if (!wasCountedOn) return start.OnReadyUpdate();
        start.ClearNotPlayerReady();
        RoomCall::RefreshInterface();
    });
    ResourcePage::HideResource();
    panel->alpha = 0;
    // OnLoad waits for this flag. Without a main world, or in a rush, there is no camera move to
    // wait for, and it is true from the beginning.
    isWorldThere = !MainWorld::instand || IsRush();
    if (isWorldThere) return;
    MainWorld::BackgroundObject::OpenBlur(false, MainWorld::BackgroundObject::BlurImg::mainmenu);
    MainWorld::instand->OnWaittingRoom(engine::Bound(this, [this] { isWorldThere = true; }));
}

engine::Routine WaitingRoom::OnLoad() {
    if (!GameSetting::setting().IsOffline()) {  // sample pictures are offline
        co_await engine::Until(PhotonViewClient::IsReady);
        OnOwnerConnect();
        // The player's own isReady is set in TakeSeat(), so this wait ends only after the
        // registration has come back to OnRegisterToLobbyCallback().
        co_await engine::Until([this] { return isWorldThere && IsNetworkAvalible() && PlayingData::player->playingInfo().isReady(); });
    }
    // OnReadyUpdate() below does nothing in a room that isn't ready, so the flag has to come
    // first.
    isReady = true;
    panel->alpha = IsRush() ? 0 : 1;
    // Forgets the last clip, so that the next call plays the opening one even if it was also the
    // last to play.
    stateinterface = {};
    OnHideInterface(false);
    InitChat();
    RefreshHeaderBar();
    lobbySeat->Show();
    readyZone->InitReadyZone(*this);
    // The host's fill bots come in before the first check, which then finds them in their seats.
    bots.SetupAutoAddBot();
    start.OnReadyUpdate();
    FlowParts::Get().screens.RunTutorial();
}

void WaitingRoom::OnOwnerConnect() {
    const PlayingData::Ptr me = PlayingModel::OnCreatedMyPlayingData();
    // Data that is already enabled has been registered and isn't announced again.
    if (!me->playingInfo().isEnable()) PlayerEventManager::OnPlayerRegister(me->m_playerID);
}

void WaitingRoom::OnRegisterToLobbyCallback(const std::string& playingID) {
    // A first registration makes the host send a refresh, and that calls off a start on all
    // clients.
    if (!IsHere() || !registered.insert(playingID).second) return;  // a repeated message would stop every start
    if (PlayingData::player && PlayingData::player->m_playerID == playingID) TakeSeat();
    lobbySeat->UpdateSeat();
    start.OnReadyUpdate();
    RoomCall::RefreshInterface();
}

// Copies what the ticket says into the player's own data: team, party, match and loadout. Runs
// once per room, guarded by the list of registered players.
void WaitingRoom::TakeSeat() {
    Playing::PlayingInfo& me = PlayingData::player->playingInfo();
    PlayingCompact::PreparingData& ticket = *preparingdata;
    me.Update({.isReady = true, .isEnable = true});
    ticket.Update();
    ticket.isBlessing = IsBlessing(ticket);  // a party is among strangers now
    // A team of -1 means no choice, and the player stays undecided.
    if (ticket.userTeam != -1) me.UpdateTeam(ticket.userTeam);
    me.UpdatePartyToken(ticket.partyToken);
    me.UpdateRandomMatchID(ticket.randommatchid);
    PlayingCompact::SetupUserdata(me.playingCompact, ticket);
    // The host takes the drawn map out of its store, so it is used for one room only. Other
    // clients leave theirs where it is.
    if (const auto drawn = IsHost() ? std::exchange(Map::MapData::map_test_online, {}) : nullptr)
        PlayingRoom::RoomMap::SetupMap(drawn->information.Name, drawn->information.X, drawn->information.Y);
    if (ticket.modeData) Bucket::Game::OnEnterLobby(ticket.modeData->ID, RoomConnect::Room()->name);
    NakamaMatchMakingHandle::Get().OnEnterLobby(*this);
}

void WaitingRoom::InitChat() {
    MessagePage::OnClear();
    // The speaker is the player that the relay reports. Lines of the game itself have no speaker.
    MessagePage::Messagecallbacks.push_back(engine::Bound(this, [this](const MessagePage::MessageData& line) {
        if (line.isMarked) return;
        // The link is asked for a sender only inside a room. Without a sender, or a seat for him,
        // no bubble opens.
        const auto from = RoomConnect::inRoom() ? RoomConnect::Link().Sender() : nullptr;
        if (LobbySeatObj* seat = from ? lobbySeat->FindSeatByPhotonID(from->userId) : nullptr) seat->OpenMessage(line.message, line.emo);
    }));
    chatBar->InitChatBar();
}

// ---- what the room is

bool WaitingRoom::IsInRoom(const std::string& userID) {
    // False when no waiting room is open.
    return Instant && std::ranges::any_of(Instant->lobbySeat->lobbySeatObjs, [&](const auto& seat) { return seat->userID() == userID; });
}
// Offline there is no relay to name a host, so this client leads.
bool WaitingRoom::IsHost() { return GameSetting::setting().IsOffline() || RoomConnect::isHost(); }
bool WaitingRoom::IsNetworkAvalible() { return RoomConnect::isConnectedAndReady() && RoomConnect::inRoom() && PlayingData::player; }
// The shared empty data lives as long as the program, so the reference stays valid, and callers
// can read the lobby's flags without a ticket or launch mode.
const LaunchMode::LaunchModeData& WaitingRoom::launchData() const {
    static const LaunchMode::LaunchModeData none;
    return preparingdata && preparingdata->launchmode ? *preparingdata->launchmode : none;
}
// Needs a ticket, unlike IsRush(). Both conditions have to hold: a room joined as a party but
// launched in another mode is no party here.
bool WaitingRoom::IsParty() const {
    return preparingdata->joinType == JoinType::party && launchData().launchType == LaunchType::PARTY;
}
bool WaitingRoom::IsTeamModeHandle() const { return preparingdata->modeData && preparingdata->modeData->TeamActive && !IsParty(); }
bool WaitingRoom::IsRush() const { return preparingdata && preparingdata->IsRecontinue; }

// ---- while it waits

void WaitingRoom::Step() {
    const float step = engine::GameStep();
    sinceEntering += step;
    // Entering may take 30 seconds. Setting the time back to 0 keeps the error from being raised
    // again at every step.
    if (!isReady && IsHere() && sinceEntering > longestEntering && !IsRush() && RoomConnect::inRoom()) {
        sinceEntering = 0;
        ErrorHandle::Photon::RoomError(ErrorHandle::Photon::ErrorType::Timeout, "waitingroom");
    }
    // Steps add up until the interval is reached; with steps of 0.25 and an interval of 1, every
    // fourth call gets through. What lies beyond the interval is dropped.
    if ((update_runtime += step) < GameConfigData::timimg.time_refreshupdate_waitingroom) return;
    update_runtime = 0;
    if (!isReady || !IsHere() || !IsNetworkAvalible()) return;
    // Relies on the network check above, since it asks the room itself.
    const bool isPlaying = PlayingRoom::RoomState() != RoomPlayingState::Lobby || RoomConnect::Room()->flags.holdMs;
    if (!IsRush() && isPlaying && !start.isStartedGame()) {  // the player came too late
        OnExit(true);
        return void(PopupPage::Open(PopupType::Message, {.Message = LanguageTools::LoadDescription("error_roomclosed")}));
    }
    // Runs on every client before the host's part, so whoever becomes host goes on from a current
    // state at the next check.
    start.OnReadyUpdate();
    if (!IsHost()) return;
    bots.OnUpdateAutoAddBot();
    OpenForAll();
}

// Players who play again have the room to themselves for a while, unless it is full and starts by itself.
void WaitingRoom::OpenForAll() {
    // RoomStart counts down only in a public room. A full room that starts by itself therefore
    // opens at once, or its timer would not run before the 20 seconds are over. With a seat free,
    // it stays closed at 8 seconds and opens at 20.
    const bool isComplete = launchData().lobby.isAutoLetgoIFFullPlayer && !lobbySeat->FindSeatEmpty();
    const bool isTooSoon = sinceEntering < openForAllAfter && !isComplete;
    // Only a Replay room goes on from here. Once it is Public, later checks end at this line.
    if (IsRush() || isTooSoon || PlayingRoom::Info::Permission() != RoomPermission::Replay) return;
    for (const RoomKey& key : {PlayingRoom::Info::permission, PlayingRoom::Info::SearchedPermission})
        key.Set(core::NameOf(RoomPermission::Public));
    // KeepOpen() hides a Replay room. It becomes visible only after both keys say Public.
    PlayingRoom::SetVisible(true);
    RoomCall::UpdateRoom();
}

void WaitingRoom::RefreshHeaderBar() {
    preparingdata->Update();
    const PlayModeData* mode = preparingdata->modeData;
    headerBar.ui_textRoomname->text = mode ? Phrases::About(launchData().Name(), mode->Name()) : launchData().Name();
    // Before there is a room on the relay, the name on the ticket stands in.
    headerBar.ui_textCode->text = RoomConnect::Room() ? RoomConnect::Room()->name : preparingdata->roomname;
    const std::string& code = headerBar.ui_textCode->text;  // that of a party that plays on can't be typed
    // The code is shown only if RoomCode() gives it back unchanged.
    headerBar.t_roomData->SetActive(launchData().lobby.isShowRoomCode && code == RoomCode(code));
    custom->GetNode()->SetActive(launchData().launchType == LaunchType::CASUAL);
    custom->Reinit();
    // OnSetting() calls this function without a check, so the button must be hidden when it isn't
    // set.
    headerBar.settings->SetActive(bool(FlowParts::Get().screens.OpenSettings));
}

// Called at every check of the room, so a clip that is already the current one must not start
// again.
void WaitingRoom::OnHideInterface(bool isHide) {
    const std::string_view clip = isHide ? "close-waitingroom" : "open-waitingroom";
    if (std::exchange(stateinterface, clip) == clip) return;
    anim->Stop();
    anim->Play(clip);
}

void WaitingRoom::OnCopyCode() {
    engine::GetDevice().writeClipboard(headerBar.ui_textCode->text);
    PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("help_copied")});
}
void WaitingRoom::OnSetting() { FlowParts::Get().screens.OpenSettings(SettingTools::SettingMode::ingame); }
// Nothing changes here yet; this client too waits for the message to come back.
void WaitingRoom::OnMatchingCancel() { RoomCall::CancelMatching(); }

// ---- leaving

void WaitingRoom::OnExitWaittingRoom() {
    PopupPage::Open(PopupType::Confirm, {.Message = LanguageTools::LoadName("room_exit_confirm"),
                                         .ButtonText = LanguageTools::LoadName("yes"),
                                         .Confirm = engine::Bound(this, [this] { OnExit(false); })});
}

// A player who hasn't registered goes by the ID on the relay.
void WaitingRoom::Kick(const std::string& id) {
    // Every client hears "kick", but only the host acts, and not once the seats are being dealt.
    if (id.empty() || !IsHost() || start.isStartFlowing()) return;
    engine::LogInfo("Host Kick:" + id);
    const LobbySeatObj* seat = lobbySeat->FindSeatByPlayingID(id);
    if (!seat) seat = lobbySeat->FindSeatByPhotonID(id);
    // A bot is taken from the bot list. A player is put on the list of removed players under the
    // ID on the relay, whichever ID was given.
    if (seat) seat->m_isBot ? bots.DesBot(id) : Remove(seat->m_photonID);
}

void WaitingRoom::Remove(const std::string& userID) {
    const RoomKey key{std::string(wire::relay::removedPlayers)};
    std::vector<std::string> removed = key.List();
    // The host may ask for the same silent player at several checks; an ID already listed isn't
    // written again.
    if (std::ranges::count(removed, userID)) return;
    removed.push_back(userID);
    key.SetList(removed);
}

void WaitingRoom::LetIn(const std::string& userID) {
    const RoomKey key{std::string(wire::relay::removedPlayers)};
    std::vector<std::string> removed = key.List();
    // The host check comes first, and erase() gives the number of removed entries, so the list is
    // written only if the player was on it.
    if (IsHost() && std::erase(removed, userID)) key.SetList(removed);
}

void WaitingRoom::OnRemoved() {
    if (!IsHere()) return;
    OnExit(false);
    PopupPage::Open(PopupType::Message, {.Message = LanguageTools::LoadName("room_kicked")});
}

// Only the first call counts. It stops a start that is under way.
void WaitingRoom::OnExit(bool isForce) {
    // OnInit() sets this back for the next room.
    if (std::exchange(isLeaving, true)) return;
    // Step() stops checking the room from here on, also during the second in which the page fades.
    isReady = false;
    start.Reset();
    lobbySeat->StopLetGo();
    if (roomEvent.OnCloseLobby) roomEvent.OnCloseLobby();
    chatBar->OnCloseExit();
    MessagePage::OnClear();
    CloseWhatLiesOver(*this);
    OnHideInterface(true);
    Sound::Play(Sound::Playlist().sfx_player_exit_room);
    // A forced exit doesn't wait for the closing clip.
    if (isForce) return Leave();
    Service::Timmer::Wait(timeToFade, GetNode(), [this] { Leave(); });
}

void WaitingRoom::Leave() {
    // After a failed ReContinueRoom() the curtain is still closed, and has to open or it would
    // stay over the menu.
    if (LoadingPage::IsCovering()) LoadingPage::Outer().OnOpenScreen(false, {});
    GameUtility::ExitRoom(!MainMenuPage::Instant);
    ClosePage();  // the menu comes back by itself
}

void WaitingRoom::OnClose() { start.Reset(); }

// ---- on into the next room

void WaitingRoom::ReContinueRoom() {
    // OnInit() adds the handlers again, so those of the old room go first.
    EventRenderManager::Broadcast::RemoveAll();
    start.Reset();
    // Keeps Step() from checking the room, and from adding bots, between the two rooms.
    isReady = false;
    const auto failed = engine::Bound(this, [this] {
        ErrorHandle::Photon::RoomError(ErrorHandle::Photon::ErrorType::Timeout, "partycontinue");
        OnExit(true);
    });
    // Each step waits for the one before: the curtain closes, the old room is left, the players'
    // data is cleared, and only then does the player join with the same ticket. Clearing earlier
    // would take the data away while the old room is still there.
    LoadingPage::Outer().OnCloseScreen(engine::Bound(this,
                                                     [this, failed] {
                                                         RoomConnect::Clean();
                                                         RoomConnect::ExitLobby(engine::Bound(this, [this, failed] {
                                                             PlayingData::OnClearAll();
                                                             RoomConnect::OnHandleJoinToRoom(
                                                                 preparingdata, engine::Bound(this, [this] { onInit(); }), failed, {});
                                                         }));
                                                     }),
                                       {LoadingPage::Option::Loading, LoadingPage::Option::Tips});
}

// ---- pictures

std::vector<Page::Sample> WaitingRoom::GetSamples() {
    const auto fill = [this](const std::string& mode, JoinType join, LaunchType launch, std::size_t people) {
        SeatSamplePlayers();
        preparingdata = PlayingCompact::CurrentPreparingData;
        preparingdata->modeData = PlayModeData::GetPlayModeData(mode);
        preparingdata->launchmode = LaunchMode::Find(launch);
        preparingdata->joinType = join;
        preparingdata->roomname = "PANDA";
        PlayModeData::SetupCurrentPlayModeData(preparingdata->modeData);
        PlayingRoom::RoomMap::SetupMap("green_2", 0, 0);
        lobbySeat->occupants = [people] {
            std::vector<LobbySeat::Occupant> all;
            // With 4 ready players and a limit of 2, the first two sit down. The list is empty
            // only for the first, which sets him apart from the others.
            for (const PlayingData* player : PlayingData::Ready())
                if (all.size() < people) all.push_back({player->m_playerID, player->m_playerID, false, all.empty(), player->isSelf()});
            return all;
        };
        MainWorld::Open();
    };
    const auto count = [this, fill] {
        fill("mode_ffa", JoinType::created, LaunchType::CASUAL, 4);
        Service::Timmer::Wait(1, GetNode(), [this] {
            // Already() is accepted straight from waiting, so no host has to deal first. The empty
            // callback keeps the count-down from opening the arena.
            start.Already();
            lobbySeat->LetGo([] {});
        });
    };
    const auto talk = [this, fill] {
        fill("mode_team", JoinType::created, LaunchType::CASUAL, 3);
        Service::Timmer::Wait(1, GetNode(), [this] {
            // Needs at least two sample players, and shows one on each team.
            PlayingData::players[0]->playingInfo().UpdateTeam(0);
            PlayingData::players[1]->playingInfo().UpdateTeam(1);
            lobbySeat->UpdateSeat();
            lobbySeat->lobbySeatObjs[1]->OpenMessage("Same team?", -1);
        });
    };
    const auto open = [this, fill](const char* mode, std::size_t people, std::function<void()> menu) {
        fill(mode, JoinType::created, LaunchType::CASUAL, people);
        Service::Timmer::Wait(0.9f, GetNode(), std::move(menu));
    };
    // The seat is looked up when the menu opens, not when this list is built.
    const auto seat = [this](std::size_t index) { return lobbySeat->lobbySeatObjs[index].Get(); };
    // Nothing is set up until an entry is run. The helpers are captured by value, because the
    // entries outlive this function.
    return {{"friends", talk},
            {"full", [fill] { fill("mode_ffa", JoinType::created, LaunchType::CASUAL, 4); }},
            {"islands", [this, open] { open("mode_ffa", 4, [this] { custom->onOpen_map(); }); }},
            {"seat", [open, seat] { open("mode_team", 4, [seat] { seat(1)->dropDown_playerSeat->Open(); }); }},
            {"team", [open, seat] { open("mode_team", 4, [seat] { seat(3)->dropDownteam->Open(); }); }},
            {"free", [open, seat] { open("mode_duel", 1, [seat] { seat(1)->OpenFillPlayer(); }); }},
            {"ranked", [fill] { fill("mode_ffa", JoinType::join, LaunchType::COMPETE, 2); }},
            {"party", [fill] { fill("mode_team", JoinType::party, LaunchType::PARTY, 1); }},
            {"countdown", count}};
}
