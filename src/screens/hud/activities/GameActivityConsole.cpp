/*
 * Keeps the list of announced events equal to the room's values by polling instead of waiting for
 * a message. Each pass adds entries that are new, updates the turns left on all that are
 * announced, and ends those the room no longer has. The node name, which GameActivityObj::init
 * sets to the ID, ties an entry to its event.
 */
#include "screens/hud/activities/GameActivityConsole.h"

#include "foundation/scene/GameObj.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/GameActivityData.h"
#include "match/room/PlayingRoom.h"

// The room's values may change at any time, with a turn or through another host.
void GameActivityConsole::Start() {
    // The running turn hasn't ended yet, hence the minus one: during turn 7, the last one that
    // ended is 6.
    Service::Timmer::WaitInfinity(0.25f, GetNode(), [this](auto&) { OnUpdateInterface(PlayingRoom::TurnRunningNumber.Int() - 1); });
}

void GameActivityConsole::OnUpdateInterface(std::int32_t turn) {
    const Service::Formula& announced = PlayingRoom::RoomGameActivity::GameActivitys.Formula();
    for (const auto& entry : announced.GetFormulaDatas()) {
        const GameActivityData* activity = GameActivityData::GetActionData(entry->Name);
        // A name that the game data doesn't know is passed over.
        if (!activity) continue;
        GameActivityObj* shown = Find(activity->ID);
        if (!shown) {
            shown = Service::GameObj::Created(pGameAct.Get(), gridGameAct->GetNode());
            shown->init(*activity);
        }
        // Announced in turn 5 with a duration of 3, after turn 6 has ended: 5 + 3 - 6 = 2 turns
        // left.
        shown->Refresh(entry->GetArg("turnActive").Int() + activity->Duration - turn);
    }
    // Only active children named after a known activity count, so entries that OnActiveAndDes has
    // renamed aren't ended again.
    for (engine::Node* node : gridGameAct->GetNode()->GetChildren())
        if (node->IsActiveSelf() && GameActivityData::GetActionData(node->name) && !announced[node->name].isHave)
            node->Get<GameActivityObj>()->OnActiveAndDes();
    gridGameAct->Mark();
}

GameActivityObj* GameActivityConsole::Find(const std::string& id) const {
    engine::Node* node = gridGameAct->GetNode()->FindChild(id);
    return node ? node->Get<GameActivityObj>() : nullptr;
}
