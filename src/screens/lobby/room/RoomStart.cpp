#include "screens/lobby/room/RoomStart.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/PlayModeData.h"
#include "match/bots/BotSystem.h"
#include "match/player/PlayingModel.h"
#include "match/relay/RoomConnect.h"
#include "player/api/BucketGame.h"
#include "player/api/BucketUserData.h"
#include "screens/flow/GameUtility.h"
#include "screens/lobby/CloseScreens.h"
#include "screens/lobby/room/RoomCall.h"
#include "screens/lobby/room/TeamTools.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "ui/overlays/LoadingPage.h"

namespace {

constexpr float waitLetGoAllPlayerReady = 3;         // seconds that a full room waits
constexpr float patience = 15, longestSilence = 30;  // for players who come and never register

}  // namespace

// Allows only valid transitions. CallOff() leads back to waiting.
bool RoomStart::Go(State next) {
    const bool isNext = [&] {
        switch (next) {
            case State::letGo: return state == State::waiting;
            case State::full: return state != State::full && state < State::starting;  // also when a seat is free again
            case State::dealing: return state == State::full;
            case State::starting: return state == State::dealt;
            default: return state != State::playing;  // the host has said so
        }
    }();
    if (isNext) state = next;
    return isNext;
}

// ---- letting go

void RoomStart::OnLetGo() {
    if (!WaitingRoom::IsHost() || PlayingRoom::isLetgo.Flag() || !IsCanLetgo() || !Go(State::letGo)) return;
    Sound::Play(Sound::Playlist().sfx_room_letgo_onReady);
    PlayingRoom::isLetgo.Set(true);
    room.OnHideInterface(true);
    RoomConnect::EavesdropUpdate(engine::Bound(&room, [this] {
        if (state != State::letGo) return;  // called off meanwhile
        Go(State::full);
        if (room.roomEvent.OnMatchMaking) room.roomEvent.OnMatchMaking();
    }));
}

bool RoomStart::IsCanLetgo() const {
    if (room.IsParty()) return room.roomEvent.IsReadyToFinding && room.roomEvent.IsReadyToFinding();
    if (RoomConnect::players().size() <= 1 && PlayingRoom::Bot::Counts() == 0) return false;  // nobody to play with
    return !room.IsTeamModeHandle() || TeamTools::isThisRoomTeamReadyToPlay();
}

bool RoomStart::IsSearching() const {
    return PlayingRoom::isLetgo.Flag() && !isStartFlowing() && room.launchData().lobby.isCancelMatchmaking;
}

void RoomStart::OnReadyUpdate() {
    if (!room.IsReady() || room.IsRush()) return;
    room.lobbySeat->UpdateSeat();
    UpdateAutoLetgo();
    if (WaitingRoom::IsHost()) Lead();
    room.OnHideInterface(PlayingRoom::isLetgo.Flag() || state == State::letGo || isStartFlowing());
    room.readyZone->Refresh();
}

// What the host does at each check of the room.
void RoomStart::Lead() {
    const bool isLookingForOthers = room.IsParty() && PlayingRoom::isLetgo.Flag();
    if (state == State::letGo || state >= State::starting || isLookingForOthers || IsAnybodySilent()) return;
    if (state == State::waiting || room.IsParty() || !IsCanLetgo()) {
        if (isStartFlowing()) RoomCall::RefreshInterface();
        return ClearNotPlayerReady();
    }
    if (isStartFlowing() && room.lobbySeat->FindSeatEmpty()) Go(State::full);  // a player who had not registered has left
    if (Go(State::dealing)) {
        room.bots.FillUp();
        RoomConnect::CloseAndPlay();
        RoomCall::Already();
    }
    if (state == State::dealt && room.lobbySeat->IsUserSeatAllPlayerReadyToPlay() && Go(State::starting)) RoomCall::StartArena();
}

// Players who never register lose their place, and sooner if everybody else waits for them.
bool RoomStart::IsAnybodySilent() {
    const bool isInTheWay = state != State::waiting || !room.lobbySeat->FindSeatEmpty();
    bool isAnybody = false;
    for (const auto& seat : room.lobbySeat->lobbySeatObjs) {
        if (!seat->IsSilentFor(isInTheWay ? patience : longestSilence)) continue;
        isAnybody = true;
        WaitingRoom::Remove(seat->m_photonID);
    }
    return isAnybody;
}

// Starts a full public room after a while. Every client runs this timer, so that a new host can go on.
void RoomStart::UpdateAutoLetgo() {
    const bool isFull = PlayingRoom::Info::Permission() == RoomPermission::Public && room.launchData().lobby.isAutoLetgoIFFullPlayer &&
                        room.lobbySeat->CountReady() == PlayingSetting::maxplayer();
    if (!isFull) {
        if (timeAutoLetgo) timeAutoLetgo->StopAndDelete();
        if (!PlayingRoom::isLetgo.Flag() && state == State::full) state = State::waiting;
        return;
    }
    if (timeAutoLetgo || state != State::waiting) return;
    timeAutoLetgo = Service::Timmer::Wait(waitLetGoAllPlayerReady, room.GetNode(), [this] {
        Sound::Play(Sound::Playlist().sfx_room_letgo_onAllReady);
        Go(State::full);
    });
}

// ---- back to waiting

void RoomStart::ClearNotPlayerReady() {
    if (state >= State::starting) return;  // "startarena" is under way to all
    CallOff();
    room.lobbySeat->StopLetGo();
    if (!WaitingRoom::IsHost()) return;
    if (PlayingRoom::isLetgo.Flag()) PlayingRoom::isLetgo.Set(false);
    KeepOpen();
}

// Opens the room again as it was created.
void RoomStart::KeepOpen() {
    const online::RelayRoom* here = RoomConnect::Room();
    if (!here || room.IsRush()) return;
    const bool isVisible = PlayingRoom::Info::Permission() != RoomPermission::Replay && !room.IsParty();
    if (!here->flags.isOpen) RoomConnect::Link().SetOpen(true);
    if (here->flags.isVisible != isVisible) RoomConnect::Link().SetVisible(isVisible);
}

void RoomStart::Reset() {
    CallOff();
    if (timeAutoLetgo) timeAutoLetgo->StopAndDelete();
}

void RoomStart::CallOff() {
    state = State::waiting;
    if (audioOnLetgo) engine::Destroy(audioOnLetgo.Get());
}

// ---- into the arena

void RoomStart::Already() {
    if (!Go(State::dealt)) return;
    if (WaitingRoom::IsHost()) {
        BotSystem::InitBotPlayer();  // a player may have taken the seat of a bot
        GameUtility::HostSetupSeatAllPlayer();
    }
    room.OnHideInterface(true);
    room.lobbySeat->LockAndPlay();
    if (!audioOnLetgo) audioOnLetgo = Sound::CreatedAudio(Sound::Playlist().sfx_room_letgo_stayEffect, 0, true, room.GetNode());
}

void RoomStart::StartArena() {
    if (!Go(State::playing)) return;
    PlayingCompact::PreparingData& ticket = *room.preparingdata;
    ticket.Update();  // the host may have chosen another island
    PlayingCompact::SetupUserdata(PlayingData::player->playingInfo().playingCompact, ticket);
    Manager::gameState = Manager::GameState::arenaloading;
    room.chatBar->OnCloseExit();
    CloseWhatLiesOver(room);
    PlayingModel::OnCreatedOtherAllPlayingData();
    room.lobbySeat->LetGo([this] { OpenArena(); });
}

void RoomStart::OpenArena() {
    if (timeAutoLetgo) timeAutoLetgo->StopAndDelete();
    if (audioOnLetgo) engine::Destroy(audioOnLetgo.Get());
    using enum LoadingPage::Option;
    LoadingPage::Outer().OnCloseScreen(engine::Bound(&room, [this] { OnCovered(); }), {Loading, Player, Tips});
    Bucket::UserData::Save(false);
}

void RoomStart::OnCovered() {
    if (!room.IsHere()) return;  // the player has left meanwhile
    const WaitingRoom::Ticket ticket = room.preparingdata;
    Bucket::Game::OnStartGame(ticket->ucharacter.CharacterID, ticket->isBlessing, PlayingData::players, ticket);
    RoomConnect::OnPlayerDisconnected = {};
    CloseScreens();  // before the match opens its own
    GameUtility::StartArena(ticket);
}
