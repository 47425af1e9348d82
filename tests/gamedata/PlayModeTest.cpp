// Play modes find their maps, actions and events in the other tables, and the room says which of them is played.
#include <gmock/gmock.h>

#include "foundation/settings/GameSetting.h"
#include "gamedata/CatalogueBench.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"

namespace {

using testing::ElementsAre;

class PlayModes : public testing::Test, protected CatalogueBench {
protected:
    PlayModes() {
        MapDisplayData::InitDataTable(GameDataTable::ReadData("MapID\tisEnable\tMapTerrain\tLevelUnlock\na\tTrue\tgreenfield\t5\nb\tTrue\tdryfield\t1\nc\tTrue\tgreenfield\t1\n"));
        ActionData::InitDataTable(GameDataTable::ReadData("ActionID\tisEnable\nact_1\tTrue\nact_2\tTrue\nact_3\tFalse\n"));
        GameActivityData::InitDataTable(GameDataTable::ReadData("GActID\tisEnable\ngact_1\tTrue\ngact_2\tTrue\n"));
        Read("mode_ffa\tTrue\ta,b,c,lost\tTrue\tTrue\tTrue\t" + Config("all", "all") +
             "\n"
             "mode_team\tTrue\ta\tTrue\tTrue\tFalse\t" + Config("act_2,,act_1, act_1", "gact_2") +
             "\n"
             "mode_bare\tTrue\t\tTrue\tFalse\tFalse\t\n");
    }
    static void Read(const std::string& rows) {
        PlayModeData::InitDataTable(GameDataTable::ReadData("ModeID\tisEnable\tMapIDs\tisAvailable\tisDisplayOnPage\tisDefaultMode\tConfig\tFormula\tMode\tSeatStyle\tBackground\tArenaIntroID\n" +
                                                            Filled(rows)));
    }
    static std::string Filled(std::string rows) {
        for (std::size_t end = 0; (end = rows.find('\n', end)) != rows.npos; end += 6) rows.insert(end, "\t\t\t\t\t");
        return rows;
    }
    static std::string Config(const std::string& actions, const std::string& events) {
        return R"({"LevelUnlock":)" + std::string(actions == "all" ? "0" : "4") + R"(,"MaxHp":4,"WalkArea":2,"GetItemsOnOpenBlock":"[1/3]","TeamActive":true,"WinnerPointStyle":"odd","ActionIDs":")" +
               actions + R"(","ActivityIDs":")" + events + R"(","IdleItems":"act_2","GameObjectives":"objective_flag"})";
    }
    PlayModeData& Find(const char* id) { return *PlayModeData::GetPlayModeData(id); }
};

TEST_F(PlayModes, FindTheirMapsByGroundAndLevel) {
    EXPECT_THAT(IdsOf(Find("mode_ffa").MapDisplayDatas()), ElementsAre("c", "a", "b"));
    EXPECT_THAT(IdsOf(Find("mode_ffa").DictMapDisplays()["greenfield"]), ElementsAre("c", "a"));
    EXPECT_THAT(IdsOf(Find("mode_ffa").FindingMaps(false, -1)), ElementsAre("c", "b"));  // nobody signed in: level 1
    PlayModeData::defaultMap = [] { return "a"; };
    EXPECT_EQ(Find("mode_team").FindingMap(false, -1)->ID, "a");
    PlayModeData::defaultMap = [] { return ""; };
}

TEST_F(PlayModes, AllowAllOrWhatTheyList) {
    EXPECT_THAT(IdsOf(Find("mode_ffa").ActionDatas()), ElementsAre("act_1", "act_2"));
    EXPECT_THAT(IdsOf(Find("mode_team").ActionDatas()), ElementsAre("act_2", "act_1"));
    EXPECT_THAT(IdsOf(Find("mode_team").GameActivityDatas()), ElementsAre("gact_2"));
    EXPECT_THAT(IdsOf(Find("mode_ffa").IdleItems()), ElementsAre("act_2"));
    EXPECT_EQ(Find("mode_ffa").MaxHp, 4);
    EXPECT_THAT(Find("mode_ffa").GetItemsOnOpenBlock, ElementsAre(1, 3));
    EXPECT_EQ(Find("mode_ffa").WinnerPointStyle, PlayModeData::WinnerPointStyleType::FlagNormal);
    EXPECT_EQ(Find("mode_bare").MaxHp, 0);
    EXPECT_THROW(Read("mode_x\tTrue\t\tTrue\tTrue\tFalse\t{\"MaxHp\":4}\n"), std::invalid_argument);
}

TEST_F(PlayModes, TheRoomOrATestSaysWhichOneIsPlayed) {
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_ffa");
    PlayModeData::SetupCurrentPlayModeData(&Find("mode_team"));
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_team");
    PlayModeData::modeOfRoom = [] { return std::optional<std::string>("mode_bare"); };
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_bare");
    PlayModeData::modeOfRoom = [] { return std::optional<std::string>("unheard"); };
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_ffa");
    PlayModeData::modeOfRoom = [] { return std::optional<std::string>(); };

    auto& test = GameSetting::setting().Override = {};
    test.isFixMode = test.isFixWalkArea = true;
    test.FixModeTest = "mode_team", test.WalkArea = 5;
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_team");
    EXPECT_EQ(Find("mode_ffa").WalkArea(), 5);
    test = {};
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_ffa");
    EXPECT_EQ(Find("mode_ffa").WalkArea(), 2);
}

TEST_F(PlayModes, PlayersAreMatchedIntoThoseOfTheirLevelAndLaunch) {
    EXPECT_THAT(IdsOf(PlayModeData::GetPlayModesIsAvalible()), ElementsAre("mode_ffa", "mode_team"));
    EXPECT_THAT(IdsOf(PlayModeData::GetPlayModesIsCanMatchMaking(3, nullptr)), ElementsAre("mode_ffa"));
    LaunchMode::LaunchModeData launch;
    EXPECT_EQ(PlayModeData::GetPlayModesIsCanMatchMaking(4, &launch).size(), 2u);
    launch.gameplay.ModeOfMatchMaking = {"mode_team"};
    EXPECT_EQ(PlayModeData::FindRandomPlayMode(4, &launch)->ID, "mode_team");
    EXPECT_EQ(PlayModeData::FindRandomPlayMode(3, &launch), nullptr);
}

}  // namespace
