/*
 * Works out what an action does and plays it back. Calculate lets the action, the buffs, the area
 * and the stage write into one formula, which Call sends. On arrival, Callback makes a Playback
 * that passes through the stage's PlayCombat, the character's movement, Release and ShowHits to
 * End, where RanderCallbackCenter applies the results. `playing` holds the one action that runs,
 * and a new one ends it first. The steps are callbacks that may come late, so they look at
 * `isDone` and do nothing once End has run.
 */
#include "match/event/TakeAction.h"

#include <algorithm>

#include "foundation/time/Timmer.h"
#include "gamedata/match/ActionData.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/board/BlockAreaSystem.h"
#include "match/bots/BotSystem.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace EventRenderManager::TakeAction {
namespace {

constexpr float longestPlayback = 30;  // seconds, however slow the match is shown

// One action on its way from the first movement to its results.
struct Playback {
    // References without ownership: the player, the action and both blocks have to outlive the
    // playback.
    PlayingData& player;
    ActionData& action;
    BlockObj &begin, &target;
    Service::Formula formula;
    std::int32_t number;
    // Read when the Playback is created, while its own event is the one that plays.
    std::string ID = PlayerEventManager::Playing().Uni;
    // Holds the event open while the action is shown; End lets go of it after the results are
    // applied.
    std::shared_ptr<void> event = EventOrder::Keep();
    bool isDone = false;
};
std::shared_ptr<Playback> playing;
// The reset drops the playback without calling End, so Finish finds nothing to apply in the next
// match.
const bool isReset = MatchReset::Add([] { playing.reset(); });

// Reached from the stage, from the time limit and from Finish. The exchange lets the first
// through, so the results are handed on once.
void End(const std::shared_ptr<Playback>& p) {
    if (std::exchange(p->isDone, true)) return;
    // After a reset, an old playback may end while `playing` holds a newer one, which must stay.
    if (playing == p) playing.reset();
    if (p->player.character()) p->player.character()->OnTakeActionFinish();
    if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->SetGamePauseTiming(false, GamePauseType::TakeAction, 0);
    // Parts of the event may still be running. The event is released after the results, so that
    // what follows it finds them applied.
    EventOrder::AfterParts([p] {
        RanderCallbackCenter::CallBack(TurnState::TakeAction, &p->player, p->formula, p->number);
        p->event.reset();
    });
}

// Shows what Calculate has decided: first the hits on players, from the event's records, then
// those on blocks, from the block IDs tagged as hit. Seats without a player and unknown blocks are
// passed over.
void ShowHits(const Playback& p) {
    for (const auto& record : p.formula.GetTag(EventKey::eventData)) {
        if (record->Name != EventKey::Header::hit) continue;
        Core::CoreAction::Hit e(&p.action);
        e.sender = &p.player;
        e.hit = PlayingData::OfSeat(record->GetArg(EventKey::hitSeat).Int());
        e.formula = p.formula;
        e.hitFD = record;
        if (e.hit) e.CallEvent(Core::Call::caster);
    }
    for (const auto& record : p.formula.GetFormulas(EventKey::blockIDs, EventKey::Header::hit)) {
        BlockObj* block = BlockObj::GetBlock(record->ValueInt());
        if (!block) continue;
        block->OnHitBlock(p.player, &p.action);
        Core::CoreEnvironment::Hit e(block);
        e.playing = &p.player;
        e.action = &p.action;
        e.formula = p.formula;
        e.hitFD = record;
        e.CallEvent(Core::Call::caster);
    }
}

// The blow has fallen, or the shot left: what follows is shown, then the hits.
void Release(const std::shared_ptr<Playback>& p) {
    if (p->isDone) return;
    const FormulaAdjustment::Playback queued(&p->player);
    const auto hits = [p] {
        if (p->isDone) return;
        // This runs when Release may long have returned and its own guard is gone, so it takes
        // another.
        const FormulaAdjustment::Playback queued(&p->player);
        ShowHits(*p);
        MatchView::Get().stage->FinishCombat([p] { End(p); });
    };
    // The buffs are told while the action is still being shown, so its end waits for them.
    Core::CoreAction::Creating e(&p->action);
    e.playing = &p->player;
    e.begin = &p->begin;
    e.target = &p->target;
    e.formula = p->formula;
    // The hits are the continuation of this context: they come after what the handler and the
    // buffs start between Begin and End, and after the remaining parts of the event.
    e.Begin([hits] { EventOrder::AfterParts(hits); });
    if (p->action.caster.Action.OnCreating) p->action.caster.Action.OnCreating(e);
    Core::CoreBuff::Action buff(&p->player);
    buff.action = &p->action;
    buff.begin = &p->begin;
    buff.target = &p->target;
    buff.formula = p->formula;
    buff.CallEvent(Core::Call::caster);
    e.End();
}

void CallHits(PlayingData& player, ActionData& action, BlockObj& target, Service::Formula formula, const Blocks& area) {
    std::vector<PlayingData*> hit = BlockAreaSystem::PlayersOn(area);
    // An action for the player alone on a single block hits one player, even if several stand
    // there. With seats 2, 0 and 3 on the block and seat 0 acting, seat 0 is hit; if seat 0 is not
    // among them, it is seat 2, the first.
    if (action.ActionTargetType == ActionTargetType::Onlyme && action.TargetArea.areaType == AreaType::single && hit.size() > 1)
        hit = {std::ranges::count(hit, &player) > 0 ? &player : hit.front()};
    for (PlayingData* each : hit) {
        Core::CoreAction::Hit e(&action);
        e.sender = &player;
        e.hit = each;
        e.formula = formula;
        e.CallEvent(Core::Call::calculate);
    }
}

}  // namespace

Service::Formula Calculate(PlayingData& player, ActionData& action, BlockObj& target) {
    // Copies of a formula share their content: what the handlers below add to theirs is in the one
    // that is returned.
    Service::Formula formula(EventKey::blockID, target.ID);
    formula.AddFormula(EventKey::action, action.ID);
    // A player who stands on no block acts from the target; Callback does the same.
    BlockObj* begin = player.block() ? player.block() : &target;
    Core::CoreAction::Creating creating(&action);
    creating.playing = &player;
    creating.begin = begin;
    creating.target = &target;
    creating.formula = formula;
    creating.CallEvent(Core::Call::calculate);
    Core::CoreBuff::Action buff(&player);
    buff.action = &action;
    buff.begin = begin;
    buff.target = &target;
    buff.formula = formula;
    buff.CallEvent(Core::Call::calculate);

    // Found once, from the block where the player stands, and used for the hits on blocks, the
    // direction and the hits on players alike.
    const Blocks area = BlockAreaSystem::GetBlockTakeActionArea(action, *begin, target, ActionAreaType::ActionAreaDamage, player);
    ActionDataManager::CalHitOtherTargetBlocks(area, action, player, formula);
    Core::CoreAction::ActionTargetDir dir(&action);
    dir.playing = &player;
    dir.areaData = action.TargetArea;
    dir.blocks = area;
    dir.begin = begin;
    dir.target = &target;
    dir.formula = formula;
    dir.CallEvent(Core::Call::calculate);
    CallHits(player, action, target, formula, area);
    MatchView::Get().stage->CalCombat(player, action, target, formula);
    // Comes last, when all hits and effects are in the formula; anything added later would miss
    // the adjustment.
    FormulaAdjustment::AdjustFormulaProtection(formula);
    return formula;
}

void Call(PlayingData& player, ActionData& action, BlockObj& target) {
    // Nothing is applied here. The sender too sees the results when the event is played.
    PlayerEventManager::OnPlayerTakeAction(&player, Calculate(player, action, target));
}

void Callback(PlayingData* sender, const Service::Formula& formula, std::int32_t number) {
    ActionData* action = ActionData::GetActionData(formula[EventKey::action].Text);
    BlockObj* target = BlockObj::GetBlock(formula[EventKey::blockID].ValueInt());
    TurnBaseManager* turn = TurnBaseManager::Get();
    if (!sender || !action || !target || !turn) return;
    // Has to come before `playing` is overwritten, or the former action could no longer be
    // finished from here.
    Finish();
    if (sender->display()) sender->display()->AfkEsc();
    BlockObj* begin = sender->block() ? sender->block() : target;
    BotSystem::UpdateTag(sender, BotSystem::Seen::unhide, begin->ID, number);
    // The fields not listed take their initialisers now, which ties the playback to the event that
    // is being played.
    const auto p = std::make_shared<Playback>(Playback{*sender, *action, *begin, *target, formula, number});
    playing = p;
    Core::CoreAction::Awake e(action);
    e.playing = sender;
    e.begin = begin;
    e.target = target;
    e.formula = formula;
    e.CallEvent(Core::Call::caster);
    turn->SetGamePauseTiming(true, GamePauseType::TakeAction, 8);
    // If the stage or the character never calls back, the action still ends after 30 seconds and
    // the match goes on. After a normal end this does nothing.
    Service::Timmer::Wait(longestPlayback, ArenaManager::Instant->GetNode(), [p] { End(p); }, true);
    MatchView::Get().stage->PlayCombat(*sender, formula, [p] {
        if (p->isDone) return;
        // A player without a character has no movement to wait for, so the release follows at
        // once.
        if (CharacterObj* character = p->player.character()) character->OnTakeAction(p->action, p->target, p->formula, [p] { Release(p); });
        else Release(p);
    });
}

void Finish() {
    // The copy is needed: End empties `playing`, and a reference to it would become null halfway
    // through.
    if (const auto p = playing) End(p);
}
bool IsPlaying() { return playing != nullptr; }
BlockObj* TargetBlockAction() { return playing ? &playing->target : nullptr; }
std::string PlayingID() { return playing ? playing->ID : std::string(); }

}  // namespace EventRenderManager::TakeAction
