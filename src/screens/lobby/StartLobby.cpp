#include "screens/lobby/StartLobby.h"

#include "match/event/PlayerEventManager.h"
#include "match/view/MatchDoors.h"
#include "player/api/BucketGame.h"
#include "screens/GamePages.h"
#include "screens/flow/FlowParts.h"
#include "screens/lobby/InviteService.h"
#include "screens/lobby/JoinRoomPage.h"
#include "screens/lobby/OfflineConsolePage.h"
#include "screens/lobby/OfflineManager.h"
#include "screens/lobby/room/WaitingRoom.h"

namespace {

WaitingRoom* Room() { return WaitingRoom::Instant.Get(); }

void OpenDoors() {
    GamePages::OpenWaitingRoom = [](const GamePages::Ticket& ticket) { return WaitingRoom::Open(ticket); };
    GamePages::OpenJoinRoom = [](JoinRoomPage::Join join) { return JoinRoomPage::Open(std::move(join)); };
    GamePages::AskToLeaveRoom = [] {
        if (Room()) Room()->OnExitWaittingRoom();
        return bool(Room());
    };
    GamePages::IsInRoom = [](const std::string& userID) {
        return Room() && std::ranges::any_of(Room()->lobbySeat->lobbySeatObjs, [&](const auto& seat) { return seat->userID() == userID; });
    };
}

}  // namespace

void StartLobby() {
    engine::AddBehaviourKinds<OfflineConsolePage, JoinRoomPage>();
    engine::AddBehaviourKinds<WaitingRoom, LobbySeat, LobbySeatObj, ReadyZone, CustomPage, SelectItemBarObj>();
    OpenDoors();
    FlowParts::Get().screens.OpenOfflineConsole = [] { OfflineConsolePage::OpenPage(); };
    MatchDoors::Get().startOffline = OfflineManager::StartPracticeOffline;
    PlayerEventManager::onRegister = [](const std::string& playingID) {
        if (Room()) Room()->OnRegisterToLobbyCallback(playingID);
    };
    Bucket::Game::GetInvitePackage = InviteService::GetInvitePackage;
    GameApiOperator::onInvite = InviteService::CallbackInvite;
}
