/*
 * Keeps the marks of dead players and ties each one to the events of its block. Register adds a
 * mark with its marker and two hooks, and End takes all of these away together, whether a blow,
 * the opening of the block, a newer mark or the passing of turns calls for it. The list is shared
 * by all seats and is emptied through MatchReset.
 */
#include "screens/hud/dead/DeadPing.h"

#include <algorithm>
#include <vector>

#include "arena/Arena.h"
#include "engine/Scene.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/MatchReset.h"
#include "match/board/BlockObj.h"
#include "match/counted/RampageManager.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/chat/MessageObj.h"

namespace DeadPing {
namespace {

struct Mark {
    std::int32_t seat, blockID, lastTurn;
    engine::Ref<engine::Node> marker;
};
std::vector<Mark> marks;
const bool isReset = MatchReset::Add([] { marks.clear(); });

std::int32_t Duration() {
    // The first action of this type decides; without one a mark lasts 4 turns.
    for (const MatchLooks::DeadActionData& action : Store::Game().DeadActionDatas)
        if (action.type == MatchLooks::DeadActionData::DeadActionType::DeadPing) return action.duration_max;
    return 4;
}

// A block has one hook for each name, and several dead players may mark the same block.
std::string HookOf(std::int32_t seat) { return "deadping_" + std::to_string(seat); }

void End(std::int32_t seat) {
    const auto found = std::ranges::find(marks, seat, &Mark::seat);
    if (found == marks.end()) return;
    // Even if the block can't be found any more, the marker and the entry below still have to go.
    if (BlockObj* block = BlockObj::GetBlock(found->blockID)) {
        block->EventOnHitBlock.Des(HookOf(seat));
        block->EventOnOpenBlock.Des(HookOf(seat));
    }
    if (found->marker) engine::Destroy(found->marker.Get());
    marks.erase(found);
}

void EndExpired() {
    const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int();
    // Loops over a copy, since End erases from marks and would invalidate the iterators of a loop
    // over the list itself.
    for (const Mark& mark : std::vector(marks))
        if (turn >= mark.lastTurn) End(mark.seat);
}

void Struck(PlayingData& who, BlockObj& block, const Service::Formula& hit) {
    const ActionData* action = ActionData::GetActionData(hit["actionID"].Text);
    if (!action || !action->IsActionDamageAtkType()) return;
    // A damaging blow by anybody ends the mark, but the points are saved only on the client of the
    // player who set it.
    End(who.userSeat());
    if (who.isSelf()) RampageManager::SaveRampage(RampageType::DeadPing, who, &block, nullptr);
}

}  // namespace

void Register(PlayingData& who, std::int32_t blockID) {
    BlockObj* block = BlockObj::GetBlock(blockID);
    if (who.isAlive() || !block || block->isOpenedBlock()) return;
    const std::int32_t seat = who.userSeat();
    // Keeps one mark for each seat, which End relies on as it removes just the first it finds. It
    // comes after the checks, so a refused mark leaves the old one standing.
    End(seat);
    engine::Node* marker = Store::GUI().pDeadPing.CreatedAt(Arena::Place(*block));
    if (auto* ping = marker ? marker->Get<MessageObj>() : nullptr) ping->Init_deadping(who.userTeam());
    // Set in turn 10 with a duration of 4, the mark ends at the first EndDig with a turn number of
    // 14 or more.
    marks.push_back({seat, blockID, PlayingRoom::TurnRunningNumber.Int() + Duration(), marker});
    block->EventOnHitBlock.Add(HookOf(seat), [who = engine::Ref(&who), block](const Service::Formula& hit) {
        if (who) Struck(*who, *block, hit);
    });
    block->EventOnOpenBlock.Add(HookOf(seat), [seat] { End(seat); });
    TurnBaseManager::customEvent.EndDig.Add("deadping_pin", "deadping", [] { EndExpired(); });
    MatchView::Get().console->Said("deadping", Service::Formula(EventKey::seat, seat));
}

bool isMarked(std::int32_t blockID) { return std::ranges::count(marks, blockID, &Mark::blockID) > 0; }

}  // namespace DeadPing
