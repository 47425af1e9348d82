// One match, played in three ways: without drawing, with its entrance, close-ups and last blows, and with figures alone.
// Animations take their time, but don't change the match.
//
//     MATCHES=10 build/test/tests/test_arena --gtest_filter=StagedMatch.*
#include <gtest/gtest.h>

#include "arena/StartArena.h"
#include "match/MatchBench.h"
#include "match/OnlineMatch.h"

namespace {

const bool isDressed = [] {
    OnlineMatch::dress = [](std::int32_t client) {
        if (client == 0) return;
        StartArena();
        AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
        GameSetting::setting().isIgnoreCombatView = GameSetting::setting().isIgnoreArenaIntro = client == 2;
    };
    return true;
}();

TEST(StagedMatch, IsTheSameHoweverItIsShown) {
    const char* count = std::getenv("MATCHES");
    for (int seed = 1; seed <= (count ? std::atoi(count) : 1); ++seed) {
        SCOPED_TRACE(seed);
        OnlineMatch match({.clients = 3, .seats = 4, .delay = 0.08, .seed = std::uint64_t(seed)});
        EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "");
        EXPECT_EQ(match.winners.size(), 1u);
        EXPECT_GT(match.comparedTurns, 10);
    }
}

}  // namespace
