// Help: hearts, energy, a shield, speed.
#include "match/buffs/PassiveManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Only the player's own client adds the energy, when the action plays.
void TakeEnergy(const Core::CoreAction::Creating& e, double energy) {
    // Zero or less gives nothing, and the cast drops fractions: 2.7 becomes 2.
    if (e.playing->isSelf() && energy > 0) MatchView::Get().console->Keep("energy", std::int32_t(energy), e.target, [] {});
}

// Heals one heart, however many kits it holds: the others give energy.
void heal(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // Only a heal is recorded, no hit, and only for players whom isCanAction accepts.
        if (EventService::isCanAction(e.sender, *e.hit, row)) e.formula.AddFormula(EventService::CreateEvent::Heal(*e.hit, row->Value));
    };
    ShowHelp(a);
    // Read once while binding: a later change of the row's formula doesn't reach the hook.
    const double energy = a.Formula["energy"].Value;
    // ShowHelp has to run before this line. The hook in place by then is copied as show and called
    // after the energy, so the new hook adds to the display instead of replacing it.
    a.caster.Action.OnCreating = [energy, show = a.caster.Action.OnCreating](Core::CoreAction::Creating& e) {
        TakeEnergy(e, energy);
        show(e);
    };
}

void speed(ActionData& a) {
    HitForBuff(a);
    ShowHelp(a);
}

void armor(ActionData& a) {
    HitForBuff(a);
    // Armor has its own display: it passes no model, only the target and a wait of 1.
    a.caster.Action.OnCreating = [](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction({.under = e.target, .waiting = 1}, e.Hold());
    };
}

void supplies(ActionData& a) {
    a.debug.Formula = Service::Formula("Energy", 1);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // In debug mode the amount comes from the debug formula, 1 by default, otherwise from the
        // row's value. The passive below works on either.
        const double energy = row->debug.isDebug ? row->debug.Formula["Energy"].Value : row->Value;
        if (e.playing->isSelf()) TakeEnergy(e, PassiveManager::Calculate(PassiveAbility::PowerSupply, energy, *e.playing));
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target, .isSeen = e.playing->isShowEffect()}, e.Hold());
    };
}

}  // namespace

void StartSupportActions() {
    AddBinder(ActionEffect::Heal, heal);
    AddBinder(ActionEffect::TurboSpeed, speed);
    AddBinder(ActionEffect::Armor, armor);
    AddBinder(ActionEffect::Supplies, supplies);
}
