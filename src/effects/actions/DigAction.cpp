// The shovel: opens a block, hurts whoever stands on it, and brings up what lies below.
#include <algorithm>

#include "board/BlockAreaSystem.h"
#include "board/EnvironmentManager.h"
#include "board/EnvironmentObj.h"
#include "buffs/PassiveManager.h"
#include "effects/ActionDataManager.h"
#include "effects/ArenaReward.h"
#include "effects/actions/StartActions.h"
#include "engine/Random.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
#include "match/event/ChooseGround.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// With a bonus, both the reward and the end of the action wait this long.
constexpr float showBonus = 1.35f;

// Something sturdy lies there: it falls first, and the block stays.
bool IsGuarded(const BlockObj& block) {
    // One and the same thing must meet both conditions; two things that meet one each do not guard
    // the block.
    return std::ranges::any_of(block.EnvironmentInBlock.GetEnvironmentData(), [](const EnvironmentData* e) { return EnvironmentManager::isCanHitstone(*e) && e->CallEffect != CallEffect::none; });
}

// Decides the outcome and writes it into the event's formula, from which PlayDig reads "bonus" and
// "isHaveEnvironmentDestory".
void CalDig(const ActionData& row, Core::CoreAction::Creating& e) {
    if (IsGuarded(*e.target)) e.formula.AddFormula("isHaveEnvironmentDestory", true);
    const double chance = row.debug.isDebug ? row.debug.Formula["percent"].Value : row.Formula["bonuspercent"].Value;
    // A chance of 30 wins on draws from 0 to 29 and loses on 30. A chance of 0 cannot win, as no
    // draw is below 0. The entry is written only on a win.
    if (chance > engine::RandomWhole(0, 100)) e.formula.AddFormula("bonus", row.Formula["bonuscount"].Value);
}

void PlayDig(const ActionData& row, Core::CoreAction::Creating& e) {
    BlockObj& block = *e.target;
    // Read before the block is opened below, so that opening it cannot change the answer.
    const bool isRewarding = !block.BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::notreward);
    const auto bonus = e.formula["bonus"].ValueInt();
    // The action is held until done is called, so each way through the last callback must call it.
    const auto done = e.Hold();
    engine::Node* arena = ArenaManager::Instant->GetNode();
    MatchView::Get().stage->PlaySound("sfx_dig");
    // Notes what is hidden at this moment, ahead of the opening.
    for (EnvironmentObj* there : block.EnvironmentInBlock.EnvironmentObjs()) there->isDisplayUnhideOnDes = there->isHidden;
    if (e.playing->isDominate() && !e.formula["isHaveEnvironmentDestory"].Status) EventRenderManager::ChooseGround::NpcOpenBlock({&block}, e.playing, {}, true);
    block.look->SolfSheck(1);
    // Only the digging player's own client rolls the reward, or it would be rolled once on each.
    // The wait keeps references, and nothing is given if the block or the player is gone by then.
    if (isRewarding && e.playing->isSelf())
        Service::Timmer::Wait(bonus ? showBonus : 0.01f, arena, [at = engine::Ref<BlockObj>(&block), player = engine::Ref<PlayingData>(e.playing), bonus] {
            if (at && player) ArenaReward::Keep(ArenaReward::OpenBlock(*at, bonus, *player), at.Get());
        });
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = &block}, [done, bonus, arena = engine::Ref<engine::Node>(arena)] {
        // Without a bonus, or when the arena is gone and cannot carry the timer, the action ends
        // at once.
        if (bonus && arena) Service::Timmer::Wait(showBonus, arena.Get(), done);
        else done();
    });
}

void dig(ActionData& a) {
    HitForDamage(a);
    // In debug mode CalDig takes its chance from here: 100 wins on every draw below 100.
    a.debug.Formula = Service::Formula("percent", 100);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalDig(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayDig(*row, e); };
    // The area has to grow before the blocks are taken from it. Players without the ability keep
    // the blocks they came with, and the filter for blocks that can be opened applies to both.
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        if (PassiveManager::isHave(PassiveAbility::DigArea, *e.playing)) {
            PassiveManager::Grow(PassiveAbility::DigArea, e.areaData, *e.playing);
            e.blocks = BlockAreaSystem::GetBlockTakeActionArea(e.areaData, *e.begin, *e.target, e.playing);
        }
        e.blocks = BlockAreaSystem::Filter_CanOpen(e.blocks);
    };
}

}  // namespace

void StartDigAction() { AddBinder(ActionEffect::Dig, dig); }
