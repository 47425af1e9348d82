// Buffs that react when their holder is hit: some break, some strike back.
//
// A reaction is calculated with the hit, and sent in the same event. It comes once, however many hits that event has.
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/buffs/BuffManager.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/buffs/kinds/StartBuffs.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/ArenaReward.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/FormulaAdjustment.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace BuffManager;
using Buff = Core::CoreBuff;

namespace {

// Reactions go into this shared list of further events, not into the hit that is being calculated.
Service::Formula Answers() { return FormulaAdjustment::OtherFormulaCall; }

// Draws nothing for a missing player or for one who stands on no block.
void Show(std::string_view effect, const PlayingData* player, float seconds) {
    if (player && player->block()) MatchView::Get().stage->DrawEffect(effect, *player->block(), seconds);
}

void BreakWhenHit(BuffData& b) {
    b.caster.Buff.OnHit = [row = &b](Buff::Hit& e) { e.playing->buffs()->DesBuff(*row); };
}

// Energy for the local player.
void GainEnergy(const BuffData& b, const PlayingData& player) {
    MatchView::Get().stage->PlaySound("sfx_heal");
    Show("Eff_moon_flower", &player, 3);
    MatchView::Get().console->Keep("energy", b.Formula()["value"].ValueInt(), player.block(), [] {});
}

// ---- shields

// A perfect one holds until its time is over.
void barrier(BuffData& b) {
    // The ordinary shield gets no expiry here: it stays until the first hit. The perfect one gets
    // only the expiry and ignores hits.
    if (!b.Formula()["perfectarmor"].Status) return BreakWhenHit(b);
    StandardExpiry(b);
}

void leafarmor(BuffData& b) {
    // Every way of losing the leaves ends in DesBuff; the hiding itself is undone in OnDes, so no
    // path has to remember it.
    const auto fall = [row = &b](PlayingData& player) { player.buffs()->DesBuff(*row); };
    b.caster.Buff.OnCreating = [row = &b, fall](Buff::Creating& e) {
        // The hiding is added before OnHide works out the visibility, and the pond is checked
        // last, so that leaves received in water fall off at once.
        if (PassiveManager::isHave(PassiveAbility::LeafHide, *e.playing)) e.playing->buffs()->AddSpecialAffect(*row, Affect::hide);
        if (e.playing->character()) e.playing->character()->OnHide();
        if (e.playing->block() && e.playing->block()->BlockStatusData.isType(BlockType::Pond)) fall(*e.playing);
    };
    b.caster.Buff.OnWalking = [fall](Buff::Walking& e) {
        if (e.target && e.target->BlockStatusData.isType(BlockType::Pond)) fall(*e.playing);
    };
    b.caster.Buff.OnHit = [fall](Buff::Hit& e) { fall(*e.playing); };
    b.caster.Buff.OnDes = [row = &b](Buff::Des& e) {  // no matter how it was removed
        if (e.buffData != row) return;
        // The hiding has to be gone before OnHide runs, or the character would be worked out as
        // still hidden.
        e.playing->buffs()->RemoveSpecialAffect(*row, Affect::hide);
        if (e.playing->character()) e.playing->character()->OnHide();
    };
    b.caster.Buff.OnTimeOut = [row = &b, fall](Buff::TimeOut& e) {
        if (e.playing->isSelf() && PassiveManager::isHave(PassiveAbility::EnergizingLeaf, *e.playing)) GainEnergy(*row, *e.playing);
        if (e.buffData == row) fall(*e.playing);
    };
}

// ---- gains

// The blow becomes one of the holder's cards.
void absorb(BuffData& b) {
    b.caster.Buff.OnHit = [row = &b](Buff::Hit& e) {
        e.playing->buffs()->DesBuff(*row);
        // All clients remove the buff, but only the holder's own client gets the card. A dead
        // holder gets none, and neither does a blow that is dropped by an ability.
        if (e.playing->isSelf() && e.playing->isAlive() && e.actionData && !e.actionData->isDropby(Dropby::ability))
            MatchView::Get().console->KeepItem({.itemType = ItemDrop::ItemData::ItemType::action, .action = e.actionData},
                                               e.playing->block());
    };
    StandardExpiry(b);
}

void energybooster(BuffData& b) {
    BreakWhenHit(b);
    b.caster.Buff.OnEndturn = [row = &b](Buff::Endturn& e) {
        // The gain comes before the time check, so the turn in which the buff ends still pays.
        if (e.playing->isSelf()) GainEnergy(*row, *e.playing);
        if (e.playing->buffs()->isTimeOut(*row)) e.playing->buffs()->DesBuff(*row);
    };
}

// ---- reactions

void counter(BuffData& b) {
    b.calculate.Buff.OnHit = [row = &b](Buff::Hit& e) {
        ActionData* blow = ActionData::GetActionData(row->Formula()["actionID"].Text);
        BlockObj* home = e.playing->block();
        // IsBuffOnceTime keeps this to one reaction per event. It is asked last, when the blow and
        // the holder's block are known to exist.
        if (!blow || !home || !e.playing->buffs()->IsBuffOnceTime(*row)) return;
        const BuffData* spray = PassiveManager::isHave(PassiveAbility::FuriousSpray, *e.playing)
                                    ? ActionDataManager::BuffOf(PassiveAbility::FuriousSpray)
                                    : nullptr;
        // The holder's block serves as both origin and target, so the area lies around the holder,
        // wherever the attacker stands.
        for (PlayingData* hit :
             BlockAreaSystem::PlayersOn(BlockAreaSystem::GetBlockTakeActionArea(blow->TargetArea, *home, *home, e.playing))) {
            Answers().AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, *blow));
            ActionDataManager::GiveBuff(Answers(), e.playing, *hit, spray);
        }
    };
    b.caster.Buff.OnHit = [row = &b](Buff::Hit& e) {
        // The effect is drawn on the holder and uses the model of the answering blow, not that of
        // the hit received.
        if (const ActionData* blow = ActionData::GetActionData(row->Formula()["actionID"].Text)) Show(blow->Model, e.playing, 5);
        e.playing->buffs()->DesBuff(*row);
    };
}

// The player whom the doll looks like takes the same hit.
void voodoo(BuffData& b) {
    b.calculate.Buff.OnHit = [row = &b](Buff::Hit& e) {
        // The linked player is the one who gave the buff. Without one, the holder just takes the
        // hit alone.
        PlayingData* linked = e.playing->buffs()->Maker(*row);
        if (!linked || !e.playing->buffs()->IsBuffOnceTime(*row)) return;
        // The damage is copied from the hit received: a hit of 12 sends another of 12 to the
        // linked player, with the holder as its sender.
        const auto hit = EventService::CreateEvent::Hit(e.playing, *linked, "voodoo", e.fdata->GetArg(EventKey::damage).Int());
        hit->AddArg("voodoo", linked->userSeat());
        Answers().AddFormula(hit);
    };
    b.caster.Buff.OnHit = [row = &b](Buff::Hit& e) {
        if (e.fdata->isHaveArg("voodoo")) Show(row->Model + "/hit", PlayingData::OfSeat(e.fdata->GetArg("voodoo").Int()), 5);
        e.playing->buffs()->DesBuff(*row);
    };
    StandardExpiry(b);
}

void lure(BuffData& b) {
    b.calculate.Buff.OnHit = [row = &b](Buff::Hit& e) {
        // A hit without a sender leaves nobody to give the buff to, so the test comes before the
        // once-per-event check.
        if (!e.sender || !e.playing->buffs()->IsBuffOnceTime(*row)) return;
        ActionDataManager::GiveBuff(Answers(), e.playing, *e.sender, BuffData::GetBuffDataData(row->Formula()["buffID"].Text));
        // The passive adds a second buff to the first and doesn't replace it.
        if (PassiveManager::isHave(PassiveAbility::SupremeLure, *e.playing))
            ActionDataManager::GiveBuff(Answers(), e.playing, *e.sender, ActionDataManager::BuffOf(PassiveAbility::SupremeLure));
    };
    BreakWhenHit(b);
}

}  // namespace

// A buff function has no effect until it is bound to its BuffEffect here.
void StartHitBuffs() {
    AddBinder(BuffEffect::barrier, barrier);
    AddBinder(BuffEffect::leafarmor, leafarmor);
    AddBinder(BuffEffect::absorb, absorb);
    AddBinder(BuffEffect::energybooster, energybooster);
    AddBinder(BuffEffect::counter, counter);
    AddBinder(BuffEffect::voodoo, voodoo);
    AddBinder(BuffEffect::lure, lure);
}
