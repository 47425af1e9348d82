// Whole matches, from the bare board to the winner.
#include "MatchBench.h"

namespace {

TEST(OfflineMatch, EndsWithAWinner) {
    MatchBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    EXPECT_EQ(BlockAreaSystem::All().size(), 61u);
    for (const PlayingData* player : PlayingData::Ready()) EXPECT_TRUE(player->block()) << player->userName();
    std::string last;
    for (std::int32_t turn = 1; turn < 400 && !match.IsOver(); ++turn) {
        ASSERT_TRUE(match.WaitForTurn(turn)) << "the match hangs\n" << MatchBench::Note();
        last = MatchBench::Note();
        if (std::getenv("NOTES")) std::cout << last;
    }
    EXPECT_TRUE(match.IsOver()) << last;
}

}  // namespace
