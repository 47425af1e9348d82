// Little machines that jump to random blocks, wherever the player aimed. What they leave and whom they hurt is decided
// when they are sent; their landing only shows it.
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/effects/actions/SpiderBots.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Leaves them where nobody stands and where they are allowed.
void LeaveMachines(const ActionData& row, PlayingData& maker, const Blocks& blocks, Service::Formula event) {
    // Unknown data gives an empty list to loop over, so nothing is left behind. Each block is
    // tested by itself, so some may get a machine while others in the same draw do not.
    EnvironmentData* machine = EnvironmentData::GetEnvironmentData(row.Formula["environmentID"].Text);
    for (BlockObj* block : machine ? blocks : Blocks())
        if (block->Characters().empty() && !block->BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::unWard))
            event.AddFormula(EventService::CreateEvent::EnvironmentsAdd(&maker, *machine, *block));
}

// ---- they search, and shock the players they find

void CalSearch(const ActionData& row, Core::CoreAction::Creating& e) {
    // The passive may change the count, and the cast drops any fraction: 2.9 becomes 2.
    const auto count = std::int32_t(PassiveManager::Calculate(PassiveAbility::Multicast, row.Formula["count"].Value, *e.playing));
    Blocks blocks = BlockAreaSystem::FindRandomOnceBlocksAvalible(count, false, false);
    // In debug mode a known blockTarget replaces the whole draw with that one block. This has to
    // come before the targets and hits are written, since both use the list.
    if (row.debug.isDebug)
        if (BlockObj* fixed = BlockObj::GetBlock(row.debug.Formula["blockTarget"].ValueInt())) blocks = {fixed};
    // The blocks go into an event of their own under "target", so BlocksOf can read back just
    // these when the machines are sent.
    Service::Formula target;
    for (const BlockObj* block : blocks) target.AddFormula(EventKey::blockID, block->ID);
    // Whoever stands there now is hit, even if they move before the machines land.
    for (PlayingData* hit : BlockAreaSystem::PlayersOn(blocks))
        e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, "", row.Value));
    e.formula.AddFormula("target", target);
    // Asked for last: without a charge the search and its hits still stand, and only the machines
    // are not left behind.
    if (!PassiveManager::Charge::UseCharge(PassiveAbility::SpiderbotEvolution, *e.playing)) return;
    e.formula.AddFormula("evolution", true);
    LeaveMachines(row, *e.playing, blocks, e.formula);
}

void autobotfinding(ActionData& a) {
    a.debug.Formula = Service::Formula("blockTarget", 0);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalSearch(*row, e); };
    a.caster.Action.OnAwake = [row = &a](Core::CoreAction::Awake& e) {
        // Half a second passes before they set off, and the player or the block may be gone by
        // then, so both are held as Refs and tested.
        After(0.5f, [row, maker = engine::Ref(e.playing), from = engine::Ref(e.begin), event = e.formula] {
            if (maker && from) SpiderBots::Send(row->Model, *maker, *from, BlocksOf(event["target"]), event["evolution"].Status);
        });
    };
    // A fixed wait that keeps the action open; it is not tied to the landing of the machines sent
    // from OnAwake.
    a.caster.Action.OnCreating = [](Core::CoreAction::Creating& e) { After(1.75f, e.Hold()); };
}

// ---- they settle where nothing lies yet

void autobotsplit(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Here the passive picks another number from the row, maxsplitcount in place of
        // splitcount, and does not calculate one as the search does.
        const bool isMany = PassiveManager::isHave(PassiveAbility::Multicast, *e.playing);
        const Blocks blocks =
            BlockAreaSystem::FindRandomOnceBlocksAvalible(row->Formula[isMany ? "maxsplitcount" : "splitcount"].ValueInt(), true, true);
        // Carries the maker's seat along with the blocks; the casting side sends the machines to
        // exactly these.
        Service::Formula split("playermaker_iD", e.playing->userSeat());
        for (const BlockObj* block : blocks) split.AddFormula(EventKey::blockID, block->ID);
        e.formula.AddFormula(EventKey::split, split);
        // Uses the same blocks as the split, so a machine stays only where one is shown to land,
        // and only if LeaveMachines allows the block.
        LeaveMachines(*row, *e.playing, blocks, e.formula);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Passes true where the search passes its evolution mark, as splitting needs no charge.
        SpiderBots::Send(row->Model, *e.playing, *e.begin, BlocksOf(e.formula[EventKey::split]), true);
        // This unseen action only provides the time to wait: the hold hangs on it and not on Send.
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .isSeen = false}, e.Hold());
    };
}

}  // namespace

void StartSpiderBotActions() {
    AddBinder(ActionEffect::AutobotFinding, autobotfinding);
    AddBinder(ActionEffect::AutobotSplit, autobotsplit);
}
