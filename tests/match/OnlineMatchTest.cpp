// Whole matches over the relay: every client shows the same one.
#include <gmock/gmock.h>

#include "OnlineMatch.h"

namespace {

TEST(OnlineMatch, TwoPlayersAndTwoBots) {
    OnlineMatch match({.clients = 2, .seats = 4});
    EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
    EXPECT_EQ(match.difference, "");
    EXPECT_EQ(match.winners.size(), 1u);
    EXPECT_GT(match.comparedTurns, 5);
}

}  // namespace
