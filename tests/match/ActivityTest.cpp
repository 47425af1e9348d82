// Whatever comes over the island, on every kind of board: what it changes, and that the match goes on.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "board/EnvironmentManager.h"
#include "board/WinnerObj.h"
#include "match/activity/GameActivityTurns.h"
#include "match/activity/GameActivityManager.h"
#include "match/event/ChooseGround.h"
#include "match/event/RanderCallbackCenter.h"

namespace {

using std::string;

struct Case {
    string activity, board, changes;
};

struct Island {
    MatchBench match;

    explicit Island(const string& board) {
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        for (BlockObj* b : BlockAreaSystem::All()) {  // a bare lawn, and the flag
            for (const EnvironmentData* there : std::vector(b->EnvironmentInBlock.GetEnvironmentData()))
                if (there != EnvironmentData::FlagWinner()) EnvironmentManager::Tools::Des(*b, *there);
            b->RoomBlockData.BlockDataID.Set(BlockData::GetBlockData(BlockType::Lawn)->ID);
            b->OnUpdate();
        }
        if (board == "shrunk") EventRenderManager::ChooseGround::NpcOpenBlock(BlockAreaSystem::GetBlockBorder(0), nullptr, Service::Formula("system_call", true), false);
        if (board == "crowded")
            for (BlockObj* b : BlockAreaSystem::All())
                if (!b->BlockStatusData.isFlagWinner()) b->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData("env_nat_1"), nullptr, nullptr);
        if (board == "flagless") {
            WinnerObj::BlockFlag()->EnvironmentInBlock.OnPlayingDes(*EnvironmentData::FlagWinner());
            PlayingRoom::BlockFlagID.Set(-1);
        }
        match.bench.Run(2);
    }

    // It was announced long enough ago, and a turn ends.
    bool Happen(const string& id) {
        constexpr std::int32_t turn = 20;
        GameActivityData& row = *GameActivityData::GetActionData(id);
        GameActivityTurns::Init({&row});
        GameActivityManager::Tools::Set(row, turn - row.Duration);
        Service::Formula event;
        GameActivityTurns::OnSendGameActivity(turn, event);
        bool isOver = false;
        const auto render = [event] { EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event["gameActivity_run"].SubFormula(), 0); };
        GameActivityTurns::OnStartActiveGameActivity(event, turn, render, [&] { isOver = true; });
        match.bench.Run(8);
        return isOver && !GameActivityManager::isActiveCoolDown(id);
    }

    struct State {
        std::ptrdiff_t broken, grass, things;
        std::int32_t flag;
    };
    static State Now() {
        const Blocks& all = BlockAreaSystem::All();
        std::ptrdiff_t things = 0;
        for (const BlockObj* b : all) things += std::ssize(b->EnvironmentInBlock.GetEnvironmentData());
        return {std::ranges::count_if(all, &BlockObj::isOpenedBlock), std::ranges::count_if(all, [](const BlockObj* b) { return b->BlockStatusData.isGrass(); }), things, PlayingRoom::BlockFlagID.Int()};
    }
    static string Changes(const State& a, const State& b) {
        string changes;
        const auto tell = [&](std::string_view what, std::ptrdiff_t count) {
            if (count) changes += (changes.empty() ? "" : ", ") + std::to_string(count) + ' ' + string(what);
        };
        tell("broken", b.broken - a.broken);
        tell("grass", b.grass - a.grass);
        tell("things", b.things - a.things);
        if (a.flag != b.flag) changes += "flag";
        return changes.empty() ? "nothing" : changes;
    }
};

class Activities : public testing::TestWithParam<Case> {};

TEST_P(Activities, HappenAndTheTurnGoesOn) {
    const Case& c = GetParam();
    Island island(c.board);
    const Island::State before = Island::Now();
    EXPECT_TRUE(island.Happen(c.activity)) << "the turn waits for ever";
    EXPECT_EQ(Island::Changes(before, Island::Now()), c.changes);
}

INSTANTIATE_TEST_SUITE_P(All, Activities,
                         testing::Values(Case{"gact_1", "whole", "4 broken"}, Case{"gact_1", "shrunk", "4 broken"},               // planes
                                         Case{"gact_2", "whole", "1 things"}, Case{"gact_2", "crowded", "nothing"},                // a box
                                         Case{"gact_3", "whole", "1 things"}, Case{"gact_4", "shrunk", "1 things"},                // flowers
                                         Case{"gact_5", "whole", "flag"}, Case{"gact_5", "flagless", "nothing"},                   // the flag
                                         Case{"gact_6", "whole", "5 things"}, Case{"gact_6", "crowded", "5 things"},               // shells
                                         Case{"gact_7", "whole", "nothing"}, Case{"gact_7", "shrunk", "nothing"},                  // a quake
                                         Case{"gact_8", "whole", "6 grass"}, Case{"gact_8", "shrunk", "6 grass"}),                 // rain
                         [](const auto& info) { return info.param.activity + info.param.board; });

}  // namespace
