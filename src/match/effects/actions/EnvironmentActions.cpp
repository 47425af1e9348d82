// What puts something on the board, or takes it off: traps, summons, thrown smoke and oil, shears.
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/environments/TrapObj.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/ArenaReward.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/FormulaAdjustment.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;
using Action = Core::CoreAction;

namespace {

using namespace EventService::CreateEvent;

EnvironmentData* EnvironmentOf(const ActionData& action) {
    return EnvironmentData::GetEnvironmentData(action.Formula["environmentID"].Text);
}

// Without data nothing is added, so callers may pass on the result of a failed lookup.
void Put(Service::Formula event, PlayingData& player, EnvironmentData* what, BlockObj& on) {
    if (what) event.AddFormula(EnvironmentsAdd(&player, *what, on));
}

// ---- traps

// The trap goes off as it is placed, on everybody who stands there. Nothing stays on the board.
void CalSpringNow(EnvironmentData& trap, Action::Creating& e) {
    // This mark is what the casting side tests to choose SpringNow, so both sides agree even if
    // players have moved in between.
    e.formula.AddFormula(EventKey::Environment::Trap::creatingactive, true);
    e.formula.AddFormula(EventKey::Environment::playermaker_iD, e.playing->userSeat());
    // Every player on the block gets a check-in of their own, but all of them write to the same
    // event.
    for (PlayingData* caught : BlockAreaSystem::PlayersOn({e.target})) {
        Core::CoreEnvironment::CheckIn in = EnvironmentManager::GenNorminiCheckIn(caught, *e.target, e.formula, trap);
        if (trap.calculate.Environment.OnCheckIn) trap.calculate.Environment.OnCheckIn(in);
    }
    // Comes after the loop, when the check-ins have already added their entries.
    FormulaAdjustment::AdjustFormulaHitMakeByMe(e.formula, e.playing);
}

// The trap is put on the block only for the length of its show. Either way out of here ends in
// gone, which takes it off again and lets the action finish.
void SpringNow(EnvironmentData& row, Action::Creating& e) {
    EnvironmentObj* object = e.target->EnvironmentInBlock.AddParentEnvironment(row);
    if (TrapObj* trap = TrapObj::Of(object)) trap->FixAwake();
    const std::vector<PlayingData*> caught = BlockAreaSystem::PlayersOn({e.target});
    // Holds the object through a Ref, because it may disappear while the show runs. The hold is
    // taken now, so the action stays open until done is called.
    const auto gone = [at = e.target, object = engine::Ref<EnvironmentObj>(object), done = e.Hold()] {
        at->EnvironmentInBlock.DesParentEnvironment(object.Get(), true);
        done();
    };
    // The players are looked up again at this point, so there may be none left. Then, or if the
    // trap has no handler to show, it just lies there for a quarter of a second.
    if (caught.empty() || !row.caster.Environment.OnCheckIn) return After(0.25f, gone);
    // One check-in is shown, for the first player found, though the calculation made one for each
    // of them.
    Core::CoreEnvironment::CheckIn in = EnvironmentManager::GenNorminiCheckIn(caught.front(), *e.target, e.formula, row);
    // The handler must run between Begin, which receives gone, and End.
    in.Begin(gone);
    row.caster.Environment.OnCheckIn(in);
    in.End();
}

void trap(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Action::Creating& e) {
        EnvironmentData* trap = EnvironmentOf(*row);
        // Springing at once needs all three: known trap data, creatingactive on the row and
        // somebody on the block. Otherwise the trap is placed to wait, or nothing happens if its
        // data is unknown.
        if (trap && row->Formula["creatingactive"].isHave && BlockAreaSystem::isHaveCharacterInBlock({e.target})) CalSpringNow(*trap, e);
        else Put(e.formula, *e.playing, trap, *e.target);
    };
    a.caster.Action.OnCreating = [row = &a](Action::Creating& e) {
        EnvironmentData* trap = EnvironmentOf(*row);
        // Follows the mark in the event and does not look at the block again. A trap that was
        // merely placed needs no show here, only a short pause.
        if (trap && e.formula[EventKey::Environment::Trap::creatingactive].isHave) SpringNow(*trap, e);
        else After(0.25f, e.Hold());
    };
    a.caster.Action.OnActionDir = [](Action::ActionDir& e) { GrowArea(e, PassiveAbility::LandmineArea); };
}

// ---- summons and throws

void summon(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Action::Creating& e) { Put(e.formula, *e.playing, EnvironmentOf(*row), *e.target); };
    a.calculate.Action.OnHit = [row = &a](Action::Hit& e) {
        // The buff depends on AddHit: a hit it turns down brings no buff, even if the row names
        // one.
        if (AddHit(*row, e) && row->Formula["buffID"].isHave) GiveBuff(e.formula, e.sender, *e.hit, BuffOf(*row));
    };
    ShowAtTarget(a);
}

void tossev(ActionData& a) {
    a.debug.Formula = Service::Formula("TestEvID", "");
    a.calculate.Action.OnCreating = [row = &a](Action::Creating& e) {
        EnvironmentData* tested = EnvironmentData::GetEnvironmentData(row->debug.Formula["TestEvID"].Text);
        // A TestEvID that leads to data wins over the row's own environment.
        EnvironmentData* thrown = tested ? tested : EnvironmentOf(*row);
        // Every block of the damage area gets its own copy of the thrown thing, not just the block
        // aimed at.
        for (BlockObj* block :
             BlockAreaSystem::GetBlockTakeActionArea(*row, *e.begin, *e.target, ActionAreaType::ActionAreaDamage, *e.playing))
            Put(e.formula, *e.playing, thrown, *block);
    };
    ShowShot(a);
}

// ---- eating, and cutting grass

void CalEat(const ActionData& row, Action::Creating& e) {
    const EnvironmentData* food = EnvironmentOf(row);
    // The two are independent, and one is enough. On grass without the food, a row with cutGrass
    // still sets isCut and eat, but removes no environment.
    const bool isEaten = food && e.target->EnvironmentInBlock.IsHaveEnvironmentData(*food),
               isCut = row.Formula["cutGrass"].Status && e.target->BlockStatusData.isGrass();
    if (isEaten) e.formula.AddFormula(EnvironmentsDes(*food, *e.target, e.playing));
    if (isCut) e.formula.AddFormula("isCut", true);
    // Leaving before "eat" is set also means that Eat will hand out nothing later.
    if (!isEaten && !isCut) return;
    e.formula.AddFormula("eat", true);
    if (row.Formula["buffID"].isHave) GiveBuff(e.formula, e.playing, *e.playing, BuffOf(row));
}

void Eat(const ActionData& row, const PlayingData& player, BlockObj& target, const Service::Formula& event) {
    // Stands before the test for isSelf, because the grass has to vanish for everybody who
    // watches, while the gains below belong to the player's own client.
    if (event["isCut"].isHave) target.onCutGrass(BlockObj::CutType::Cut);
    if (!event["eat"].isHave || !player.isSelf()) return;
    if (ActionData* item = ActionData::GetActionData(row.Formula["actionID"].Text))
        MatchView::Get().console->KeepItem({.itemType = ItemDrop::ItemData::ItemType::action, .action = item}, &target);
    // Zero or negative energy is not handed over.
    if (const std::int32_t energy = row.Formula["energy"].ValueInt(); energy > 0)
        MatchView::Get().console->Keep("energy", energy, &target, [] {});
}

void eatev(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Action::Creating& e) { CalEat(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Action::Creating& e) {
        // Runs only when the action has been shown, so it carries its own copy of what it needs
        // from the context. done comes last, after the gains are handed over.
        const auto eat = [row, player = e.playing, target = e.target, event = e.formula, done = e.Hold()] {
            Eat(*row, *player, *target, event);
            done();
        };
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, eat);
    };
    a.caster.Action.OnActionDir = [row = &a](Action::ActionDir& e) {
        const EnvironmentData* food = EnvironmentOf(*row);
        // Stricter than CalEat: a row with both food and cutGrass offers only blocks that have
        // both. A condition the row does not set, or food that is unknown, lets every block
        // through.
        e.blocks = BlockAreaSystem::Filter(e.blocks, [&](const BlockObj& b) {
            return (!food || b.EnvironmentInBlock.IsHaveEnvironmentData(*food)) &&
                   (!row->Formula["cutGrass"].Status || b.BlockStatusData.isGrass());
        });
    };
}

}  // namespace

void StartEnvironmentActions() {
    AddBinder(ActionEffect::Trap, trap);
    AddBinder(ActionEffect::Summon, summon);
    AddBinder(ActionEffect::TossEv, tossev);
    AddBinder(ActionEffect::EatEv, eatev);
}
