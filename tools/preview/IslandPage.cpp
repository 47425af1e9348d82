#include "preview/IslandPage.h"

#include <memory>

#include "board/BlockAreaSystem.h"
#include "engine/Scene.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
#include "match/PlayerDisplayObj.h"
#include "match/activity/GameActivityManager.h"
#include "match/activity/GameActivityTurns.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"
#include "preview/MatchPage.h"

namespace preview {
namespace {

// Once the first turn has begun, in a match that nobody plays.
void WhenReady(std::function<void()> then) {
    OpenPlayedMatch("green_1");
    MatchView::Get().console = std::make_unique<BattleConsole>();
    Service::Timmer::WaitInfinity(0.1f, ArenaManager::Instant->GetNode(), [then = std::move(then)](AddOn::Timmer& t) {
        if (!PlayerDisplayObj::displayActive || !PlayerDisplayObj::displayActive->IsTurn()) return;
        t.StopAndDelete();
        then();
    });
}

}  // namespace

void OpenActivity(const std::string& activityID) {
    WhenReady([activityID] {
        GameActivityData* row = GameActivityData::GetActionData(activityID);
        if (!row) return;
        constexpr std::int32_t turn = 100;
        GameActivityTurns::Init({row});
        GameActivityManager::Tools::Set(*row, turn - row->Duration);
        GameActivityTurns::OnTurn(turn - 1);
        Service::Timmer::Wait(2, ArenaManager::Instant->GetNode(), [] {
            Service::Formula event;
            GameActivityTurns::OnSendGameActivity(turn, event);
            const auto render = [event] { EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event["gameActivity_run"].SubFormula(), 0); };
            GameActivityTurns::OnStartActiveGameActivity(event, turn, render, [] {});
        });
    });
}

void OpenEnvironment(const std::string& environmentID) {
    WhenReady([environmentID] {
        EnvironmentData* row = EnvironmentData::GetEnvironmentData(environmentID);
        PlayingData& walker = *PlayingData::player;
        Blocks near = BlockAreaSystem::Filter_NotEnvironment(BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Around(*walker.block(), 0, 1)));
        if (!row || near.empty()) return;
        near.front()->EnvironmentInBlock.OnPlayingAdd(*row, PlayingData::OfSeat(1), nullptr);
        if (!near.front()->BlockStatusData.isCanMoveMe()) return;  // he stays beside it
        Service::Timmer::Wait(2, ArenaManager::Instant->GetNode(), [&walker, at = near.front()] { EventRenderManager::Walk::Call(walker, at, WalkType::normal); });
    });
}

}  // namespace preview
