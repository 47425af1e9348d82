// Shots, throws and strikes that hurt everybody in their area. They differ in what they show, and in one more thing each.
#include "match/board/BlockAreaSystem.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// The plain case: shared helpers do both the damage and the flying shot.
void missile(ActionData& a) {
    HitForDamage(a);
    ShowShot(a);
}

void grenade(ActionData& a) {
    HitForDamage(a);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Runs on landing, so it carries a copy of the event, from which it takes the blocks that
        // were hit.
        const auto shake = [event = e.formula] {
            for (BlockObj* block : BlockHits(event)) block->look->SolfSheck(0.25f);
        };
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .shootTo = e.target, .landed = shake}, e.Hold());
    };
}

// Bursts into smaller ones.
void rkg(ActionData& a) {
    HitForDamage(a);
    // The split is settled here and written into the event; the display below only plays back what
    // it finds there.
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        CalSplitRandomAround(*row, *e.playing, *e.target, e.formula, CalSplitAddOnFirewall(*row, *e.playing));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Handed over as the landing callback, so the smaller ones don't appear before the shot
        // has arrived.
        const auto split = [row, target = e.target, event = e.formula] { ShowSplit(*row, *target, event); };
        MatchView::Get().stage->ShowAction(
            {.model = row->Model, .under = e.begin, .shootTo = e.target, .landed = split, .isWaitAfterLanding = true}, e.Hold());
    };
}

// Baseball and Airstrike share this: nothing flies from the player, the effect appears at the
// target.
void strike(ActionData& a) {
    HitForDamage(a);
    ShowAtTarget(a);
}

void thunder(ActionData& a) {
    HitForDamage(a);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Looks at the block 0.4 seconds later, so it is whoever stands there at that moment who
        // counts. An empty block gets no shock effect.
        After(0.4f, [target = engine::Ref(e.target)] {
            if (target && !target->Characters().empty()) MatchView::Get().stage->DrawEffect("Eff_ElectricShock", *target, 3);
        });
        // Only the main effect holds the event; the delayed shock runs beside it.
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, e.Hold());
    };
}

}  // namespace

void StartDamageActions() {
    AddBinder(ActionEffect::Missile, missile);
    AddBinder(ActionEffect::Grenade, grenade);
    AddBinder(ActionEffect::RKG, rkg);
    AddBinder(ActionEffect::Baseball, strike);
    AddBinder(ActionEffect::Airstrike, strike);
    AddBinder(ActionEffect::Thunder, thunder);
}
