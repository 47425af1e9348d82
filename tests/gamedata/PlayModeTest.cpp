// Play modes find their maps, actions and events in the other tables, and the room says which of them is played.
#include <gmock/gmock.h>

#include "foundation/settings/GameSetting.h"
#include "gamedata/CatalogueBench.h"
#include "gamedata/Rows.h"
#include "gamedata/manual/ManualData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"

namespace {

using testing::ElementsAre;

// The modes name maps, actions and activities by ID, so those three tables are loaded before the
// mode rows that refer to them.
class PlayModes : public testing::Test, protected CatalogueBench {
protected:
    PlayModes() {
        MapDisplayData::InitDataTable(Rows(R"(
            MapID | MapTerrain | LevelUnlock
            a     | greenfield | 5
            b     | dryfield   | 1
            c     | greenfield | 1)"));
        ActionData::InitDataTable(Rows(R"(
            ActionID | isEnable
            act_1    | True
            act_2    | True
            act_3    | False)"));
        GameActivityData::InitDataTable(Rows("GActID\n gact_1\n gact_2"));
        // The lists hold awkward entries for the tests below: the map lost has no row, and the
        // actions of mode_team include a blank, a space and a repeat.
        Read("mode_ffa  | a,b,c,lost | True | True  | True  | " + Config("all", "all") + "\n" +
             "mode_team | a          | True | True  | False | " + Config("act_2,,act_1, act_1", "gact_2") + "\n" +
             "mode_bare |            | True | False | False |");
    }
    static void Read(const std::string& rows) {
        PlayModeData::InitDataTable(Rows("ModeID | MapIDs | isAvailable | isDisplayOnPage | isDefaultMode | Config\n" + rows));
    }
    // Writes the JSON for the Config column. "all" also sets LevelUnlock to 0, other lists set it
    // to 4. The text must not contain a | or a line break, because Rows would split it there.
    static std::string Config(const std::string& actions, const std::string& events) {
        return R"({"LevelUnlock":)" + std::string(actions == "all" ? "0" : "4") +
               R"(,"MaxHp":4,"WalkArea":2,"GetItemsOnOpenBlock":"[1/3]","TeamActive":true,"WinnerPointStyle":"odd","ActionIDs":")" +
               actions + R"(","ActivityIDs":")" + events + R"(","IdleItems":"act_2","GameObjectives":"objective_flag"})";
    }
    // The result is dereferenced without a check, so the ID must be in the table.
    PlayModeData& Find(const char* id) { return *PlayModeData::GetPlayModeData(id); }
};

TEST_F(PlayModes, HaveLoadingTipsOfTheirOwn) {
    // Property holds a level and optionally a mode. At level 4 tip_late is still closed, tip_team
    // needs mode_team, and act_1 is no tip because its ExampleUrl is not under LoadingTips.
    ManualData::InitDataTable(Rows(R"(
            ID       | ExampleUrl        | Property
            act_1    | act_1             |
            tip_all  | LoadingTips/shore | 1
            tip_team | LoadingTips/team  | 4,mode_team
            tip_late | LoadingTips/late  | 5)"));
    PlayModeData::SetupCurrentPlayModeData(&Find("mode_ffa"));
    EXPECT_THAT(IdsOf(ManualData::GetLoadingTips(4)), ElementsAre("tip_all"));
    PlayModeData::SetupCurrentPlayModeData(&Find("mode_team"));
    EXPECT_THAT(IdsOf(ManualData::GetLoadingTips(4)), ElementsAre("tip_all", "tip_team"));
    // The current mode is static, so it is cleared for the tests that follow.
    PlayModeData::SetupCurrentPlayModeData(nullptr);
}

TEST_F(PlayModes, FindTheirMapsByGroundAndLevel) {
    // Maps are kept together by ground and sorted by level within it: c opens at 1 and a at 5,
    // both on greenfield, then b. The unknown lost is dropped.
    EXPECT_THAT(IdsOf(Find("mode_ffa").MapDisplayDatas()), ElementsAre("c", "a", "b"));
    EXPECT_THAT(IdsOf(Find("mode_ffa").DictMapDisplays()["greenfield"]), ElementsAre("c", "a"));
    EXPECT_THAT(IdsOf(Find("mode_ffa").FindingMaps(false, -1)), ElementsAre("c", "b"));  // nobody signed in: level 1
    // The only map of mode_team opens at level 5, so at level 1 the defaultMap hook has to supply
    // the answer.
    PlayModeData::defaultMap = [] { return "a"; };
    EXPECT_EQ(Find("mode_team").FindingMap(false, -1)->ID, "a");
    PlayModeData::defaultMap = [] { return ""; };
}

TEST_F(PlayModes, AllowAllOrWhatTheyList) {
    EXPECT_THAT(IdsOf(Find("mode_ffa").ActionDatas()), ElementsAre("act_1", "act_2"));
    // The order of the list is kept, while the blank entry and the repeated act_1 fall away.
    EXPECT_THAT(IdsOf(Find("mode_team").ActionDatas()), ElementsAre("act_2", "act_1"));
    EXPECT_THAT(IdsOf(Find("mode_team").GameActivityDatas()), ElementsAre("gact_2"));
    EXPECT_THAT(IdsOf(Find("mode_ffa").IdleItems()), ElementsAre("act_2"));
    EXPECT_EQ(Find("mode_ffa").MaxHp, 4);
    EXPECT_THAT(Find("mode_ffa").GetItemsOnOpenBlock, ElementsAre(1, 3));
    // "odd" is no known style and falls back to FlagNormal.
    EXPECT_EQ(Find("mode_ffa").WinnerPointStyle, PlayModeData::WinnerPointStyleType::FlagNormal);
    EXPECT_EQ(Find("mode_bare").MaxHp, 0);
    // An empty Config is accepted and leaves MaxHp at 0, but one that gives only some of its
    // fields is refused.
    EXPECT_THROW(Read("mode_x | | True | True | False | {\"MaxHp\":4}"), std::invalid_argument);
}

TEST_F(PlayModes, TheRoomOrATestSaysWhichOneIsPlayed) {
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_ffa");
    PlayModeData::SetupCurrentPlayModeData(&Find("mode_team"));
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_team");
    // The room's mode goes before the one set up by hand.
    PlayModeData::modeOfRoom = [] { return std::optional<std::string>("mode_bare"); };
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_bare");
    // An unknown ID from the room leads to the default mode, not back to mode_team.
    PlayModeData::modeOfRoom = [] { return std::optional<std::string>("unheard"); };
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_ffa");
    PlayModeData::modeOfRoom = [] { return std::optional<std::string>(); };

    auto& test = GameSetting::setting().Override = {};
    test.isFixMode = test.isFixWalkArea = true;
    test.FixModeTest = "mode_team";
    test.WalkArea = 5;
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_team");
    // The fixed walk area replaces the 2 from Config, even for a mode other than the fixed one.
    EXPECT_EQ(Find("mode_ffa").WalkArea(), 5);
    // test is a reference, so this clears the shared settings themselves.
    test = {};
    EXPECT_EQ(PlayModeData::CurrentPlayModeData()->ID, "mode_ffa");
    EXPECT_EQ(Find("mode_ffa").WalkArea(), 2);
}

TEST_F(PlayModes, PlayersAreMatchedIntoThoseForTheirLevelAndLaunchMode) {
    // mode_bare is available but not displayed on the page, so it is left out.
    EXPECT_THAT(IdsOf(PlayModeData::GetPlayModesIsAvalible()), ElementsAre("mode_ffa", "mode_team"));
    EXPECT_THAT(IdsOf(PlayModeData::GetPlayModesIsCanMatchMaking(3, nullptr)), ElementsAre("mode_ffa"));
    LaunchMode::LaunchModeData launch;
    // A launch mode that lists no modes restricts nothing.
    EXPECT_EQ(PlayModeData::GetPlayModesIsCanMatchMaking(4, &launch).size(), 2u);
    launch.gameplay.ModeOfMatchMaking = {"mode_team"};
    // With a single mode left the random choice is certain; at level 3 none is left and the result
    // is null.
    EXPECT_EQ(PlayModeData::FindRandomPlayMode(4, &launch)->ID, "mode_team");
    EXPECT_EQ(PlayModeData::FindRandomPlayMode(3, &launch), nullptr);
}

}  // namespace
