#include "screens/lobby/StartLobby.h"

#include "match/view/MatchDoors.h"
#include "screens/flow/FlowParts.h"
#include "screens/lobby/OfflineConsolePage.h"
#include "screens/lobby/OfflineManager.h"

void StartLobby() {
    engine::AddBehaviourKinds<OfflineConsolePage>();
    FlowParts::Get().screens.OpenOfflineConsole = [] { OfflineConsolePage::OpenPage(); };
    MatchDoors::Get().startOffline = OfflineManager::StartPracticeOffline;
}
