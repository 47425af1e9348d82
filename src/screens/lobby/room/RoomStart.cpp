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

constexpr float waitLetGoAllPlayerReady = 3;  // seconds that a full room waits

}  // namespace

// ---- letting go

void RoomStart::OnLetGo() {
    if (!WaitingRoom::IsHost() || isWaitingForEcho || isStartFlowing || PlayingRoom::isLetgo.Flag() || !IsCanLetgo()) return;
    Sound::Play(Sound::Playlist().sfx_room_letgo_onReady);
    if (room.launchData().launchType == LaunchMode::LaunchType::CASUAL) room.bots.FillUp();
    PlayingRoom::isLetgo.Set(true);
    isWaitingForEcho = true;
    room.OnHideInterface(true);
    RoomConnect::EavesdropUpdate(engine::Bound(&room, [this, now = attempt] {
        if (now != attempt) return;  // of a room that was left, or called off meanwhile
        isWaitingForEcho = false;
        isTimingAutoLetgoReady = true;
        if (room.roomEvent.OnMatchMaking) room.roomEvent.OnMatchMaking();
    }));
}

bool RoomStart::IsCanLetgo() const {
    if (room.IsParty()) return room.roomEvent.IsReadyToFinding && room.roomEvent.IsReadyToFinding();
    if (RoomConnect::players().size() <= 1 && PlayingRoom::Bot::Counts() == 0) return false;  // nobody to play with
    return !room.IsTeamModeHandle() || TeamTools::isThisRoomTeamReadyToPlay();
}

void RoomStart::OnReadyUpdate() {
    if (!room.IsReady() || room.IsRush()) return;
    room.lobbySeat->UpdateSeat();
    UpdateAutoLetgo();
    if (WaitingRoom::IsHost() && !isStartedGame && !isWaitingForEcho) {
        const bool isSearching = room.IsParty() && PlayingRoom::isLetgo.Flag();  // the party looks for others
        if (isTimingAutoLetgoReady && IsCanLetgo() && !room.IsParty()) {
            isStartFlowing = true;
            AllPlayerReady();
            if (isDealt && room.lobbySeat->IsUserSeatAllPlayerReadyToPlay()) AllPlayerSetupSeatFinish();
        } else if (!isSearching) {
            ClearNotPlayerReady();
        }
    }
    room.OnHideInterface(PlayingRoom::isLetgo.Flag() || isWaitingForEcho || isStartFlowing);
    room.readyZone->Refresh();
}

// A full room among strangers. Everybody counts, so that whoever hosts by then can go on.
void RoomStart::UpdateAutoLetgo() {
    const bool isFull = PlayingRoom::Info::Permission() == RoomPermission::Public && room.launchData().lobby.isAutoLetgoIFFullPlayer &&
                        room.lobbySeat->CountReady() == PlayingSetting::maxplayer();
    if (!isFull) {
        if (timeAutoLetgo) timeAutoLetgo->StopAndDelete();
        if (!PlayingRoom::isLetgo.Flag() && !isStartFlowing) isTimingAutoLetgoReady = false;
        return;
    }
    if (timeAutoLetgo || isTimingAutoLetgoReady) return;
    timeAutoLetgo = Service::Timmer::Wait(waitLetGoAllPlayerReady, room.GetNode(), [this] {
        Sound::Play(Sound::Playlist().sfx_room_letgo_onAllReady);
        isTimingAutoLetgoReady = true;
    });
}

// ---- back to waiting

void RoomStart::ClearNotPlayerReady() {
    if (isStartingGame && WaitingRoom::IsHost()) return;  // "startarena" is under way to all
    CallOff();
    room.lobbySeat->StopLetGo();
    if (!WaitingRoom::IsHost()) return;
    if (PlayingRoom::isLetgo.Flag()) PlayingRoom::isLetgo.Set(false);
    KeepOpen();
}

// As it was made.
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
    ++attempt;
    isTimingAutoLetgoReady = isWaitingForEcho = isSetupSeat = isDealt = isStartingGame = isStartFlowing = isStartedGame = false;
    if (audioOnLetgo) engine::Destroy(audioOnLetgo.Get());
}

// ---- into the arena

void RoomStart::AllPlayerReady() {
    if (std::exchange(isSetupSeat, true)) return;
    RoomConnect::CloseAndPlay();
    RoomCall::Already();
}
void RoomStart::AllPlayerSetupSeatFinish() {
    if (!std::exchange(isStartingGame, true)) RoomCall::StartArena();
}

void RoomStart::Already() {
    isStartFlowing = true;
    if (WaitingRoom::IsHost()) {
        BotSystem::InitBotPlayer();  // somebody may have taken the seat of one
        GameUtility::HostSetupSeatAllPlayer();
        isDealt = true;
    }
    room.OnHideInterface(true);
    room.lobbySeat->LockAndPlay();
    if (!audioOnLetgo) audioOnLetgo = Sound::CreatedAudio(Sound::Playlist().sfx_room_letgo_stayEffect, 0, true, room.GetNode());
}

void RoomStart::StartArena() {
    if (std::exchange(isStartedGame, true)) return;
    isStartFlowing = true;
    PlayingCompact::PreparingData& ticket = *room.preparingdata;
    ticket.Update();  // the host may have chosen another island
    PlayingCompact::SetupUserdata(PlayingData::player->playingInfo().playingCompact, ticket);
    Manager::gameState = Manager::GameState::arenaloading;
    MessagePage::OnHide();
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
    if (!room.IsHere()) return;  // he has left meanwhile
    const WaitingRoom::Ticket ticket = room.preparingdata;
    Bucket::Game::OnStartGame(ticket->ucharacter.CharacterID, ticket->isBlessing, PlayingData::players, ticket);
    RoomConnect::OnPlayerDisconnected = {};
    CloseScreens();  // before the match opens its own
    GameUtility::StartArena(ticket);
}
