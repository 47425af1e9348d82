// Whatever comes over the island, on every kind of board: what it changes, and that the match goes on.
#include <gmock/gmock.h>

#include "Island.h"

namespace {

// What changes on a whole island, on a shrunk one, where something lies everywhere, and without a flag.
struct Case {
    const char *activity, *what, *whole, *shrunk, *crowded, *flagless;
};
constexpr Case cases[] = {
    {"gact_1", "planes", "4 broken", "4 broken", "4 broken, -4 things", "4 broken"},
    {"gact_2", "a box", "1 things", "1 things", "nothing", "1 things"},
    {"gact_3", "a sunflower", "1 things", "1 things", "nothing", "1 things"},
    {"gact_4", "a moonflower", "1 things", "1 things", "nothing", "1 things"},
    {"gact_5", "the flag", "flag", "flag", "flag", "nothing"},
    {"gact_6", "shells", "5 things", "5 things", "5 things", "5 things"},
    {"gact_7", "a quake", "nothing", "nothing", "nothing", "nothing"},
    {"gact_8", "rain", "6 grass", "6 grass", "6 grass", "6 grass"},
};

struct Board {
    const char* name;
    const char* Case::* changes;
};
class Activities : public testing::TestWithParam<Board> {};

TEST_P(Activities, HappenAndTheTurnGoesOn) {
    MatchBench match;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Island island(match, GetParam().name);
        const Island::State before = Island::Now();
        EXPECT_TRUE(island.Happen(c.activity)) << "the turn waits for ever";
        EXPECT_EQ(Island::Changes(before, Island::Now()), c.*GetParam().changes);
        match.Leave();
    }
}

INSTANTIATE_TEST_SUITE_P(All, Activities,
                         testing::Values(Board{"whole", &Case::whole}, Board{"shrunk", &Case::shrunk}, Board{"crowded", &Case::crowded},
                                         Board{"flagless", &Case::flagless}),
                         [](const auto& info) { return info.param.name; });

}  // namespace
