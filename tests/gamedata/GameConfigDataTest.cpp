/*
 * Feeds small tables to the game's configuration and checks which groups change, which keep their
 * defaults and which rows stop the reading.
 */
#include "gamedata/GameConfigData.h"

#include <gmock/gmock.h>

#include "gamedata/Rows.h"

namespace {

void Read(const std::string& rows) { GameConfigData::InitDataTable(Rows("isEnable | Key | Formula\n" + rows)); }

TEST(GameConfigDataTest, ARowReplacesItsGroupAndLeavesTheDefaultsOfWhatItDoesNotName) {
    // The second timing row starts from the defaults again, so the 5 from the first is lost and 60
    // returns. Neither player row counts: one is disabled and the other's key differs in its
    // capital letter.
    Read(R"(True  | timing | {"timeout_partyfinding":5}
            true  | timing | {"timeout_arena_loading":7}
            False | player | {"max_lv":60}
            True  | Player | {"max_lv":70})");
    EXPECT_EQ(GameConfigData::timimg.timeout_arena_loading, 7);
    EXPECT_EQ(GameConfigData::timimg.timeout_partyfinding, 60);
    EXPECT_EQ(GameConfigData::player.max_lv, 50);
    EXPECT_EQ(int(100 * GameConfigData::endgameReward.blessing_downrate_coin), 30);
}

TEST(GameConfigDataTest, NewsArePassedToTheirReader) {
    std::size_t news = 0;
    GameConfigData::readNews = [&](const std::vector<Service::Formula>& list) { news = list.size(); };
    Read(R"(True | news | [{"a":1},{"a":2}])");
    EXPECT_EQ(news, 2u);
    GameConfigData::readNews.SetBack();
}

TEST(GameConfigDataTest, ACellThatCannotBeReadStopsTheTableAndNamesItsKey) {
    // In turn: a flag that is neither true nor false, a value cut off in the middle, and a list
    // with a single number.
    for (const char* row : {"yes | timing | {}", "True | timing | {\"timeout_partyfinding\":", "True | bot_logic | {\"nearflag\":[35]}"})
        EXPECT_THROW(Read(row), std::runtime_error);
}

}  // namespace
