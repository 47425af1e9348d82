// How much of a match is spent waiting.
#include <gtest/gtest.h>

#include "gamedata/match/GameActivityData.h"
#include "hud/HudBench.h"
#include "match/player/PlayerDisplayObj.h"

namespace {

// Between two turns the clock shows the next player, or the activity that comes.
TEST(Pace, WaitsBetweenTurnsTakeATenthOfAMatchAtMost) {
    HudBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    ASSERT_TRUE(match.WaitForTurn(1));
    PlayingData::player->display()->OnDead(nullptr);  // bots play on
    const std::string nobody = LanguageTools::LoadName("waiting");
    int frames = 0, waiting = 0, unsaid = 0;
    for (; frames < 6000 && !match.Turn().IsGameOver(); ++frames) {
        match.bench.Run(0.1);
        const bool isTurn = std::ranges::any_of(PlayingData::Ready(), [](const PlayingData* p) { return p->display()->IsTurn(); });
        const std::string& shown = match.Console().turnTimerDisplay->lb_turnowner->text;
        const bool isActivity = std::ranges::any_of(GameActivityData::GameActivityDatas.All(),
                                                    [&](const GameActivityData* activity) { return activity->Name() == shown; });
        waiting += !isTurn && !isActivity;
        unsaid += shown == nobody;
    }
    EXPECT_GT(frames, 300);
    EXPECT_LT(waiting, frames / 10) << "of " << frames;
    EXPECT_LE(unsaid, frames / 50) << "of " << frames;
}

}  // namespace
