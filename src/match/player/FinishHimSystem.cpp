/*
 * Shows deaths one after another and holds back what should follow until the last is over.
 * AddDeadShotQueue only queues; OnRuning starts the queue and keeps goOn until it is empty, or
 * calls goOn at once if nothing is queued or a scene already runs. Each scene shows the place,
 * declares the death, then reports it to the turn and starts the next.
 */
#include "match/player/FinishHimSystem.h"

#include <deque>

#include "engine/Guarded.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace FinishHimSystem {
namespace {

struct finishHimSceneData {
    engine::Ref<PlayingData> playerDead, playerKill;
};
std::deque<finishHimSceneData> finishHimSceneDatas;
std::vector<std::function<void()>> waiting;
bool IsRunging = false;
const bool isReset = MatchReset::Add([] {
    finishHimSceneDatas.clear();
    waiting.clear();
    IsRunging = false;
});

void Declare(const finishHimSceneData& scene) {
    // The check on localdata.isDead keeps a player who already counts as dead on this client from
    // being declared again, by a scene or by ForceDeadShotQueue.
    if (scene.playerDead && scene.playerDead->display() && !scene.playerDead->localdata.isDead)
        scene.playerDead->display()->OnDead(scene.playerKill.Get());
}

void Finish() {
    // Cleared before the waiting callbacks run, so one of them may start a new queue through
    // OnRuning.
    IsRunging = false;
    engine::Guarded(nullptr, [] { MatchView::Get().stage->ShowDeath(nullptr); });
    engine::RunEach(waiting);
}

void Play() {
    IsRunging = true;
    engine::Node* arena = ArenaManager::Instant->GetNode();
    const finishHimSceneData scene = finishHimSceneDatas.front();  // queued until it is over: the match may end before the death counts
    const auto steps = Service::Timmer::WaitStep(arena);
    steps->AddTimmerStep(0.25f, [scene] {
        engine::Guarded(nullptr, [&] { MatchView::Get().stage->ShowDeath(scene.playerDead ? scene.playerDead->block() : nullptr); });
    });
    steps->AddTimmerStep(0.5f, [scene] { Declare(scene); });
    steps->AddTimmerStep(1.5f, [scene] {
        // ForceDeadShotQueue may have emptied the queue while this scene was running.
        if (!finishHimSceneDatas.empty()) finishHimSceneDatas.pop_front();
        if (TurnBaseManager* turn = TurnBaseManager::Get(); turn && scene.playerDead) turn->OnFixGameOver_byDead(*scene.playerDead);
        if (finishHimSceneDatas.empty()) Finish();
        else Play();
    });
    steps->StartTimmerStep();
}

}  // namespace

void AddDeadShotQueue(PlayingData& dead, PlayingData* killer) {
    // One scene for each dead player: a second report is dropped and the first killer stays.
    for (const finishHimSceneData& there : finishHimSceneDatas)
        if (there.playerDead == &dead) return;
    finishHimSceneDatas.push_back({&dead, killer});
}

void OnRuning(std::function<void()> goOn) {
    if (IsRunging) return goOn();
    if (finishHimSceneDatas.empty()) return goOn();
    waiting.push_back(std::move(goOn));
    Play();
}

bool ForceDeadShotQueue() {
    bool isAny = false;
    for (const finishHimSceneData& scene : std::exchange(finishHimSceneDatas, {})) {
        isAny |= scene.playerDead && !scene.playerDead->localdata.isDead;
        Declare(scene);
    }
    return isAny;
}

}  // namespace FinishHimSystem
