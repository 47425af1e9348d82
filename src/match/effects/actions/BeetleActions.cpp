// The beetle saves up force, a buff that each of its actions names. With it, the beetle strikes harder and further.
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/Knock.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// PlaySlam releases its hold after this time and not when the walk reports back, so a change to
// the length of the walk needs a change here.
constexpr float dash = 2.25f;  // seconds: up, across the board and down

// Reads a debug switch of the row. It is false until somebody turns it on.
bool IsFixed(const ActionData& row, std::string_view value) { return row.debug.Formula[value].Status; }
// Both switches start as off. The first makes an action count as forced without the buff, the
// second gives the force again without asking the passive.
void AddFixedValues(ActionData& a) {
    a.debug.Formula = Service::Formula("fixforce", false);
    a.debug.Formula.AddFormula("passiveforcebonus", false);
}

// A row whose buff cannot be found counts as having no force.
bool HasForce(const ActionData& row, const PlayingData& player) {
    const BuffData* force = BuffOf(row);
    return force && player.buffs()->isHave(*force);
}
// Any result of the passive other than 0 gives the buff. Callers settle whether the current action
// is forced before this, so the new force is meant for a later one.
void MaybeForceAgain(const ActionData& row, PlayingData& player, const Service::Formula& event) {
    if (IsFixed(row, "passiveforcebonus") || PassiveManager::Calculate(PassiveAbility::ForceBonus, 0, player) != 0)
        GiveBuff(event, &player, player, BuffOf(row));
}

// Leaves out the actor, who may be standing on one of the blocks.
std::vector<PlayingData*> OthersOn(const Blocks& blocks, const PlayingData& actor) {
    std::vector<PlayingData*> others = BlockAreaSystem::PlayersOn(blocks);
    std::erase(others, &actor);
    return others;
}
// Records a hit of 0, so that a player is marked as hit even where no damage is added.
void AddZeroHit(const Service::Formula& event, PlayingData& from, PlayingData& hit) {
    Service::Formula(event).AddFormula(EventService::CreateEvent::Hit(&from, hit, "action", 0));
}

// ---- the punch: with the force it throws everybody it hits

Blocks WhereThrown(const ActionData& row, const BlockObj& from) {
    // Prefers blocks in the full range and falls back to nearer ones. With a range of 2 and 3 it
    // first looks 2 to 3 blocks away, and if nothing is left there, from 0 to 3. The result is
    // empty if the range is incomplete or both searches find nothing.
    const std::vector<double>& range = row.Formula["range"].Range();
    if (range.size() < 2) return {};
    const auto ring = [&](double min) {
        return BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(from, std::int32_t(min), std::int32_t(range[1])));
    };
    const Blocks far = ring(range[0]);
    return far.empty() ? ring(0) : far;
}

// The calculation decides once whether the punch is forced and writes isForce into the event. The
// hit, the animation and the display all read that entry and do not look at the buff again.
void beetlepunch(ActionData& a) {
    AddFixedValues(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The entry is added only when true. The readers take a missing one as false.
        if (IsFixed(*row, "fixforce") || HasForce(*row, *e.playing)) e.formula.AddFormula("isForce", true);
        // The passive is asked anew for each player on the block, so one may be stunned and
        // another not.
        for (PlayingData* hit : BlockAreaSystem::PlayersOn({e.target}))
            if (PassiveManager::Calculate(PassiveAbility::BeetleBump, 0, *e.playing) != 0)
                GiveBuff(e.formula, e.playing, *hit, BuffData::Find(BuffEffect::stun));
        MaybeForceAgain(*row, *e.playing, e.formula);
    };
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // AddHit stands first because the damage applies with or without force. The tests after it
        // only decide about the throw, and the beetle never throws itself.
        if (!AddHit(*row, e) || !e.formula["isForce"].Status || e.hit == e.sender) return;
        // With nowhere to land the player is hurt but not moved.
        if (const Blocks to = WhereThrown(*row, *e.hit->block()); !to.empty()) Knock::Cal(e, to, *row);
    };
    a.caster.Action.OnActionAnim = [](Core::CoreAction::ActionAnim& e) {
        e.animState = std::int32_t(e.formula["isForce"].Status ? AnimState::ability_1 : AnimState::ability_0);
    };
    ShowAtTarget(a);
    // Repeats the force and sender tests of the calculation, so that an ordinary punch shows no
    // more than the hit on the block. ShowAtTarget sets only OnCreating, which leaves this hook
    // free.
    a.caster.Action.OnHit = [](Core::CoreAction::Hit& e) {
        BlockAreaSystem::Board()->OnHit(e.hit->block(), BlockManager::HitType::hit, true);
        if (!e.formula["isForce"].Status || e.hit == e.sender) return;
        MatchView::Get().stage->SheckCamera();
        MatchView::Get().stage->DrawEffectOn("Eff_windup", *e.hit, 3);
        Knock::Play(e, WalkType::attckbounce);
    };
}

// ---- the slam: the beetle lands among the others, and the ground shakes

void CalSlam(ActionData& row, Core::CoreAction::Creating& e) {
    // The same blocks are used to find the players and are named in the event, so PlaySlam shakes
    // just those that were counted.
    const Blocks ring = BlockAreaSystem::Around(*e.target, 0, 1);
    const bool isForced = IsFixed(row, "fixforce") || HasForce(row, *e.playing);
    NameBlocks(e.formula, "earthquake", ring);
    e.formula.AddFormula("isForce", isForced);
    // Every other player nearby gets the hit of 0. The real damage comes on top only with force,
    // while the dizziness depends on the passive alone.
    for (PlayingData* near : OthersOn(ring, *e.playing)) {
        AddZeroHit(e.formula, *e.playing, *near);
        if (isForced) e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *near, row));
        if (PassiveManager::isHave(PassiveAbility::BeetleBump, *e.playing))
            GiveBuff(e.formula, e.playing, *near, BuffData::Find(BuffEffect::dizzy));
    }
    MaybeForceAgain(row, *e.playing, e.formula);
}

// Three things run side by side: the effect that waits for a cue in the animation, the walk to the
// target, and the timer that ends the action.
void PlaySlam(const ActionData& row, Core::CoreAction::Creating& e) {
    const AnimState anim = row.Formula["walkanim"].Enum(AnimState::none);
    const engine::Ref<CharacterObj> beetle = e.playing->character();
    // The ground effect starts 0.1 seconds after the cue, so its moment follows the animation and
    // not the dash time.
    beetle->look->WaitForCue(std::int32_t(anim), "echoslam", [row = &row, target = e.target, event = e.formula] {
        After(0.1f, [row, target, event] {
            MatchView::Get().stage->DrawEffect(row->Model, *target, 5);
            for (BlockObj* block : BlocksOf(event["earthquake"])) block->look->Sheck(0.35f);
            MatchView::Get().stage->SheckCamera();
        });
    });
    EventRenderManager::Walk::DiractWalking({.ID = EventRenderManager::TakeAction::PlayingID() + "-beetleslam",
                                             .playing = e.playing,
                                             .targetBlock = e.target,
                                             .anim = anim,
                                             .walk = WalkType::rocketturbo,
                                             .callback = [beetle] {
                                                 if (beetle) beetle->OnUnHideAlways(true);
                                             }});
    // Only this timer releases the hold, so the slam is not over before it. The hold is released
    // even if the character is gone.
    After(dash, [beetle, done = e.Hold()] {
        if (beetle) beetle->OnUnHideAlways(false);
        done();
    });
}

void beetleslam(ActionData& a) {
    AddFixedValues(a);
    HitForDamage(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalSlam(*row, e); };
    // The beetle ends up on the target block, so only blocks that can be moved on to may be aimed
    // at.
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) { e.blocks = BlockAreaSystem::Filter_CanMove(e.blocks); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlaySlam(*row, e); };
    a.caster.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        MatchView::Get().stage->DrawEffect(row->Formula["effectHit"].Text, *e.hit->block(), 5);
    };
}

// ---- the shock wave: spins everybody around, and with the force also on the way beyond

Blocks ShockBlocks(const ActionData& row, const PlayingData& player, BlockObj& begin, BlockObj& target) {
    // Without force this is the area next to the target. With force the action's own area, seen
    // from begin, is added.
    Blocks blocks = BlockAreaSystem::Around(target, -1, 1);
    if (!HasForce(row, player)) return blocks;
    const Blocks further = BlockAreaSystem::GetBlockTakeActionArea(AreaData(row.Formula), begin, target, &player);
    blocks.insert(blocks.end(), further.begin(), further.end());
    // The two areas can overlap, and a block listed twice would be shaken twice.
    return BlockAreaSystem::Filter_NotRepeatBlock(blocks);
}

void beetleshockwave(ActionData& a) {
    HitForDamage(a);
    // Aiming and calculation both use ShockBlocks, so the marked blocks match those that are hit
    // as long as the force has not changed in between.
    a.caster.Action.OnActionTargetDir = [row = &a](Core::CoreAction::ActionTargetDir& e) {
        e.blocks = ShockBlocks(*row, *e.playing, *e.begin, *e.target);
    };
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        const Blocks blocks = ShockBlocks(*row, *e.playing, *e.begin, *e.target);
        e.formula.AddFormula("isForce", HasForce(*row, *e.playing));
        NameBlocks(e.formula, "sheck", blocks);
        // The damage comes from HitForDamage. This loop marks everybody in the wider area with a
        // hit of 0, and stuns them if the player has the passive.
        for (PlayingData* near : OthersOn(blocks, *e.playing)) {
            AddZeroHit(e.formula, *e.playing, *near);
            if (PassiveManager::isHave(PassiveAbility::HeavyImpact, *e.playing))
                GiveBuff(e.formula, e.playing, *near, BuffData::Find(BuffEffect::stun));
        }
    };
    a.caster.Action.OnActionAnim = [](Core::CoreAction::ActionAnim& e) {
        e.animState = std::int32_t(e.formula["isForce"].Status ? AnimState::ability_5 : AnimState::ability_4);
    };
    // Takes the blocks from the event and does not work them out again, because by now the
    // player's force may differ from what it was at the calculation.
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        const Blocks blocks = BlocksOf(e.formula["sheck"]);
        MatchView::Get().stage->DrawEffect(row->Model, *e.target, 3);
        for (BlockObj* block : blocks) block->look->Sheck(0.25f);
        // The target is the block that the player already stands on, so they spin on the spot.
        for (PlayingData* near : OthersOn(blocks, *e.playing))
            EventRenderManager::Walk::DiractWalking({.playing = near, .targetBlock = near->block(), .walk = WalkType::sping});
    };
}

}  // namespace

// Has to run before actions are bound and the drop table is built. The force itself needs no rules
// of its own and uses the plain buff.
void StartBeetleActions() {
    AddBinder(ActionEffect::BeetlePunch, beetlepunch);
    AddBinder(ActionEffect::BeetleForce, buff);
    AddBinder(ActionEffect::BeetleSlam, beetleslam);
    AddBinder(ActionEffect::BeetleShockwave, beetleshockwave);
}
