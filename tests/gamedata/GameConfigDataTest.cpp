#include "gamedata/GameConfigData.h"

#include <gmock/gmock.h>

namespace {

void Read(const std::string& rows) { GameConfigData::InitDataTable(GameDataTable::ReadData("isEnable\tKey\tFormula\n" + rows)); }

TEST(GameConfigDataTest, ARowReplacesItsGroupAndLeavesTheDefaultsOfWhatItDoesNotName) {
    Read("True\ttiming\t{\"timeout_partyfinding\":5}\ntrue\ttiming\t{\"timeout_arena_loading\":7}\nFalse\tplayer\t{\"max_lv\":60}\nTrue\tPlayer\t{\"max_lv\":70}\n");
    EXPECT_EQ(GameConfigData::timimg.timeout_arena_loading, 7);
    EXPECT_EQ(GameConfigData::timimg.timeout_partyfinding, 60);
    EXPECT_EQ(GameConfigData::player.max_lv, 50);
    EXPECT_EQ(int(100 * GameConfigData::endgameReward.blessing_downrate_coin), 30);
}

TEST(GameConfigDataTest, SeasonsAndNewsGoToThoseWhoKeepThem) {
    std::string seasons;
    std::size_t news = 0;
    GameConfigData::readBattlePass = [&](const std::string& json) { seasons = json; };
    GameConfigData::readNews = [&](const std::vector<Service::Formula>& list) { news = list.size(); };
    Read("True\tbattlepass\t{\"pass_1\":{}}\nTrue\tnews\t[{\"a\":1},{\"a\":2}]\n");
    EXPECT_EQ(seasons, "{\"pass_1\":{}}");
    EXPECT_EQ(news, 2u);
    GameConfigData::readBattlePass = [](auto&) {};
    GameConfigData::readNews = [](auto) {};
}

TEST(GameConfigDataTest, ACellThatCannotBeReadStopsTheTableAndNamesItsKey) {
    for (const char* row : {"yes\ttiming\t{}\n", "True\ttiming\t{\"timeout_partyfinding\":\n"}) EXPECT_THROW(Read(row), std::runtime_error);
}

}  // namespace
