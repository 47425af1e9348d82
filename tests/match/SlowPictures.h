// Animations that take their time, different on each client: what the rules make of an event must not depend on them.
#pragma once
#include "engine/Random.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
#include "match/view/MatchView.h"

namespace SlowPictures {

using Done = std::function<void()>;

// A callback that is empty, or that comes while there is no arena, is dropped without being
// called. Otherwise it waits on the arena's node for a random time between 0 and most.
inline void Later(float most, Done then) {
    if (then && ArenaManager::Instant)
        Service::Timmer::Wait(engine::RandomReal(0, most), ArenaManager::Instant->GetNode(), std::move(then));
}

struct Figure : CharacterLook {
    // Without speed the arrival is reported within the call itself, before Run returns.
    void Run(const Move& move, Done onArrived) override { move.speed > 0 ? Later(1.5f, std::move(onArrived)) : onArrived(); }
    void TakeAction(std::int32_t, const std::string&, BlockObj&, Done onTake) override { Later(1, std::move(onTake)); }
    void WaitForCue(std::int32_t, const std::string&, Done then) override { Later(1, std::move(then)); }
};

struct SlowStage : Stage {
    void PlayIntro(const std::string&, Done finished) override { Later(3, std::move(finished)); }
    void PlayCombat(PlayingData&, const Service::Formula&, Done goOn) override { Later(1, std::move(goOn)); }
    void FinishCombat(Done goOn) override { Later(1, std::move(goOn)); }
    void ShowAction(const ActionShow& show, Done finished) override {
        // The action lands after up to 1.5 seconds and finishes up to 0.5 later, so 2 seconds at
        // most. landed is copied, since show is a reference that may be gone by then.
        Later(1.5f, [landed = show.landed, finished = std::move(finished)] {
            if (landed) landed();
            Later(0.5f, finished);
        });
    }
    void Shoot(std::string_view, BlockObj&, BlockObj&, Done landed, bool) override { Later(1, std::move(landed)); }
    void Barrage(const std::string&, const std::vector<BlockObj*>& targets, std::function<void(BlockObj&)> landed, Done finished) override {
        // The list is copied for the wait but still points to the same blocks, which must live
        // until then. The targets are hit in one go, in the order of the list.
        Later(2, [targets, landed = std::move(landed), finished = std::move(finished)] {
            for (BlockObj* target : targets) landed(*target);
            Later(0.5f, finished);
        });
    }
};

inline void Use() {
    MatchView::Get().makeCharacter = [](auto&) { return std::make_unique<Figure>(); };
    MatchView::Get().stage = std::make_unique<SlowStage>();
}

}  // namespace SlowPictures
