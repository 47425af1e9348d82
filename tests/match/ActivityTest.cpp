// Whatever comes over the island, on every kind of board: what it changes, and that the match goes on.
#include <gmock/gmock.h>

#include "Island.h"

namespace {

using std::string;

struct Case {
    string activity, board, changes;
};

class Activities : public testing::TestWithParam<Case> {};

TEST_P(Activities, HappenAndTheTurnGoesOn) {
    const Case& c = GetParam();
    MatchBench match;
    Island island(match, c.board);
    const Island::State before = Island::Now();
    EXPECT_TRUE(island.Happen(c.activity)) << "the turn waits for ever";
    EXPECT_EQ(Island::Changes(before, Island::Now()), c.changes);
}

INSTANTIATE_TEST_SUITE_P(All, Activities,
                         testing::Values(Case{"gact_1", "whole", "4 broken"}, Case{"gact_1", "shrunk", "4 broken"},   // planes
                                         Case{"gact_2", "whole", "1 things"}, Case{"gact_2", "crowded", "nothing"},   // a box
                                         Case{"gact_3", "whole", "1 things"}, Case{"gact_4", "shrunk", "1 things"},   // flowers
                                         Case{"gact_5", "whole", "flag"}, Case{"gact_5", "flagless", "nothing"},      // the flag
                                         Case{"gact_6", "whole", "5 things"}, Case{"gact_6", "crowded", "5 things"},  // shells
                                         Case{"gact_7", "whole", "nothing"}, Case{"gact_7", "shrunk", "nothing"},     // a quake
                                         Case{"gact_8", "whole", "6 grass"}, Case{"gact_8", "shrunk", "6 grass"}),    // rain
                         [](const auto& info) { return info.param.activity + info.param.board; });

}  // namespace
