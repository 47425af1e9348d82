/*
 * Stages one event of the island, or one object on a block, inside a match that runs without
 * input. Both entry points give WhenReady a closure, which runs once the first active player has
 * its turn, and so finds players and blocks in place. Most events then pass through two steps: a
 * calculation fills a Formula, and the same Formula is played, so the picture shows what was
 * calculated. The delays between steps are timers on the arena's node.
 */
#include "preview/IslandPage.h"

#include <algorithm>
#include <memory>

#include "engine/Scene.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/match/ActionData.h"
#include "match/ArenaManager.h"
#include "match/activity/GameActivityManager.h"
#include "match/activity/GameActivityTurns.h"
#include "match/board/BlockAreaSystem.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/event/Walk.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"
#include "preview/MatchPage.h"

namespace preview {
namespace {

// Runs `then` once the first turn has begun, in a match without players' input.
void WhenReady(std::function<void()> then) {
    // The setting is shared with the rest of the program, so its old value is kept and put back
    // when the first turn is seen.
    const bool isIntroIgnored = std::exchange(GameSetting::setting().isIgnoreArenaIntro, true);
    OpenPlayedMatch("green_1");
    // Must follow OpenPlayedMatch, which installs its own Stroller: with a plain console the local
    // player no longer walks or digs by itself.
    MatchView::Get().console = std::make_unique<BattleConsole>();
    Service::Timmer::WaitInfinity(0.1f, ArenaManager::Instant->GetNode(), [then = std::move(then), isIntroIgnored](AddOn::Timmer& t) {
        if (!PlayerDisplayObj::displayActive || !PlayerDisplayObj::displayActive->IsTurn()) return;
        t.StopAndDelete();
        GameSetting::setting().isIgnoreArenaIntro = isIntroIgnored;
        then();
    });
}

// Calls the end-of-turn event of the thing on this block. In its last turn, a turret becomes a cannon (0), a saw (1) or a coil (2).
float Tick(BlockObj& at, Core::Call phase, const Service::Formula& event) {
    // EndTurn reads the result from the Formula it passed in, so it relies on seeing there what
    // the handlers write to e.formula. The returned time is what the handlers ask the caller to
    // wait.
    Core::CoreEnvironment::Endturn e(&at);
    e.playing = PlayingData::player.get();
    e.formula = event;
    e.CallEvent(phase);
    return e.waitting;
}
// Repeats the calculation until the wanted kind comes out. With kind 1, results with turrettype 0
// or 2 are dropped; with kind -1 the first result is taken. A kind from 0 up must be one that the
// calculation can give, as nothing else ends the loop.
void EndTurn(EnvironmentData& row, BlockObj& at, std::int32_t kind) {
    // Comes before the calculation, because a turret changes only in its last turn.
    at.EnvironmentInBlock.OnPlayerUpdate(row, "duration", "1");
    Service::Formula event;
    // Each round starts with a new Formula, so nothing of a rejected result reaches the caster
    // phase.
    do Tick(at, Core::Call::calculate, event = Service::Formula());
    while (kind >= 0 && event["turretactive"].SubFormula()["turrettype"].ValueInt() != kind);
    const float waiting = Tick(at, Core::Call::caster, event);
    Service::Timmer::Wait(waiting, ArenaManager::Instant->GetNode(),
                          [event] { EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event, 0); });
}

// Gives the maker the abilities that strengthen pits and turrets.
void Learn(PlayingData& maker) {
    // Starts from the stored values, raises two passives to the maximum of their rows and saves; a
    // passive without a row is skipped.
    auto& compact = maker.playingInfo().playingCompact;
    compact.Data = compact.Stored();
    for (const PassiveAbility passive : {PassiveAbility::TargetLocked, PassiveAbility::SplitSpiderbot})
        if (const AbilityData* row = AbilityData::GetAbilityDataByEffect(passive))
            compact.Data.Passive.Set(row->ID, row->PassiveMaxValue());
    compact.Save();
}

// Hits it with a grenade, recalculated until bots come out.
void Strike(BlockObj& at) {
    Service::Formula event;
    const auto hit = [&](Core::Call phase) {
        Core::CoreEnvironment::Hit e(&at);
        e.playing = PlayingData::player.get();
        e.action = ActionData::GetActionData("act_1");
        e.formula = event;
        e.CallEvent(phase);
    };
    // If no bots come out in 100 calculations, the last one is played as it is.
    for (int i = 0; i < 100 && !event["split"].isHave; ++i) {
        event = Service::Formula();
        hit(Core::Call::calculate);
    }
    hit(Core::Call::caster);
    EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event, 0);
}

}  // namespace

void OpenActivity(const std::string& activityID) {
    WhenReady([activityID] {
        GameActivityData* row = GameActivityData::GetActionData(activityID);
        if (!row) return;
        // The turn number is invented, and the others follow from it: an event with a Duration of
        // 10 is set to turn 90, turn 99 is announced, and two seconds later turn 100 starts it.
        constexpr std::int32_t turn = 100;
        GameActivityTurns::Init({row});
        GameActivityManager::Tools::Set(*row, turn - row->Duration);
        GameActivityTurns::OnTurn(turn - 1);
        Service::Timmer::Wait(2, ArenaManager::Instant->GetNode(), [] {
            Service::Formula event;
            GameActivityTurns::OnSendGameActivity(turn, event);
            // Holds its own event, since it may be called after the surrounding closure has ended.
            const auto render = [event] {
                EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event["gameActivity_run"].SubFormula(), 0);
            };
            GameActivityTurns::OnStartActiveGameActivity(event, turn, render, [] {});
        });
    });
}

void OpenEnvironment(const std::string& environmentID) {
    WhenReady([environmentID] {
        // "env_act_9:2" gives end 9, the ID "env_act_9" and kind 2. Without a colon, end is the
        // whole length and kind stays -1.
        const std::size_t end = std::min(environmentID.find(':'), environmentID.size());
        const std::int32_t kind = end < environmentID.size() ? std::atoi(environmentID.c_str() + end + 1) : -1;
        EnvironmentData* row = EnvironmentData::GetEnvironmentData(environmentID.substr(0, end));
        PlayingData& walker = *PlayingData::player;
        Blocks near =
            BlockAreaSystem::Filter_NotEnvironment(BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Around(*walker.block(), 0, 1)));
        // False sorts before true, so blocks without grass come first and front() is the one to
        // use.
        std::ranges::stable_sort(near, {}, [](const BlockObj* b) { return b->BlockStatusData.isGrass(); });  // where it is most visible
        if (!row || near.empty()) return;
        // Done before the object is laid, so that its maker already has the raised abilities.
        Learn(*PlayingData::OfSeat(1));
        near.front()->EnvironmentInBlock.OnPlayingAdd(*row, PlayingData::OfSeat(1), nullptr);
        const bool isMachine = row->CallEffect == CallEffect::turretmachine || row->CallEffect == CallEffect::flytrap;
        if (!isMachine && !near.front()->BlockStatusData.isCanMoveMe()) return;  // the hero stays beside it
        Service::Timmer::Wait(2, ArenaManager::Instant->GetNode(), [&walker, row, isMachine, kind, at = near.front()] {
            // Kind 3 strikes the machine; -1 to 2 end its turn. For other objects the kind has no
            // effect.
            if (isMachine) kind > 2 ? Strike(*at) : EndTurn(*row, *at, kind);
            else EventRenderManager::Walk::Call(walker, at, WalkType::normal);
        });
    });
}

}  // namespace preview
