/*
 * Connects the lobby to code that doesn't know it, by registering its behaviour kinds and filling
 * the callbacks of the flow, matches, player events and the game API. Until this has run, those
 * callbacks don't lead to the lobby.
 */
#include "screens/lobby/StartLobby.h"

#include "match/event/PlayerEventManager.h"
#include "match/view/MatchDoors.h"
#include "player/api/BucketGame.h"
#include "player/api/GameApiOperator.h"
#include "screens/flow/FlowParts.h"
#include "screens/lobby/InviteService.h"
#include "screens/lobby/JoinRoomPage.h"
#include "screens/lobby/OfflineConsolePage.h"
#include "screens/lobby/OfflineManager.h"
#include "screens/lobby/room/WaitingRoom.h"

void StartLobby() {
    engine::AddBehaviourKinds<OfflineConsolePage, JoinRoomPage>();
    engine::AddBehaviourKinds<WaitingRoom, LobbySeat, LobbySeatObj, ReadyZone, CustomPage, SelectItemBarObj>();
    FlowParts::Get().screens.OpenOfflineConsole = [] { OfflineConsolePage::OpenPage(); };
    MatchDoors::Get().startOffline = OfflineManager::StartPracticeOffline;
    // The callback outlives a single room, so it looks up the current one at each call and does
    // nothing outside a room.
    PlayerEventManager::onRegister = [](const std::string& playingID) {
        if (WaitingRoom::Instant) WaitingRoom::Instant->OnRegisterToLobbyCallback(playingID);
    };
    Bucket::Game::GetInvitePackage = InviteService::GetInvitePackage;
    GameApiOperator::onInvite = InviteService::CallbackInvite;
}
