// Shots and throws that come back, burn, scatter, or fly to a random block.
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/buffs/PlayerBuff.h"
#include "match/event/EventKey.h"
#include "match/player/CharacterObj.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// ---- out and back

void boomerang(ActionData& a) {
    HitForDamage(a);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Runs when the flight is over. The thrower is held as Ref, since he may be gone by then,
        // and a row without animagain gives none, which plays no second movement.
        const auto caught = [row, thrower = engine::Ref(e.playing->character())] {
            if (const AnimState again = row->Formula["animagain"].Enum(AnimState::none); thrower && again != AnimState::none)
                thrower->look->Anim(std::int32_t(again));
        };
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .shootTo = e.target, .landed = caught}, e.Hold());
    };
}

void boomerangstrike(ActionData& a) {
    // Takes over everything from boomerang. It must be called first, so that the OnHit bound below
    // is the one that stays.
    boomerang(a);
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // AddHit is evaluated first, so the damage counts with or without the passive; a refused
        // hit brings no hunt buff.
        if (AddHit(*row, e) && PassiveManager::isHave(PassiveAbility::BoomerangHunter, *e.sender))
            GiveBuff(e.formula, e.sender, *e.hit, BuffData::Find(BuffEffect::hunt));
    };
}

// ---- leaves something burning

void molotovcocktail(ActionData& a) {
    HitForDamage(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The fire goes into the event as a record on the target block. A row whose environmentID
        // is unknown still does its damage but leaves nothing behind.
        if (EnvironmentData* fire = EnvironmentData::GetEnvironmentData(row->Formula["environmentID"].Text))
            e.formula.AddFormula(EventService::CreateEvent::EnvironmentsAdd(e.playing, *fire, *e.target));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction(
            {.model = row->Model, .under = e.begin, .shootTo = e.target, .waiting = 0, .isWaitAfterLanding = true}, e.Hold());
    };
}

// ---- one shot at the target, more at blocks around. Soda gives more shots and a longer range

bool IsDope(const PlayingData& player) { return player.buffs()->IsAffect(Affect::yippodope); }

// Adds the extra shots to the one at the target. It gives up if the row asks for fewer than one or
// its range lacks one of its two ends.
void CalShots(ActionData& row, Core::CoreAction::Creating& e) {
    const std::vector<double>& range = row.Formula["range"].Range();
    std::int32_t count = row.Formula["splitcount"].ValueInt();
    if (count < 1 || range.size() < 2) return;
    // Dope doubles the count only together with this passive. The fraction is dropped before
    // doubling: if the passive turns 2 into 2.5, that makes 2 shots, or 4 with dope, not 5.
    // Without the passive the row's count stays.
    if (PassiveManager::isHave(PassiveAbility::AccidentallyShots, *e.playing))
        count =
            std::int32_t(PassiveManager::Calculate(PassiveAbility::AccidentallyShots, count, *e.playing)) * (IsDope(*e.playing) ? 2 : 1);
    // The blocks are drawn here and go into the event, so that PlayShots finds them there.
    CalSplitRandomAround(row, *e.playing, *e.target, count, std::int32_t(range[0]), std::int32_t(range[1]), e.formula);
}

// The first shot holds the moment open. The extra ones start 0.2, 0.4, 0.6 seconds later and so
// on, and pass an empty callback, so the moment doesn't wait for them.
void PlayShots(const ActionData& row, Core::CoreAction::Creating& e) {
    constexpr float apart = 0.2f;  // seconds
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = e.begin, .shootTo = e.target}, e.Hold());
    float later = 0;
    for (const auto& entry : e.formula.GetFormulas(EventKey::blockIDs, row.ID))
        After(later += apart, [model = row.Model, from = engine::Ref(e.begin), to = engine::Ref(BlockObj::GetBlock(entry->ValueInt()))] {
            // Both blocks are tested again, because the board may have changed since the timer was
            // set.
            if (from && to) MatchView::Get().stage->ShowAction({.model = model, .under = from.Get(), .shootTo = to.Get()}, [] {});
        });
}

void manyshot(ActionData& a) {
    HitForDamage(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalShots(*row, e); };
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        if (const BuffData* soda = BuffData::Find(BuffEffect::dope); soda && IsDope(*e.playing)) {
            // The longer range needs a new list: with a max of 3 and an increasearea of 2, the
            // blocks are collected again for a max of 5.
            e.areaData.max += soda->Formula()["increasearea"].ValueInt();
            e.blocks = BlockAreaSystem::GetBlockTakeActionArea(e.areaData, *e.begin, *e.target, e.playing);
        }
        // This filter comes last, so that it also covers the list rebuilt for dope.
        e.blocks = BlockAreaSystem::Filter_CanOpen(e.blocks);
    };
    a.caster.Action.OnActionAnim = [](Core::CoreAction::ActionAnim& e) {
        // A splitcount of 0 or 1 plays ability_0; from 2 on it is ability_1.
        e.animState =
            std::int32_t(e.formula[EventKey::Environment::Trap::splitcount].ValueInt() <= 1 ? AnimState::ability_0 : AnimState::ability_1);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayShots(*row, e); };
}

// ---- flies to a random block

void randomshot(ActionData& a) {
    // The aimed block plays no part: the struck one is drawn from the board, and the hits are
    // recorded here for whoever stands on it.
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        BlockObj* struck = BlockAreaSystem::FindRandomOnceBlockAvalible(false, false);
        if (!struck) return;
        // The drawn block is stored under the row's own ID, where the casting hook looks for it.
        e.formula.AddFormula(row->ID, struck->ID);
        for (PlayingData* hit : BlockAreaSystem::PlayersOn({struck}))
            if (EventService::isCanAction(e.playing, *hit, row))
                e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, *row));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        BlockObj* struck = e.formula[row->ID].isHave ? BlockObj::GetBlock(e.formula[row->ID].ValueInt()) : nullptr;
        // No block was drawn, so there is nothing to show. Hold() hasn't been called yet, and the
        // moment isn't kept open.
        if (!struck) return;
        // The player turns to the block that was drawn, not to the one that was aimed at.
        e.playing->character()->FocusDir(*struck);
        MatchView::Get().stage->ShowAction(
            {.model = row->Model, .under = e.begin, .shootTo = struck, .waiting = 0, .isWaitAfterLanding = true}, e.Hold());
    };
}

}  // namespace

// BoomerangStrike builds on the function for Boomerang, so a change to boomerang reaches both
// effects.
void StartThrownActions() {
    AddBinder(ActionEffect::Boomerang, boomerang);
    AddBinder(ActionEffect::BoomerangStrike, boomerangstrike);
    AddBinder(ActionEffect::MolotovCocktail, molotovcocktail);
    AddBinder(ActionEffect::ManyShot, manyshot);
    AddBinder(ActionEffect::RandomShot, randomshot);
}
