// Blows that throw everybody they meet. Friends are thrown, too, but not hurt.
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/buffs/PassiveManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/Knock.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Reads the block where the player stands at this moment, so it has to be called before
// Knock::Play sends them off.
void ShowBlow(const Core::CoreAction::Hit& e) { BlockAreaSystem::Board()->OnHit(e.hit->block(), BlockManager::HitType::hit, true); }

void hornuppercut(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // The result of AddHit is ignored on purpose of the throw: whether or not the hit counts,
        // Knock::Cal follows.
        AddHit(*row, e);
        // Two numbers are needed, the nearest and farthest distance. With fewer, Cal gets no
        // candidates and the player stays in place.
        const std::vector<double>& range = row->Formula["range"].Range();
        Knock::Cal(e,
                   range.size() < 2 ? Blocks() : BlockAreaSystem::Around(*e.hit->block(), std::int32_t(range[0]), std::int32_t(range[1])),
                   *row);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->DrawEffect(row->Model, *e.target, 3);
        // Covers those without a hit entry; the players who were hit are thrown in OnHit below.
        Knock::PlayUnhurt(e.formula, WalkType::attckbounce);
    };
    a.caster.Action.OnHit = [](Core::CoreAction::Hit& e) {
        ShowBlow(e);
        MatchView::Get().stage->DrawEffectOn("Eff_windup", *e.hit, 3);
        Knock::Play(e, WalkType::attckbounce);
    };
}

// ---- the dash: the player takes a block, and pushes others out of the way

Blocks WherePushed(const ActionData& row, const Core::CoreAction::Hit& e, BlockObj& landing) {
    BlockObj& from = *e.hit->block();
    // Somebody on the landing block itself is in no particular direction from it, so any block at
    // a distance of 1 to 2 will do.
    if (&from == &landing) return BlockAreaSystem::Around(from, 1, 2);
    // The area starts at the landing block and aims at the player's block, so it depends on which
    // side of the dash they stand.
    return BlockAreaSystem::Filter_DiCut(BlockAreaSystem::GetBlockTakeActionArea(AreaData(row.Formula), landing, from, e.sender), {&from});
}

void quickdash(ActionData& a) {
    // The player ends up on the chosen block, so only blocks that can be moved to are offered.
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) { e.blocks = BlockAreaSystem::Filter_CanMove(e.blocks); };
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The hits need to know where the dash ends and read it from this entry, so it must be
        // written before they are calculated.
        e.formula.AddFormula("actiontargetblock", e.target->ID).SetTag(core::NameOf(row->ActionType));
    };
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        AddHit(*row, e);
        BlockObj* landing = BlockObj::GetBlock(e.formula["actiontargetblock"].ValueInt());
        // Without a landing block the throw is left out, but the hit and the buff below still
        // count.
        if (landing) Knock::Cal(e, WherePushed(*row, e, *landing), *row);
        // Friends are pushed as well, but the buff of HeavySlam is only for opponents.
        if (!e.hit->isTeamOf(*e.sender) && PassiveManager::isHave(PassiveAbility::HeavySlam, *e.sender))
            GiveBuff(e.formula, e.sender, *e.hit, BuffOf(PassiveAbility::HeavySlam));
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Creating this callback already takes the hold, so the action stays open for the whole
        // dash. Players without a hit are thrown on arrival, before done lets the action finish.
        const auto arrive = [done = e.Hold(), event = e.formula] {
            MatchView::Get().stage->SheckCamera();
            Knock::PlayUnhurt(event, WalkType::sping);
            done();
        };
        // The walk calls back first, and arrive follows 1.35 seconds after that.
        EventRenderManager::Walk::DiractWalking({.ID = EventRenderManager::TakeAction::PlayingID() + "-quickdash",
                                                 .playing = e.playing,
                                                 .targetBlock = e.target,
                                                 .anim = row->Formula["walkanim"].Enum(AnimState::none),
                                                 .walk = WalkType::rocketturbo,
                                                 .callback = [arrive] { After(1.35f, arrive); }});
    };
    a.caster.Action.OnHit = [](Core::CoreAction::Hit& e) {
        ShowBlow(e);
        Knock::Play(e, WalkType::sping);
    };
}

}  // namespace

void StartKnockbackActions() {
    AddBinder(ActionEffect::HornUppercut, hornuppercut);
    AddBinder(ActionEffect::QuickDash, quickdash);
}
