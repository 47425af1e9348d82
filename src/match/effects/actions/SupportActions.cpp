// Help: hearts, energy, a shield, speed.
#include "match/buffs/PassiveManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

void heal(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        if (EventService::isCanAction(e.sender, *e.hit, row)) e.formula.AddFormula(EventService::CreateEvent::Heal(*e.hit, row->Value));
    };
    ShowHelp(a);
}

void speed(ActionData& a) {
    HitForBuff(a);
    ShowHelp(a);
}

void armor(ActionData& a) {
    HitForBuff(a);
    a.caster.Action.OnCreating = [](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction({.under = e.target, .waiting = 1}, e.Hold());
    };
}

// Energy is the player's own: his client takes it when the action plays.
void supplies(ActionData& a) {
    a.debug.Formula = Service::Formula("Energy", 1);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        if (e.playing->isSelf()) {
            const double energy = row->debug.isDebug ? row->debug.Formula["Energy"].Value : row->Value;
            MatchView::Get().console->Keep(
                "energy", std::int32_t(PassiveManager::Calculate(PassiveAbility::PowerSupply, energy, *e.playing)), e.target, [] {});
        }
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
