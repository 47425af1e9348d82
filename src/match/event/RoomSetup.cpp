#include "match/event/RoomSetup.h"

#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/WinnerObj.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/Walk.h"
#include "match/relay/Reconnect.h"
#include "match/turn/TurnBaseManager.h"

namespace EventRenderManager::RoomSetup {

void Call(const PlayingData& host) { PlayerEventManager::OnSetupRoom(&host, {}); }

// A second one comes from a host that built its board again: it only matters to clients that missed the first. A client that has
// just come back and still builds enters the match when it is done.
void Callback() {
    if (BlockManager* board = BlockAreaSystem::Board(); board && !board->IsBuilt()) return;
    Walk::Init();
    WinnerObj::InitEvent();
    if (BlockManager* board = BlockAreaSystem::Board()) board->OnCreatedMapDone();
    if (TurnBaseManager* turn = TurnBaseManager::Get(); turn && !turn->IsReady()) turn->OnStartGameTurn();
}

void OnMissed() {
    Reconnect::OnMissed();
    Walk::Init();
    WinnerObj::InitEvent();
    if (BlockManager* board = BlockAreaSystem::Board()) board->OnCreatedMapDone();
    if (TurnBaseManager* turn = TurnBaseManager::Get(); turn && !turn->IsReady()) turn->OnStartGameTurn();
}

}  // namespace EventRenderManager::RoomSetup
