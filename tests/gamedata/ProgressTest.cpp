// Experience becomes levels, ranks and open features.
#include <gmock/gmock.h>

#include "engine/Scene.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/CatalogueBench.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/Rows.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/ProgressSystem.h"
#include "gamedata/progress/RankData.h"
#include "gamedata/reward/EndgameRewardData.h"

namespace {

using testing::ElementsAre;
using testing::Pair;
using LevelData = ProgressSystem::LevelData;
using enum LevelData::ProgressType;

// Fills both level tables before each test. Players climb by the dummyExp steps, where level 2
// begins at 200 and level 3 at 400; characters have just three levels, beginning at 0, 80 and 240.
class Progress : public testing::Test, protected CatalogueBench {
protected:
    Progress() {
        std::string rows = "Lv | Exp\n";
        // Levels count from 1 and the array from 0, so entry i belongs to level i + 1.
        for (std::size_t i = 0; i < ProgressSystem::dummyExp.size(); ++i)
            rows += std::to_string(i + 1) + " | " + std::to_string(ProgressSystem::dummyExp[i]) + '\n';
        PlayerProgressData::InitDataTable(Rows(rows));
        CharacterProgressData::InitDataTable(Rows("Lv | Exp\n 1 | 0\n 2 | 80\n 3 | 240"));
    }
};

TEST_F(Progress, FollowsFromExperience) {
    // With 250 the player is at level 2, which runs from 200 to 400: now 50 of 200, 150 remain,
    // percent 50 / 200 = 0.25, and the total is 250 / 400 = 0.625. At the last level nothing
    // remains, both shares are 1, and experience above 7100 is not counted.
    const struct { std::int32_t exp, level, need, now, max, remain; float total, percent;
    } cases[] = {
        {0, 1, 200, 0, 200, 200, 0, 0},        {250, 2, 400, 50, 200, 150, 0.625f, 0.25f}, {200, 2, 400, 0, 200, 200, 0.5f, 0},
        {7100, 20, 7100, 7100, 7100, 0, 1, 1}, {9999, 20, 7100, 7100, 7100, 0, 1, 1},
    };
    for (const auto& c : cases) {
        const LevelData level = LevelData::GetLvData(c.exp, player);
        EXPECT_EQ(level.Level, c.level) << c.exp;
        EXPECT_EQ(level.Exp_NeedTotal, c.need);
        EXPECT_FLOAT_EQ(level.PercentTotal, c.total);
        EXPECT_THAT(std::vector({level.Subtract.Now, level.Subtract.Max, level.Subtract.Remain}), ElementsAre(c.now, c.max, c.remain))
            << c.exp;
        EXPECT_FLOAT_EQ(level.Subtract.Percent, c.percent);
        EXPECT_EQ(level.IsMaxLevel(), c.level == 20);
    }
    // A third argument of 4 stops the same experience at level 5 instead of 20.
    EXPECT_EQ(LevelData::GetLvData(7100, player, 4).Level, 5);
}

TEST_F(Progress, TellsWhetherALevelHasRisen) {
    // The first number is the experience so far, the second what is gained: 150 + 100 passes 200
    // and reaches level 2.
    EXPECT_TRUE(LevelData::UpdateExp(150, 100, player).isLvUp);
    // 250 + 100 = 350 stays below the 400 of level 3.
    EXPECT_FALSE(LevelData::UpdateExp(250, 100, player).isLvUp);
    // 70 + 200 = 270 passes both 80 and 240, so one gain can rise two levels.
    EXPECT_TRUE(LevelData::UpdateExp(70, 200, character).isLvUp);
    EXPECT_EQ(LevelData::UpdateExp(70, 200, character).Level, 3);
}

TEST_F(Progress, RowsAreFoundByLevel) {
    // There is no row below level 1, but a level above the table gives the last row.
    EXPECT_EQ(PlayerProgressData::GetByLv(0), nullptr);
    EXPECT_EQ(PlayerProgressData::GetByLv(1)->Exp, 0);
    EXPECT_EQ(PlayerProgressData::GetByLv(99)->Lv, 20);
    EXPECT_EQ(CharacterProgressData::CharacterMaxExp(), 240);
    // The key missiondurationday still fills MissionDurationDay, so the case of keys does not
    // matter. Broken JSON gives an empty result and does not throw.
    const auto mission =
        ProgressData::GetMissionRewardData(R"({"missiondurationday":7,"MissionReward":[{"Type":"Resource","ID":"gem","Value":5}]})");
    ASSERT_TRUE(mission);
    EXPECT_EQ(mission->MissionDurationDay, 7);
    EXPECT_EQ(mission->MissionReward.at(0).ID, "gem");
    EXPECT_FALSE(ProgressData::GetMissionRewardData("{"));
}

// ---- Features ----

class Features : public Progress {
protected:
    Features() {
        // Row a opens two features at once, c and e both open play modes and differ only in their
        // specificID, and d is disabled.
        FeatureUnlockData::InitDataTable(Rows(R"(
            ID | isEnable | LvUnlock | Define       | Formula                            | MatchRewards
            a  | True     | 2        | compete,mail
            b  | True     | 4        | mission      |                                    | [{"Type":"Resource","ID":"coin","Value":100},{"Type":"Resource","ID":"exp","Value":250}]
            c  | True     | 5        | playmode     | specificID:'mode_ffa2,mode_team',
            d  | False    | 1        | chest
            e  | True     | 9        | playmode     | specificID:'mode_ffa',)"));
    }
};

TEST_F(Features, OpenAtTheirLevel) {
    EXPECT_TRUE(FeatureUnlockData::isUnlocked(3, FeatureDefine::mail, {}));
    EXPECT_FALSE(FeatureUnlockData::isUnlocked(3, FeatureDefine::mission, {}));
    EXPECT_EQ(FeatureUnlocking::LvUnlockFeature(FeatureDefine::mission), 4);
    // The only row for chest is disabled, and 99 is the level given for a feature that no row
    // opens.
    EXPECT_EQ(FeatureUnlocking::LvUnlockFeature(FeatureDefine::chest), 99);
    // Positions within Define count from 0, so mail comes after compete at 1.
    EXPECT_EQ(FeatureUnlockData::GetFeatureUnlockData(2)->indexofDefine(FeatureDefine::mail), 1);
}

TEST_F(Features, AreDistinguishedByTheirWholeId) {
    EXPECT_EQ(FeatureUnlocking::LvUnlockPlayMode("mode_ffa2"), 5);
    EXPECT_EQ(FeatureUnlocking::LvUnlockPlayMode("mode_team"), 5);
    // mode_ffa is also the beginning of mode_ffa2, which opens at 5. Comparing only the beginning
    // would give 5 here instead of 9.
    EXPECT_EQ(FeatureUnlocking::LvUnlockPlayMode("mode_ffa"), 9);
    EXPECT_EQ(FeatureUnlocking::LvUnlockPlayMode("mode"), 99);
}

TEST_F(Features, HideTheirElementsUntilTheyOpen) {
    engine::Node* node = engine::CreateNode("missions");
    auto* element = node->Add<FeatureUnlocking>();
    element->Define = FeatureDefine::mission;
    FeatureUnlocking::RefreshFeatureUnlockingObjs();
    EXPECT_FALSE(node->IsActive());
    GameSetting::setting().isIgnoreLockFeature = true;
    // The setting takes effect at the next refresh, which must also reach elements whose node is
    // already inactive, or they could not come back.
    FeatureUnlocking::RefreshFeatureUnlockingObjs();
    EXPECT_TRUE(node->IsActive());
    // The setting is shared, so it is switched off again for later tests.
    GameSetting::setting().isIgnoreLockFeature = false;
}

TEST_F(Features, GiveTheFirstMatchesRewardsOfTheirOwn) {
    using GameResource::ResourceType;
    GameReward::Endgame::EndgameRewardData result;
    result.Resources = {{ResourceType::Gem, 3}, {ResourceType::Coin, 30}};
    result.ProgressReward.RankExp = result.ProgressReward.BattlePass = 9;
    EXPECT_FALSE(FeatureUnlocking::isSwapReward(3));
    ASSERT_TRUE(FeatureUnlocking::isSwapReward(4));
    // Level 4 has rewards of its own: the 30 coins become 100, the gems stay, and the experience
    // is added as a third entry. Its 250 passes the 200 needed for level 2, and the rank and
    // battle pass points are cleared.
    FeatureUnlocking::SwapEndgameReward(4, result);
    ASSERT_EQ(result.Resources.size(), 3u);
    EXPECT_EQ(result.Resources[1].Amount, 100);
    EXPECT_EQ(result.Resources[2].ResourceType, ResourceType::Exp);
    EXPECT_TRUE(result.ProgressReward.LvPlayer.isLvUp);
    EXPECT_EQ(result.ProgressReward.RankExp + result.ProgressReward.BattlePass, 0);
    EXPECT_EQ(FeatureUnlocking::ServiceTools::SwapResourceReward(4, 7, ResourceType::Coin), 100);
    // Level 2 has a row but no MatchRewards, so the amount passed in comes back unchanged.
    EXPECT_EQ(FeatureUnlocking::ServiceTools::SwapResourceReward(2, 7, ResourceType::Coin), 7);
}

// ---- Ranks ----

TEST_F(Progress, RanksFollowFromTheirPoints) {
    RankData::GetRanks() = {
        {"bronze", RankData::Ranks::BRONZE, 0}, {"silver", RankData::Ranks::SILVER, 1000}, {"gold", RankData::Ranks::GOLD, 2500}};
    // A rank begins exactly at its points: 999 is still bronze, 1000 is silver.
    for (const auto& [points, name] : {std::pair{0, "bronze"}, {999, "bronze"}, {1000, "silver"}, {9999, "gold"}})
        EXPECT_EQ(RankData::GetRank(points)->RankName, name) << points;
    // Names are found whatever their case; the row says silver.
    const RankData* silver = RankData::GetRank("Silver");
    ASSERT_TRUE(silver);
    // Silver runs from 1000 to 2500, so 1750 is 750 of 1500, and another 750 are needed. Gold has
    // no next rank and needs 0.
    EXPECT_FLOAT_EQ(silver->GetPercentUpgradeRank(1750), 0.5f);
    EXPECT_EQ(silver->GetNeedUpgradeRank(1750), 750);
    EXPECT_EQ(RankData::GetRank("gold")->GetNeedUpgradeRank(3000), 0);
    RankData::SetUpRank(Service::Formula::TextSetup("max:5000,BRONZE:100,"));
    // Bronze now begins at 100, so 50 points lie below the first rank and the result is null.
    EXPECT_EQ(RankData::GetRank(50), nullptr);
    EXPECT_EQ(RankData::MaxExp, 5000);
}

}  // namespace
