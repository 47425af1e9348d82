// Blows on one block that do more than hurt: they cut and open it, stun, tear down what stands there, or burst.
#include <algorithm>

#include "engine/Random.h"
#include "match/board/EnvironmentManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/ArenaReward.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

void Shake(const Blocks& blocks) {
    for (BlockObj* block : blocks) block->look->Sheck(0.35f);
}

// ---- sword: may mow the grass, stun, and open what the block holds without breaking it

void CalReward(const ActionData& row, Core::CoreAction::Creating& e) {
    // Decides on the caster's side of the event what PlaySword will show. Nothing is opened here.
    const auto& there = e.target->EnvironmentInBlock.GetEnvironmentData();
    const bool isBroken = std::ranges::any_of(there, [](const EnvironmentData* each) { return EnvironmentManager::isCanHitstone(*each); });
    const bool isCrate = std::ranges::any_of(there, [](const EnvironmentData* each) { return each->CallEffect == CallEffect::airdrop; });
    // A reward needs a row that allows it, no air drop crate on the block, a block not marked
    // notreward, and either something there that can be broken or grass. Bare ground of another
    // type gives nothing.
    const bool isRewarding = row.Formula["reward"].Status && !isCrate && (isBroken || e.target->BlockStatusData.isType(BlockType::Grass)) &&
                             !e.target->BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::notreward);
    // This and the next entry are written even when false, and PlaySword relies on both.
    e.formula.AddFormula("isHaveReward", isRewarding);
    e.formula.AddFormula("isHaveEnvironmentDestory", isBroken);
    // A row in debug mode takes its chance from the debug formula, which sword sets to 100.
    const double chance = row.debug.isDebug ? row.debug.Formula["percent"].Value : row.Formula["bonuspercent"].Value;
    // The bonus is rolled only for a rewarding blow. When the roll fails no entry is added, which
    // PlaySword treats as no bonus. A chance of 0 never wins, since the roll is not below 0.
    if (isRewarding && chance > engine::RandomWhole(0, 100)) e.formula.AddFormula("bonus", row.Formula["bonuscount"].Value);
}

void PlaySword(const ActionData& row, Core::CoreAction::Creating& e) {
    BlockObj& block = *e.target;
    // The grass is not cut if the blow destroyed something on the block.
    const bool isDigging = row.Formula["dig"].Status,
               isCutting = row.Formula["cut"].Status && !e.formula["isHaveEnvironmentDestory"].Status;
    const auto bonus = e.formula["bonus"].ValueInt();
    if (isDigging) {
        MatchView::Get().stage->PlaySound("sfx_dig");
        block.look->SolfSheck(MatchView::Get().stage->WaitingTime(row.Model));
    }
    // Find runs on its own timers beside the animation, so the action does not wait for the drops
    // to be collected.
    if (e.formula["isHaveReward"].Status) ArenaReward::Find(block, *e.playing, bonus, "Eff_blockrewardbonus");
    // Runs when the display is over. The hold is released even if the block has gone, as otherwise
    // the action would stay held.
    const auto end = [at = engine::Ref(&block), isDigging, isCutting, done = e.Hold()] {
        if (at && isCutting) at->onCutGrass(BlockObj::CutType::Cut);
        if (at && isDigging) at->look->Sheck(0.25f);
        done();
    };
    // With a bonus the end comes showBonus seconds later, so the grass stays until the bonus has
    // had its time.
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = &block},
                                       [bonus, end] { bonus ? After(ArenaReward::showBonus, end) : end(); });
}

// The stun depends on AddHit, so a player whom the action may not affect is not stunned either.
void sword(ActionData& a) {
    a.debug.Formula = Service::Formula("percent", 100);
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        if (AddHit(*row, e) && row->Formula["stun"].Status) GiveBuff(e.formula, e.sender, *e.hit, BuffData::Find(BuffEffect::stun));
    };
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalReward(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlaySword(*row, e); };
}

// ---- heavy ones: with luck they stun

void HitAndBump(ActionData& a) {
    // AddHit is called first, so the damage does not depend on the passive, and the passive is not
    // asked for a player who cannot be hit.
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        if (AddHit(*row, e) && PassiveManager::Calculate(PassiveAbility::BeetleBump, 0, *e.sender) != 0)
            GiveBuff(e.formula, e.sender, *e.hit, BuffData::Find(BuffEffect::stun));
    };
}

void stomp(ActionData& a) {
    HitAndBump(a);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The shaking reaches as far as the action's target area, so a larger area in the data
        // also shakes more blocks.
        Shake(BlockAreaSystem::Around(*e.target, 0, row->TargetArea.max));
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target, .waiting = 0.2f}, e.Hold());
    };
}

// The things that the blow destroyed are known when its hits have been shown.
void CollectRubble(PlayingData& player, const Service::Formula& event) {
    // Counts the environment records that stand for something destroyed and passes over the
    // others: two such records among three give 2 energy with the first passive and a charge of 2
    // for the second.
    const auto torn = std::int32_t(std::ranges::count_if(event.GetFormulas(EventKey::Header::environment), [](const auto& record) {
        return record->GetArg(EventKey::Environment::environment_act_type).String() == EventKey::Environment::environment_des;
    }));
    // Energy and charge are given on the player's own client only, so that each thing destroyed
    // counts once.
    if (torn < 1 || !player.isSelf()) return;
    if (PassiveManager::isHave(PassiveAbility::EnergyOfDestroyer, player))
        MatchView::Get().console->Keep("energy", torn, player.block(), [] {});
    PassiveManager::Charge::AddCharge(PassiveAbility::SpeedDashLandslide, player, torn);
}

void impact(ActionData& a) {
    HitAndBump(a);
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, [player = engine::Ref(e.playing), event = e.formula,
                                                                                      done = e.Hold()] {
            // Releasing the hold has to come first, because it lets the hits go on. The count
            // follows 0.1 seconds later, when their records can be in the event.
            done();
            After(0.1f, [player, event] {
                if (player) CollectRubble(*player, event);
            });
        });
    };
}

// ---- a dive that may burst on to blocks around

void kamikaze(ActionData& a) {
    HitForDamage(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The empty last argument means that the burst leaves nothing behind on the blocks it
        // reaches.
        if (PassiveManager::isHave(PassiveAbility::DoubleBounce, *e.playing))
            CalSplitRandomAround(*row, *e.playing, *e.target, e.formula, {});
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Reads the blocks that the calculation tagged. Without the passive there are none, and
        // nothing is shot.
        ShowSplit(*row, *e.target, e.formula);
        Shake(BlockAreaSystem::Around(*e.target, -1, row->TargetArea.max));
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.target}, e.Hold());
    };
}

}  // namespace

// Has to run before InitLauncher and Init, or these effects would only wait and would be left out
// of the drop table.
void StartBlowActions() {
    AddBinder(ActionEffect::Sword, sword);
    AddBinder(ActionEffect::Stomp, stomp);
    AddBinder(ActionEffect::Impact, impact);
    AddBinder(ActionEffect::Kamikaze, kamikaze);
}
