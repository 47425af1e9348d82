// The panda's statue is placed on the board. It strikes once together with the panda, or changes places with it.
#include "engine/Random.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// The delay in earthsplitter between the start of the casting hook and the effects of the landing.
constexpr float leap = 0.63f;  // seconds

// Goes by CallEffect, while Placed goes by the environmentID of a row. The first match in the list
// is returned, and null if the player owns none.
EnvironmentObj* StatueOf(const PlayingData& player) {
    const auto& all = EnvironmentObj::Environments();
    const auto found = std::ranges::find_if(
        all, [&](const EnvironmentObj* e) { return e->ev.CallEffect == CallEffect::cricketstatue && e->IsOwner(player); });
    return found == all.end() ? nullptr : *found;
}

// Null if the event has no such entry, so a caller can test one pointer for both a missing record
// and a missing block.
BlockObj* BlockOf(const Service::Formula& event, std::string_view name) {
    return event[name].isHave ? BlockObj::GetBlock(event[name].ValueInt()) : nullptr;
}

// ---- strikes: the panda's own hits work as in any action; those of the statue are added

using Reach = std::function<Blocks(BlockObj& from, BlockObj& to)>;

// Builds the context of a hit by hand, so that the panda's hits from OnHit and the statue's hits
// from CalStrike take the same way. The stun follows only if AddHit accepted the hit and the event
// already carries the stun flag.
void AddStrike(ActionData& row, PlayingData& from, PlayingData& hit, const Service::Formula& event) {
    Core::CoreAction::Hit e(&row);
    e.sender = &from;
    e.hit = &hit;
    e.formula = event;
    if (AddHit(row, e) && event[EventKey::stun].Status) GiveBuff(event, &from, hit, BuffData::Find(BuffEffect::stun));
}

// The calculating half of both strikes. It draws a block for the statue to aim at, applies the
// same reach from the statue's block, and writes down what PlayStrike and the OnAwake hook read
// later.
void CalStrike(ActionData& row, Core::CoreAction::Creating& e, const Reach& reach) {
    // own is only added to the blocks that shake. Its players are not hit here, since the panda's
    // hits come through OnHit; struck collects the statue's blocks, whose players are hit below.
    Blocks own = reach(*e.begin, *e.target), struck;
    if (EnvironmentObj* statue = StatueOf(*e.playing)) {
        const Blocks around = BlockAreaSystem::Filter_CanOpen(BlockAreaSystem::Around(statue->block, 0, 1));
        if (!around.empty()) {
            BlockObj* to = engine::AnyOf(around);
            // The drawn block is stored by its ID, so the casting hooks show this one and never
            // draw again.
            e.formula.AddFormula("targetstatue", to->ID);
            for (BlockObj* block : reach(statue->block, *to)) struck.push_back(block);
            // The aimed block is added apart from the reach, so it is struck whatever reach
            // returns.
            struck.push_back(to);
        }
        // This stands outside the inner test: the statue is used up even if no block around it
        // could be aimed at.
        e.formula.AddFormula(EventService::CreateEvent::EnvironmentsDes(statue->ev, statue->block, nullptr));
    }
    // Without a statue struck is still empty here, and only the panda's own blocks end up in the
    // list.
    for (PlayingData* hit : BlockAreaSystem::PlayersOn(struck)) AddStrike(row, *e.playing, *hit, e.formula);
    own.insert(own.end(), struck.begin(), struck.end());
    NameBlocks(e.formula, "sheck", own);
}

// The casting half. It takes the shaking blocks and the statue's target from the event, and the
// waiting time from the statue itself, or 0.25 if there is none.
void PlayStrike(Core::CoreAction::Creating& e) {
    Stage& stage = *MatchView::Get().stage;
    const EnvironmentObj* statue = StatueOf(*e.playing);
    for (BlockObj* block : BlocksOf(e.formula["sheck"])) block->look->Sheck(0.5f);
    stage.SheckCamera();
    if (BlockObj* to = BlockOf(e.formula, "targetstatue")) stage.DrawEffect(e.action->Model, *to, 3);
    stage.ShowAction(
        {.model = e.action->Model, .under = e.target, .waiting = statue ? float(statue->ev.Formula()["waitingTime"].Value) : 0.25f},
        e.Hold());
}

// The hooks keep the address of the ActionData in which they are stored, so a row has to stay
// where it is once it is bound. reach decides how a strike spreads, for the panda and the statue
// alike.
void BindStrike(ActionData& a, AnimState ofStatue, Reach reach) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) { AddStrike(*row, *e.sender, *e.hit, e.formula); };
    a.calculate.Action.OnCreating = [row = &a, reach](Core::CoreAction::Creating& e) { CalStrike(*row, e, reach); };
    a.caster.Action.OnAwake = [ofStatue](Core::CoreAction::Awake& e) {
        EnvironmentObj* statue = StatueOf(*e.playing);
        BlockObj* to = BlockOf(e.formula, "targetstatue");
        if (!statue || !to) return;
        statue->ShowBody(true);
        // The statue turns before it acts, so that the movement points at the block it strikes.
        statue->look->FocusDir(*to);
        statue->look->Act(std::int32_t(ofStatue));
    };
    a.caster.Action.OnCreating = PlayStrike;
}

void bamboostrike(ActionData& a) {
    BindStrike(a, AnimState::ability_0, [](BlockObj& from, BlockObj& to) { return BlockAreaSystem::Forward(from, to, 1); });
    // The staff reaches beyond the neighbouring block.
    a.caster.Action.OnActionTargetDir = [](Core::CoreAction::ActionTargetDir& e) {
        // Only the added blocks are filtered; those already in e.blocks stay as they came.
        const Blocks further = BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Forward(*e.begin, *e.target, 1));
        e.blocks.insert(e.blocks.end(), further.begin(), further.end());
        // Forward may return a block that is listed already, and each block should count once.
        e.blocks = BlockAreaSystem::Filter_NotRepeatBlock(e.blocks);
    };
}

// BindStrike has to come first, because both OnCreating hooks that it sets are replaced below: the
// calculating one is wrapped, the casting one is delayed.
void earthsplitter(ActionData& a) {
    BindStrike(a, AnimState::ability_1, [](BlockObj&, BlockObj& to) { return BlockAreaSystem::Around(to, 0, 1); });
    // The hook set by BindStrike is copied into the new one before it is overwritten. The stun
    // flag must be written before strike runs, because AddStrike looks for it when the statue's
    // hits are added.
    a.calculate.Action.OnCreating = [strike = a.calculate.Action.OnCreating](Core::CoreAction::Creating& e) {
        if (PassiveManager::Calculate(PassiveAbility::BambooSmash, 0, *e.playing) != 0) e.formula.AddFormula(EventKey::stun, true);
        strike(e);
    };
    // The panda leaps, and the ground cracks as it comes down.
    a.caster.Action.OnCreating = [](Core::CoreAction::Creating& e) {
        // The context is gone when the timer fires, so the lambda owns a copy, and done keeps the
        // moment open through the leap. PlayStrike takes its own hold before done() gives this one
        // back, so the two overlap and the moment can't end between them.
        After(leap, [landed = e, done = e.Hold()]() mutable {
            PlayStrike(landed);
            done();
        });
    };
}

// ---- changing places

EnvironmentObj* Placed(const ActionData& row, const PlayingData& player) {
    // Looks among this player's environments for the row's environmentID; if there are several,
    // the first one counts.
    const auto statues = EnvironmentObj::FindEnvironmentOnArena(row.Formula["environmentID"].Text, &player);
    return statues.empty() ? nullptr : statues.front();
}

// Writes the exchange into the event: the statue's block as the panda's goal, and a statue of the
// same kind on the block the panda leaves. Without a statue nothing is written, and PlayPlace
// takes its else branch.
void CalPlace(ActionData& row, Core::CoreAction::Creating& e) {
    EnvironmentObj* statue = Placed(row, *e.playing);
    if (!statue) return;
    e.formula.AddFormula("placesudden", statue->block.ID);
    e.formula.AddFormula(EventService::CreateEvent::EnvironmentsAdd(e.playing, statue->ev, *e.begin));
    // Without this passive the exchange is complete here, and nobody is hit.
    if (!PassiveManager::isHave(PassiveAbility::GrandEntrance, *e.playing)) return;
    const Blocks landing = BlockAreaSystem::Around(*e.target, -1, 1);
    NameBlocks(e.formula, "bamboomastery", landing);
    // Teammates are left out, as is whoever isCanAction refuses.
    for (PlayingData* hit : BlockAreaSystem::PlayersOn(landing))
        if (!hit->isTeamOf(*e.playing) && EventService::isCanAction(e.playing, *hit, &row))
            e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, row.ID, row.Value));
}

void PlayPlace(const ActionData& row, Core::CoreAction::Creating& e) {
    BlockObj* to = BlockOf(e.formula, "placesudden");
    EnvironmentObj* statue = Placed(row, *e.playing);
    // The statue is looked up again, because the board may have changed since the calculation. If
    // the event names block 12 and the statue is gone or now stands on 15, the panda doesn't move.
    if (to && statue && &statue->block == to) {
        for (BlockObj* block : BlocksOf(e.formula["bamboomastery"])) block->look->Sheck(0.5f);
        statue->ShowBody(false);
        statue->isQuiet = true;
        MatchView::Get().stage->DrawEffect(row.Model, *to, 5);
        EventRenderManager::Walk::DiractWalking({.playing = e.playing, .targetBlock = to, .walk = WalkType::warp});
    } else {  // the statue fell in the meantime: the panda stays, and places none on its own block
        // Only records with this row's environmentID are taken out; other environments in the
        // event are still created.
        for (const auto& record : e.formula.GetFormulas(EventKey::Header::environment))
            if (record->GetArg(EventKey::Environment::environmentID).String() == row.Formula["environmentID"].Text)
                e.formula.DesFormula(record);
    }
    // Both branches keep the moment open for one second, so play goes on even if the exchange fell
    // through.
    After(1, e.Hold());
}

void placesudden(ActionData& a) {
    a.caster.Action.OnActionDir = [row = &a](Core::CoreAction::ActionDir& e) {
        EnvironmentObj* statue = Placed(*row, *e.playing);
        // The statue's block is the one possible target. Without a statue the list is empty, and
        // there is nothing to aim at.
        e.blocks = statue ? Blocks{&statue->block} : Blocks();
    };
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalPlace(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayPlace(*row, e); };
}

}  // namespace

// The two strikes share BindStrike and use up the statue, while PlaceSudden needs one that stands
// on the board and leaves one behind.
void StartStatueActions() {
    AddBinder(ActionEffect::BambooStrike, bamboostrike);
    AddBinder(ActionEffect::EarthSplitter, earthsplitter);
    AddBinder(ActionEffect::PlaceSudden, placesudden);
}
