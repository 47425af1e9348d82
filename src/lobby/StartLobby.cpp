/*
 * Connects the lobby to the screen flow and the match doors, through which its offline page and
 * practice start are reached.
 */
#include "lobby/StartLobby.h"

#include "lobby/OfflineConsolePage.h"
#include "lobby/OfflineManager.h"
#include "match/view/MatchDoors.h"
#include "ui/flow/FlowParts.h"

void StartLobby() {
    engine::AddBehaviourKinds<OfflineConsolePage>();
    FlowParts::Get().screens.OpenOfflineConsole = [] { OfflineConsolePage::OpenPage(); };
    MatchDoors::Get().startOffline = OfflineManager::StartPracticeOffline;
}
