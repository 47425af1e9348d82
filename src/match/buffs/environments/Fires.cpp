// Oil waits for a spark; a wall of fire burns players who walk through it, until its time is over or water puts it out.
#include "gamedata/match/ActionData.h"
#include "match/activity/GameActivityManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"

using namespace EnvironmentManager;
using EventService::CreateEvent::EnvironmentsDes;

namespace {

// The calculate handler puts the consequences into the formula, and the caster handlers show and
// carry out the hit on this block.
void oil(EnvironmentData& ev) {
    GoWhenOpened(ev);
    ev.calculate.Environment.OnHit = [row = &ev](Core::CoreEnvironment::Hit& e) {
        // Hits without an action, or with one that isn't fire, add nothing to the formula here.
        if (!e.action || !e.action->isDefine(DefineType::fire)) return;
        // The row names the environment that takes the place of the oil on this block. If no such
        // row exists, the blast still follows, without a fire.
        if (EnvironmentData* fire = EnvironmentData::GetEnvironmentData(row->Formula()["environmentID"].Text))
            e.formula.AddFormula(EventService::CreateEvent::EnvironmentsAdd(nullptr, *fire, *e.block));
        SplitBoom(Core::Call::calculate, nullptr, *e.block, *row, e.formula);
    };
    ev.caster.Environment.OnHit = [row = &ev](Core::CoreEnvironment::Hit& e) {
        SplitBoom(Core::Call::caster, nullptr, *e.block, *row, e.formula);
        DestoryOnHitAction(*row, e);
    };
    // Stepping onto the oil uses it up: the removal is added to the formula as an event.
    ev.caster.Environment.OnCheckIn = [row = &ev](Core::CoreEnvironment::CheckIn& e) {
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
    };
}

// True when it went out just now.
bool GoesOut(const EnvironmentData& fire, BlockObj& block) {
    // Either is enough: the block is a pond, or the activity that the row names as rain_id is
    // running.
    if (!block.BlockStatusData.isType(BlockType::Pond) && !GameActivityManager::isActiveCoolDown(fire.Formula()["rain_id"].Text))
        return false;
    block.EnvironmentInBlock.OnPlayingDes(fire);
    return true;
}

void firewall(EnvironmentData& ev) {
    GoWhenOpened(ev);
    LastTurns(ev);
    ev.calculate.Environment.OnCheckIn = [row = &ev](Core::CoreEnvironment::CheckIn& e) {
        // The hit counts for the player who placed the fire, not for the one whose turn it is.
        if (e.playing)
            e.formula.AddFormula(EventService::CreateEvent::Hit(e.block->EnvironmentInBlock.GetPlayerMaker(*row), *e.playing, *row));
    };
    ev.caster.Environment.OnCreating = [row = &ev](Core::CoreEnvironment::Creating& e) {
        // A fire that goes out at once is already removed from the block, so it must not get a
        // duration any more.
        if (!GoesOut(*row, *e.block)) InitTimeOut(*row, *e.block);
    };
    // Checked at the start of a turn as well, so that rain or a new pond doesn't have to wait for
    // its end. The result isn't needed, as nothing else happens here.
    ev.caster.Environment.OnStartturn = [row = &ev](Core::CoreEnvironment::Startturn& e) { GoesOut(*row, *e.block); };
    ev.caster.Environment.OnEndturn = [row = &ev](Core::CoreEnvironment::Endturn& e) {
        // Water is checked before time: a fire that is put out leaves the grass standing, and one
        // that reaches its end burns it.
        if (!GoesOut(*row, *e.block))
            TimeOut(Core::Call::caster, *row, *e.block, e.formula, [block = e.block] { block->onCutGrass(BlockObj::CutType::Burn); });
    };
}

}  // namespace

void StartFires() {
    AddBinder(CallEffect::oil, oil);
    AddBinder(CallEffect::firewall, firewall);
}
