// Help and mischief beyond a buff: the sun that everybody sees, the stink that spreads, the balloon that carries
// its passenger away.
#include "engine/Random.h"
#include "match/board/BlockAreaSystem.h"
#include "match/buffs/PassiveManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/Walk.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Everybody else in the light is hit without damage; players whom the action may affect get the buff, too.
void sunshine(ActionData& a) {
    buff(a);
    a.calculate.Action.OnHit = [row = &a, give = a.calculate.Action.OnHit](Core::CoreAction::Hit& e) {
        if (e.hit != e.sender) e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, "", 0));
        give(e);
    };
}

void fartbomb(ActionData& a) {
    buff(a);
    a.calculate.Action.OnCreating = [](Core::CoreAction::Creating& e) {
        if (PassiveManager::isHave(PassiveAbility::FartBombArea, *e.playing)) e.formula.AddFormula("fartbombarea", true);
    };
    a.caster.Action.OnActionTargetDir = [](Core::CoreAction::ActionTargetDir& e) { GrowArea(e, PassiveAbility::FartBombArea); };
    a.caster.Action.OnActionAnim = [](Core::CoreAction::ActionAnim& e) {
        e.animState = std::int32_t(e.formula["fartbombarea"].isHave ? AnimState::ability_4 : AnimState::ability_1);
    };
}

// ---- the flight: the player's whole team gets the buff, wherever they stand, and the player lands on any free block

void CalFlight(const ActionData& row, Core::CoreAction::Creating& e) {
    const BlockObj* to = engine::AnyOf(BlockAreaSystem::GetBlockOpenFrom(*e.begin));
    e.formula.AddFormula(EventKey::blockID, (to ? to : e.begin)->ID).SetTag(row.ID);
    for (PlayingData* player : PlayingData::Ready())
        if (EventService::isCanAction(e.playing, *player, &row)) GiveBuff(e.formula, e.playing, *player, BuffOf(row));
}

void PlayFlight(const ActionData& row, Core::CoreAction::Creating& e) {
    Stage& stage = *MatchView::Get().stage;
    const engine::Ref<CharacterObj> flying = e.playing->character();
    const bool isSelf = e.playing->isSelf();
    flying->OnUnHideAlways(true);
    if (isSelf) CharacterManager::OnViewBodyUnhideAllPlayer(true);
    const auto land = [isSelf, done = e.Hold()] {
        if (isSelf) CharacterManager::OnComeDown();
        done();
    };
    // The time of its animation passes first; then it carries the player off.
    stage.ShowAction(
        {.model = row.Model, .under = e.target, .isSeen = false},
        [row = &row, flying, land, at = e.target, to = BlockObj::GetBlock(e.formula.GetFormula(EventKey::blockID, row.ID)->ValueInt())] {
            Stage& stage = *MatchView::Get().stage;
            stage.PlaySound("sfx_movebody");
            stage.ShowAction({.model = row->Model, .under = at, .waiting = 0}, [] {});
            if (flying) {
                flying->OnUnHideAlways(false);
                EventRenderManager::Walk::DiractWalking({.playing = &flying->player(), .targetBlock = to, .walk = WalkType::warp});
            }
            After(0.25f, land);
        });
}

void fly(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalFlight(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayFlight(*row, e); };
}

}  // namespace

void StartFlightActions() {
    AddBinder(ActionEffect::Sunshine, sunshine);
    AddBinder(ActionEffect::FartBomb, fartbomb);
    AddBinder(ActionEffect::Fly, fly);
}
