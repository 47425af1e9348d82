// Islands as any map may ask for them, even with bad values: of all sizes, with more on them than there is room for.
//
//     ISLANDS=1000 build/test/tests/test_match --gtest_filter=AnyIsland.*        tries more of them
#include <set>

#include "MatchBench.h"
#include "match/board/WinnerObj.h"

namespace {

std::string AnyMap() {
    // RandomWhole leaves out its upper bound, and the + 1 brings it in: any(3, 13) can give 13.
    // The direct RandomWhole(0, 2) below is therefore a coin toss between 0 and 1.
    const auto any = [](std::int32_t from, std::int32_t to) { return std::to_string(engine::RandomWhole(from, to + 1)); };
    // Up to 150 blocks may be asked for on a map as small as 3 by 3. "block_rock" and "env_nat_2"
    // start at 1 while the rest may be 0, so neither list is ever all zeros.
    return R"({"information": {"Name": "any", "X": )" + any(3, 13) + R"(, "Y": )" + any(3, 7) + R"(},
        "setting": {"GrassBlockID": "block_grass", "LawnBlockID": "block_lawn"},
        "born": {"AreaValue": )" +
           any(0, 3) + R"(, "isSeatShuffle": true, "isCleanInYourArea": )" + (engine::RandomWhole(0, 2) ? "true" : "false") +
           R"(, "bornType": 1},
        "random": {"BlockAmount": )" +
           any(0, 150) + R"(, "EnvironmentAmount": )" + any(0, 60) + R"(,
            "BlockRandomDatas": {"block_lawn": )" +
           any(0, 50) + R"(, "block_grass": )" + any(0, 50) + R"(, "block_rock": )" + any(1, 50) + R"(},
            "EnvironmentRandomDatas": {"env_nat_1": )" +
           any(0, 50) + R"(, "env_nat_2": )" + any(1, 50) + "}}}";
}

TEST(AnyIsland, HasRoomForEverybodyAndItsFlag) {
    MatchBench match;
    const char* wanted = std::getenv("ISLANDS");
    std::string map, first;
    // The text is read through a reference, so each build changes what "any" gives without setting
    // this again.
    Map::MapData::drawnMap = [&](std::string_view name) { return name == "any" ? map : std::string(); };
    // A copy is changed, so the row "green_1" itself keeps its ID.
    MapDisplayData shown = *MapDisplayData::GetMapDisplayData("green_1");
    shown.ID = "any";
    const auto build = [&](std::uint64_t seed) {
        // The seed comes first because the map, the hero, the number of players and the match all
        // draw from it.
        engine::SeedRandom(seed);
        map = AnyMap();
        const auto hero = PlayingCompact::UserCharacter::FromCatalogue(MatchBench::Cast({}));
        const auto ticket = PlayingCompact::Init({.UserID = "me", .NickName = "Mochi"}, hero, "mode_ffa", JoinType::offline,
                                                 RoomPermission::Private, "", LaunchMode::LaunchType::PRACTICE);
        // The ticket keeps a pointer, so the row must live as long as the matches do.
        ticket->m_mapDisplay = &shown;
        // That makes 2 to 6 players, since the 7 is left out.
        match.Open(ticket, engine::RandomWhole(2, 7));
        match.FirstTurn();
        return MatchBench::Note();
    };
    // Without ISLANDS there are 30 seeds. A text that isn't a number reads as 0, and then no
    // island is built.
    for (std::uint64_t seed = 1; seed <= std::uint64_t(wanted ? std::atoi(wanted) : 30); ++seed) {
        const std::string note = build(seed);
        SCOPED_TRACE("seed " + std::to_string(seed) + ": " + map + '\n' + note);
        // With nobody on the island the loop below would check nothing and still pass.
        ASSERT_FALSE(PlayingData::Ready().empty());
        for (const PlayingData* player : PlayingData::Ready()) {
            ASSERT_TRUE(player->block());
            EXPECT_NE(player->block()->BlockData()->BlockType, BlockType::Rock);
        }
        ASSERT_TRUE(WinnerObj::BlockFlag());
        EXPECT_TRUE(WinnerObj::BlockFlag()->BlockStatusData.isCanMoveMe());
        for (const BlockObj* block : BlockAreaSystem::All())
            EXPECT_TRUE(!block->BlockStatusData.isType(BlockType::Rock) || block->EnvironmentInBlock.GetEnvironmentData().empty());
        match.Leave();
        // Every tenth seed is built a second time, after the first match has been left, and has to
        // give the same note.
        if (seed % 10 != 0) continue;
        EXPECT_EQ(build(seed), note);
        match.Leave();
    }
}

}  // namespace
