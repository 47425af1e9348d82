// The turtle's cannon. An electric charge makes its next shot fly further and burst.
#include "match/board/BlockAreaSystem.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Null while the cannon has its normal load.
const BuffData* Charge(const PlayingData& player) {
    // Asked anew at each stage of the shot, for aiming, calculation, hit and display, so they
    // agree only as long as the buff stays on the player.
    return player.buffs()->IsAffect(Affect::electricbulletreload) ? BuffData::GetBuffDataData("bf_37") : nullptr;
}

// Bursts where it lands, if the event says so. A heavy one shakes what it hits.
void ShowBullet(const ActionData& row, const std::string& model, bool isHeavy, Core::CoreAction::Creating& e) {
    // Keeps its own copy of the event, because it runs at the landing, after the handler has
    // returned.
    const auto land = [row = &row, isHeavy, target = e.target, event = e.formula] {
        ShowSplit(*row, *target, event);
        // A bullet that isn't heavy loops over an empty list, so nothing shakes.
        for (BlockObj* block : isHeavy ? BlockHits(event) : Blocks()) block->look->Sheck(0.25f);
    };
    MatchView::Get().stage->ShowAction({.model = model, .under = e.begin, .shootTo = e.target, .landed = land}, e.Hold());
}

void grandcannon(ActionData& a) {
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        if (const BuffData* charge = Charge(*e.playing)) {
            // The charge's own formula says how much further: with a maximum of 3 and an increase
            // of 2, the blocks are built anew for 5.
            e.areaData.max += charge->Formula()["increasearea"].ValueInt();
            e.blocks = BlockAreaSystem::GetBlockTakeActionArea(e.areaData, *e.begin, *e.target, e.playing);
        }
        // Comes last, so that it covers the ordinary area as well as the one rebuilt for a charge.
        e.blocks = BlockAreaSystem::Filter_CanOpen(e.blocks);
    };
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        const BuffData* charge = Charge(*e.playing);
        // A normal load doesn't burst, and there is no charge to take away.
        if (!charge) return;
        CalSplitRandomAround(*row, *e.playing, *e.target, e.formula, CalSplitAddOnFirewall(*row, *e.playing));
        // The charge is spent through an entry in the event. OnHit and the display still ask for
        // it themselves, so they need the buff to be on the player when they run.
        e.formula.AddFormula(EventService::CreateEvent::DesBuff(e.playing, *e.playing, *charge));
    };
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // AddHit stands first, so the hit is tried in any case. The shock then needs three things:
        // an added hit, a charge and the passive.
        if (!AddHit(*row, e) || !Charge(*e.sender) || !PassiveManager::isHave(PassiveAbility::ElectricShock, *e.sender)) return;
        // The shooter is shocked along with the player who was hit, and counts as the giver of
        // both buffs.
        for (PlayingData* shocked : {e.hit, e.sender}) GiveBuff(e.formula, e.sender, *shocked, BuffOf(PassiveAbility::ElectricShock));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        const BuffData* charge = Charge(*e.playing);
        ShowBullet(*row, charge ? charge->Formula()["bulletchange"].Text : row->Model, true, e);
    };
}

// Poisons, and may leave ponds.
void causticbullet(ActionData& a) {
    HitForBuff(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        EnvironmentData* pond = EnvironmentData::GetEnvironmentData(row->Formula["environmentID"].Text);
        // Without the passive, or if the row names no known environment, the bullet does no more
        // than give its buff.
        if (!pond || !PassiveManager::isHave(PassiveAbility::CausticPond, *e.playing)) return;
        e.formula.AddFormula(EventService::CreateEvent::EnvironmentsAdd(e.playing, *pond, *e.target));
        // Further ponds need both passives, since an owner of CannonReloaded without CausticPond
        // has already left above.
        if (PassiveManager::isHave(PassiveAbility::CannonReloaded, *e.playing))
            CalSplitRandomAround(*row, *e.playing, *e.target, e.formula, SplitSpwan{100, pond});
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { ShowBullet(*row, row->Model, false, e); };
}

void electricshot(ActionData& a) {
    HitForDamage(a);
    // Splits on each shot, without a charge, and passes an empty add-on, so no environment comes
    // with the split.
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        CalSplitRandomAround(*row, *e.playing, *e.target, e.formula, {});
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { ShowBullet(*row, row->Model, true, e); };
}

}  // namespace

void StartCannonActions() {
    AddBinder(ActionEffect::GrandCannon, grandcannon);
    AddBinder(ActionEffect::CausticBullet, causticbullet);
    AddBinder(ActionEffect::ElectricShot, electricshot);
}
