// Waves over an area: they find what hides there, take the energy of machines and critters, or remove their buffs.
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/counted/RampageManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// ---- players who are found count as touched, and traps show themselves

void scaner(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // Saved on the sender's own client only, and only for a hit that AddHit accepts.
        if (AddHit(*row, e) && e.sender->isSelf()) RampageManager::SaveRampage(RampageType::Scanner, *e.sender, e.hit->block(), nullptr);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The target serves as both start and aim, so the area does not depend on where the player
        // stands.
        for (BlockObj* block :
             BlockAreaSystem::GetBlockTakeActionArea(*row, *e.target, *e.target, ActionAreaType::ActionAreaDamage, *e.playing)) {
            EnvironmentObj* trap = block->EnvironmentInBlock.GetParentEnvironmentObj(CallEffect::trap);
            // Blocks without a trap show nothing; the wave itself is shown once, after the loop.
            if (!trap) continue;
            trap->Unhide();
            BlockAreaSystem::Board()->OnHit(block, BlockManager::HitType::hit, false);
        }
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, e.Hold());
    };
}

// ---- energy: every client lowers its own player's, and the host that of bots. A player with the coil gets a part of it

std::int32_t Drain(const ActionData& row, PlayingData& victim) {
    // Must be read before TakeEnergy lowers the charge. With a Value of 5, a player who has 3 left
    // yields 3, while a bot counts as the full 5.
    const std::int32_t taken = victim.isBot() ? row.Value : std::min(victim.stateData->EnergyCharge.Int(), row.Value);
    TakeEnergy(victim, row.Value);
    // A victim who is on no block still loses energy, but there is nowhere to draw the effect.
    if (victim.block()) MatchView::Get().stage->DrawEffect(row.Model + "/down", *victim.block(), 5);
    return taken;
}

void PlayEmp(const ActionData& row, Core::CoreAction::Creating& e) {
    // Shared by both callbacks: drain adds to it when the shot lands, and pullBack reads the sum
    // at the end. A plain number would be copied into each of them and stay 0 in pullBack.
    const auto drained = std::make_shared<std::int32_t>(0);
    // Keeps a reference to the row and runs later, so the row has to outlive the shot.
    const auto drain = [&row, drained, event = e.formula] {
        for (const auto& entry : event.GetFormulas("emp"))
            if (PlayingData* victim = PlayingData::OfSeat(entry->ValueInt())) *drained += Drain(row, *victim);
    };
    // The player may be gone by the time this runs, hence the Ref. done stands outside the
    // conditions, so the action ends even when nothing is pulled back.
    const auto pullBack = [drained, player = engine::Ref(e.playing), done = e.Hold()] {
        if (player && player->isSelf() && PassiveManager::isHave(PassiveAbility::PullbackEmp, *player))
            if (const auto energy = std::int32_t(PassiveManager::Calculate(PassiveAbility::PullbackEmp, *drained, *player)); energy != 0)
                MatchView::Get().console->Keep("energy", energy, player->block(), [] {});
        done();
    };
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = e.begin, .shootTo = e.target, .landed = drain}, pullBack);
}

void emp(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // Written for everybody who is met, since PlayEmp drains by these entries. The hit without
        // damage is added only for players whom the action may affect.
        e.formula.AddFormula("emp", e.hit->userSeat());
        if (EventService::isCanAction(e.sender, *e.hit, row)) e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, "", 0));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayEmp(*row, e); };
}

// ---- buffs: all of them, or only those that hurt friends and help others

bool IsWashedOff(const BuffData& buff, const PlayingData& sender, const PlayingData& hit) {
    // System buffs stay, whatever the sender has. Without SanctuaryClassify all others go; with
    // it, a friend loses the negative ones and an opponent the positive ones.
    if (buff.BuffType == BuffType::System) return false;
    if (!PassiveManager::isHave(PassiveAbility::SanctuaryClassify, sender)) return true;
    return buff.Addition == (sender.isTeamOf(hit) ? Addition::Negative : Addition::Positive);
}

void sanctuary(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        if (!EventService::isCanAction(e.sender, *e.hit, row)) return;
        // Added even if no buff is removed, so the effect appears on every player the action
        // affects.
        e.formula.AddFormula("sanctuary", e.hit->userSeat());
        for (const BuffData* buff : e.hit->buffs()->GetBuffData())
            if (IsWashedOff(*buff, *e.sender, *e.hit)) e.formula.AddFormula(EventService::CreateEvent::DesBuff(e.sender, *e.hit, *buff));
    };
    a.caster.Action.OnActionTargetDir = [](Core::CoreAction::ActionTargetDir& e) { GrowArea(e, PassiveAbility::SanctuaryArea); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The seats are looked up again when casting, and a player who is missing or on no block
        // is skipped.
        for (const auto& entry : e.formula.GetFormulas("sanctuary"))
            if (const PlayingData* hit = PlayingData::OfSeat(entry->ValueInt()); hit && hit->block())
                MatchView::Get().stage->DrawEffect(row->Model + "/hit", *hit->block(), 5);
        // The hold is released when this action ends; the effects drawn above are not waited for.
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target, .isSeen = e.playing->isShowEffect()}, e.Hold());
    };
}

}  // namespace

void StartScanActions() {
    AddBinder(ActionEffect::Scanner, scaner);
    AddBinder(ActionEffect::EMP, emp);
    AddBinder(ActionEffect::Sanctuary, sanctuary);
}
