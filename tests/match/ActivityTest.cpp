// Everything that happens to the island by itself, on every kind of board: what it changes, and that the match goes on.
#include <gmock/gmock.h>

#include "Island.h"

namespace {

// What changes on a whole island, on a shrunk one, where every block is covered, and without a flag.
struct ActivityCase {
    const char *activity, *what, *whole, *shrunk, *crowded, *flagless;
};
constexpr ActivityCase cases[] = {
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
    const char* ActivityCase::* changes;
};
class Activities : public testing::TestWithParam<Board> {};

TEST_P(Activities, HappenAndTheTurnGoesOn) {
    MatchBench match;
    for (const ActivityCase& c : cases) {
        SCOPED_TRACE(c.what);
        Island island(match, GetParam().name);
        const Island::State before = Island::Now();
        EXPECT_TRUE(island.Happen(c.activity)) << "the turn waits for ever";
        EXPECT_EQ(Island::Changes(before, Island::Now()), c.*GetParam().changes);
        match.Leave();
    }
}

INSTANTIATE_TEST_SUITE_P(All, Activities,
                         testing::Values(Board{"whole", &ActivityCase::whole}, Board{"shrunk", &ActivityCase::shrunk},
                                         Board{"crowded", &ActivityCase::crowded}, Board{"flagless", &ActivityCase::flagless}),
                         [](const auto& info) { return info.param.name; });

// The ends of turns at which it is announced and at which it happens, within the first fifteen.
std::string When(const char* activity) {
    GameActivityTurns::Init({GameActivityData::GetActionData(activity)});
    std::string when;
    for (std::int32_t turn = 0; turn < 15; ++turn) {
        const Service::Formula event;
        GameActivityTurns::OnSendGameActivity(turn, event);
        if (event["gameActivity"].isHave) when += " sign " + std::to_string(turn);
        if (event["gameActivity_run"].isHave) when += " comes " + std::to_string(turn);
        EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event, -1);
        GameActivityTurns::OnTurn(turn);
    }
    return when;
}

TEST(ActivityTurns, CountDownAndRest) {
    MatchBench match;
    Island island(match, "whole");
    EXPECT_EQ(When("gact_2"), " sign 3 comes 5 sign 8 comes 10 sign 13");
    PlayingRoom::RoomGameActivity::GameActivitys.Set(Service::Formula());
    EXPECT_EQ(When("gact_6"), " sign 5 comes 8 sign 13");

    Blocks all = BlockAreaSystem::All();  // too few blocks are left for it
    all.resize(all.size() - 19);
    for (BlockObj* block : all) {
        block->RoomBlockData.isRedZone.Set(true);
        block->OnReturn();
    }
    PlayingRoom::RoomGameActivity::GameActivitys.Set(Service::Formula());
    PlayingRoom::RoomGameActivity::Cooldowns.Set(Service::Formula());
    EXPECT_EQ(When("gact_6"), "");
}

}  // namespace
