/*
 * Moves players between blocks. Call sends the walk of a turn; DiractWalking broadcasts one that
 * is no step of a turn and so has the number -1. Both first let CalInBlock write the effects into
 * the formula, and both walks are played by Callback, which moves the character and then passes
 * the results to RanderCallbackCenter. WalkingLocalDisplay calls Callback directly and sends
 * nothing. `waiting` and `heard` join the reception of a walk with the code that waits for it.
 * Init has to run before broadcast walks can be received.
 */
#include "match/event/Walk.h"

#include <algorithm>
#include <map>
#include <set>

#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/board/BlockObj.h"
#include "match/effects/core/Contexts.h"
#include "match/event/Broadcast.h"
#include "match/event/EventGate.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/player/CharacterObj.h"
#include "match/player/Lookups.h"
#include "match/turn/TurnBaseManager.h"

namespace EventRenderManager::Walk {
namespace {

constexpr std::string_view broadcast = "DiractWalking";

// The code that waits for a walk runs when both have happened: the walk was received, and the code waits.
std::map<std::string, Done> waiting;
// Keys of walks that were received before any code waited for them.
std::set<std::string> heard;
const bool isReset = MatchReset::Add([] {
    waiting.clear();
    heard.clear();
});

// Called by both sides after each has entered its half, so the order does not matter. If walk "a"
// is received first, `heard` has it and nothing happens; once the code waits for "a", the second
// call finds both and runs it. Both entries are removed before `done`, which may therefore use the
// same key again.
void ActiveKeyPair(const std::string& key) {
    const auto found = waiting.find(key);
    if (!heard.contains(key) || found == waiting.end()) return;
    const Done done = std::move(found->second);
    waiting.erase(found);
    heard.erase(key);
    done();
}

// A walk may name a function of `DirectEvent` that runs first.
void OnDiractWalking(const Service::Formula& f) {
    const auto walk = [f] { Callback(IntService::Playing(f[EventKey::playerID].ValueInt()), f, -1, {}); };
    // The named function gets the walk as its continuation, so the player does not move before it
    // is through.
    if (const std::string& first = f[EventKey::callbackID].Text; first.empty()) walk();
    else DirectEvent::Callback.Call(first, f[EventKey::formula].SubFormula(), EventOrder::Until(walk));
    // Emptied before it is called, so it runs for one walk and may set a new one for the next.
    if (Broadcast::BroadcastData* own = Broadcast::Get(broadcast))
        if (const auto start = std::exchange(own->onstartcalling, {})) start();
}

// Writes the effects of leaving and arriving into the event.
void CalInBlock(PlayingData& player, BlockObj& target, WalkType walk, Service::Formula formula) {
    CharacterObj* character = player.character();
    // Read before PerChangeBlock, so that leaving and the buffs refer to the block where the walk
    // starts.
    BlockObj* begin = player.block();
    if (!character) return;
    // Arriving is calculated with the change to the target in force, leaving and the buffs after
    // it is taken back. The two calls have to stay a pair around CheckIn, as the player has not
    // moved yet.
    character->PerChangeBlock(target);
    Core::CoreEnvironment::CheckIn in(&target);
    in.playing = &player;
    in.walktype = std::int32_t(walk);
    in.formula = formula;
    in.CallEvent(Core::Call::calculate);
    character->RestorePerChangeBlock();
    // A player who stood on no block leaves none, so there is nothing to check out of.
    if (begin) {
        Core::CoreEnvironment::CheckOut out(begin);
        out.playing = &player;
        out.walktype = std::int32_t(walk);
        out.formula = formula;
        out.CallEvent(Core::Call::calculate);
    }
    Core::CoreBuff::Walking buff(&player);
    buff.begin = begin;
    buff.target = &target;
    buff.formula = formula;
    buff.CallEvent(Core::Call::calculate);
}

void Arrived(PlayingData& sender, const Service::Formula& formula, std::int32_t number) {
    const FormulaAdjustment::Playback queued(&sender);
    // Such a walk has set no pause and does not use up the walk of the turn, so both steps below
    // are left out.
    if (number == -1) return RanderCallbackCenter::CallBack(TurnState::None, &sender, formula, -1);
    if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->SetGamePauseTiming(false, GamePauseType::Walk, 0);
    // Set before the results are handed over, since these may let the turn go on. Clients that
    // neither drive the player nor host leave the value alone.
    if (sender.isDominate() || PlayingSetting::IsHost()) sender.stateData->isWalk.Set(true);
    RanderCallbackCenter::CallBack(TurnState::Walk, &sender, formula, number);
}

}  // namespace

void Init() { Broadcast::Add(std::string(broadcast), ArenaManager::Instant, OnDiractWalking); }

void Call(PlayingData& player, BlockObj* target, WalkType walk) {
    Service::Formula formula(EventKey::walk, std::int32_t(walk));
    formula.AddFormula(EventKey::isCheckIn, true);
    // Without a target the walk is still sent, with block -1 and no effects, so that the step of
    // the turn is reported. The tag tells this block ID from others in the formula.
    formula.AddFormula(EventKey::blockID, target ? target->ID : -1).SetTag(EventKey::walk);
    if (target) CalInBlock(player, *target, walk, formula);
    FormulaAdjustment::AdjustFormulaProtection(formula);
    PlayerEventManager::OnPlayerMove(&player, formula);
}

void Callback(PlayingData* sender, const Service::Formula& formula, std::int32_t number, Done done) {
    // `done` may be empty. Each way through Callback calls this once: at once if nobody moves,
    // otherwise when the movement is over.
    const auto finish = [done = std::move(done)] {
        if (done) done();
    };
    if (!sender) return finish();
    BlockObj* target = BlockObj::GetBlock(formula.GetFormula(EventKey::blockID, EventKey::walk)->ValueInt());
    const bool isCheckIn = formula[EventKey::isCheckIn].Status;
    // A number that names no WalkType is played as a normal walk.
    const WalkType walk = core::NameOf(WalkType(formula[EventKey::walk].ValueInt())).empty() ? WalkType::normal
                                                                                             : WalkType(formula[EventKey::walk].ValueInt());
    // The waiting code is set off by the reception of the walk, not by the arrival, and even if
    // the character cannot move.
    if (const std::string key = formula["diractWalkID"].Text; !key.empty()) {
        heard.insert(key);
        ActiveKeyPair(key);
    }
    // Nothing to show, but the results still count and a turn's walk still has to finish, so
    // CallBack follows directly.
    if (walk == WalkType::none || !target || !sender->character()) {
        RanderCallbackCenter::CallBack(number == -1 ? TurnState::None : TurnState::Walk, sender, formula, number);
        return finish();
    }
    // Paused just for walks that check in during a turn: for these, Arrived lifts the pause again.
    if (isCheckIn && number != -1)
        if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->SetGamePauseTiming(true, GamePauseType::Walk, 5);
    const FormulaAdjustment::Playback queued(sender);
    const auto arrived = [sender = engine::Ref<PlayingData>(sender), formula, number] {
        if (sender) Arrived(*sender, formula, number);
    };
    // During the player's own walk a spring may carry them on: the walk ends where that does.
    sender->character()->MoveTo(*target, walk, isCheckIn, formula, EventOrder::Until([arrived, number, isCheckIn, finish] {
                                    // A walk without check-in applies no results. With it, a
                                    // turn's walk waits for the parts of its event, while one
                                    // numbered -1 arrives directly.
                                    if (isCheckIn) number == -1 ? arrived() : EventOrder::AfterParts(arrived);
                                    finish();
                                }));
}

void DiractWalking(const WalkPackage& package) {
    // An event that carries its own player lasts until that player has arrived. Other players whom it throws come after it.
    const std::string part =
        package.playing && EventOrder::IsOf(package.playing->userSeat()) ? EventOrder::NamePart("walk") : std::string();
    Service::Formula formula;
    // Done before the test for the sender, so clients that merely receive the walk can wait for it
    // too. It may have been received already, hence the call right after.
    if (!package.ID.empty() && package.callback) {
        waiting[package.ID] = package.callback;
        ActiveKeyPair(package.ID);
        formula.AddFormula("diractWalkID", package.ID);
    }
    if (!package.playing || !package.targetBlock) return;
    EventGate::OnDirectWalk(package.playing->userSeat(), package.targetBlock->ID);
    // One client sends the walk for all; otherwise each that runs this code would send its own.
    if (!package.playing->isDominate()) return;
    formula.AddFormula(EventKey::animState, core::NameOf(package.anim));
    formula.AddFormula(EventKey::walk, std::int32_t(package.walk));
    formula.AddFormula(EventKey::playerID, package.playing->userSeat());
    formula.AddFormula(EventKey::blockID, package.targetBlock->ID).SetTag(EventKey::walk);
    formula.AddFormula(EventKey::isCheckIn, package.isCheckIn);
    formula.AddFormulas(package.formula);
    // The package's own formula is already in, so the adjustment below covers it together with the
    // effects.
    CalInBlock(*package.playing, *package.targetBlock, package.walk, formula);
    FormulaAdjustment::AdjustFormulaProtection(formula);
    PlayerEventManager::OnBroadcast(std::string(broadcast), formula, part);
}

void WalkingLocalDisplay(const WalkPackage& package) {
    // With nowhere to go, the code that waits is called at once and does not hang.
    if (!package.targetBlock) return package.callback ? package.callback() : void();
    Service::Formula formula(EventKey::animState, core::NameOf(package.anim));
    formula.AddFormula(EventKey::walk, std::int32_t(package.walk));
    formula.AddFormula(EventKey::blockID, package.targetBlock->ID).SetTag(EventKey::walk);
    formula.AddFormula(EventKey::isCheckIn, package.isCheckIn);
    formula.AddFormulas(package.formula);
    // The number -1 keeps this out of the turn: no pause, and the player's walk is not used up.
    // CalInBlock is not called, so the only results are those that the package brings.
    Callback(package.playing, formula, -1, package.callback);
}

}  // namespace EventRenderManager::Walk
