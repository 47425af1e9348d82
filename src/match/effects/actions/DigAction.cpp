// The shovel: opens a block, hurts the players on it, and brings up what lies below.
#include <algorithm>

#include "engine/Random.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/ArenaReward.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/ChooseGround.h"
#include "match/event/EventOrder.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Something sturdy lies there: it breaks first, and the block stays.
bool IsGuarded(const BlockObj& block) {
    // A block with nothing on it counts as unguarded, since any_of over an empty list is false. An
    // environment that can be hit but has CallEffect::none does not guard either.
    return std::ranges::any_of(block.EnvironmentInBlock.GetEnvironmentData(), [](const EnvironmentData* e) {
        return EnvironmentManager::isCanHitstone(*e) && e->CallEffect != CallEffect::none;
    });
}

// Runs in the calculation and leaves its results in the event; PlayDig only reads them, so the
// bonus is not drawn a second time when the dig is shown.
void CalDig(const ActionData& row, Core::CoreAction::Creating& e) {
    if (IsGuarded(*e.target)) e.formula.AddFormula("isHaveEnvironmentDestory", true);
    const double chance = row.debug.isDebug ? row.debug.Formula["percent"].Value : row.Formula["bonuspercent"].Value;
    // The comparison is strict: with a chance of 30, draws from 0 to 29 win and 30 does not. A
    // chance of 0 cannot win.
    if (chance > engine::RandomWhole(0, 100)) e.formula.AddFormula("bonus", row.Formula["bonuscount"].Value);
}

void PlayDig(const ActionData& row, Core::CoreAction::Creating& e) {
    BlockObj& block = *e.target;
    const bool isRewarding = !block.BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::notreward);
    const auto bonus = e.formula["bonus"].ValueInt();
    MatchView::Get().stage->PlaySound("sfx_dig");
    // Has to happen before the block opens: whatever is still hidden now is marked, and whatever
    // already lies in sight has its mark cleared.
    for (EnvironmentObj* there : block.EnvironmentInBlock.EnvironmentObjs()) there->isDisplayUnhideOnDes = there->isHidden;
    if (!e.formula["isHaveEnvironmentDestory"].Status) {
        const std::string opening = EventOrder::NamePart("dig");
        if (e.playing->isDominate()) EventRenderManager::ChooseGround::NpcOpenBlock({&block}, e.playing, {}, true, opening);
    }
    block.look->Dig();
    block.look->SolfSheck(1);
    if (isRewarding) {
        // The block may be gone half a second later, so the callback holds a Ref and tests it.
        After(0.5f, [at = engine::Ref(&block)] {
            if (at) at->look->SolfSheck(0.5f);
        });
        ArenaReward::Find(block, *e.playing, bonus, row.Model + "/bonus");
    }
    // The hold is taken here and released by done. With a bonus, done waits for
    // ArenaReward::showBonus after the action; without one, it runs as soon as the action ends.
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = &block},
                                       [done = e.Hold(), bonus] { bonus ? After(ArenaReward::showBonus, done) : done(); });
}

void dig(ActionData& a) {
    // Depends on CalDig having written the flag before the hits are calculated.
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {  // a block that opens hurts them by itself
        if (e.formula["isHaveEnvironmentDestory"].Status) AddHit(*row, e);
    };
    a.debug.Formula = Service::Formula("percent", 100);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalDig(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayDig(*row, e); };
    // The area grows first and is filtered afterwards, so blocks added by the passive must be
    // openable, too.
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        GrowArea(e, PassiveAbility::DigArea);
        e.blocks = BlockAreaSystem::Filter_CanOpen(e.blocks);
    };
}

}  // namespace

void StartDigAction() { AddBinder(ActionEffect::Dig, dig); }
