#include "builder/pictures/PicturesStep.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "builder/Fault.h"
#include "builder/tables/TablesStep.h"
#include "engine/draw/Pixels.h"
#include "gamedata/GameDataTable.h"

using namespace builder;

namespace {

struct PicturesTest : testing::Test {
    const std::filesystem::path top = std::filesystem::temp_directory_path() / ("pictures-test-" + std::to_string(::getpid()));
    const Folder content{top / "content"}, assets{top / "assets"};
    const std::vector<BuiltAsset> built{{"icons/bomb.png", "1"}, {"portraits/fox/scarf.png", "2"}};
    ~PicturesTest() override { std::filesystem::remove_all(top); }
};

TEST_F(PicturesTest, AThingGetsACopyAndAGreyOneWhenItCanBeLocked) {
    engine::Pixels red;
    red.width = red.height = 1;
    red.list = {{255, 0, 0, 200}};
    assets.Write("portraits/fox/scarf.png", engine::WritePng(red));
    content.Write("pictures/heroes.txt", "CharacterAvatar   # of heroes\n    cha_0  portraits/fox/scarf grey\n");
    const auto jobs = PicturesStep().Plan(content, assets, built);
    ASSERT_EQ(jobs.size(), 1u);
    const auto made = jobs[0].make();
    ASSERT_EQ(made.size(), 2u);
    EXPECT_EQ(made[0].name, "Assets/AssetsResources/Editor/AssetsBundle/texture/CharacterAvatar/cha_0.png");
    EXPECT_EQ(made[1].name, "Assets/AssetsResources/Editor/AssetsBundle/texture/CharacterAvatar/cha_0_gray.png");
    const engine::Pixel grey = engine::ReadPicture(made[1].bytes)->list[0];
    EXPECT_EQ(grey.r, 53);
    EXPECT_EQ(grey.g, grey.b);
    EXPECT_EQ(grey.a, 200);
}

TEST_F(PicturesTest, FaultsNameTheirLine) {
    content.Write("pictures/a.txt", "ActionIcon\n    act_1  icons/bomb\n    act_2  icons/bom\n    act_1  icons/bomb\n    act_3 icons/bomb\n    act_4  icons/bomb gray\n");
    try {
        PicturesStep().Plan(content, assets, built);
        FAIL();
    } catch (const Faults& faults) {
        std::vector<int> lines;
        for (const Fault& fault : faults.list) lines.push_back(fault.line);
        EXPECT_THAT(lines, testing::ElementsAre(3, 4, 5, 6));
    }
}

// Of the game itself: whoever adds a row also chooses its picture.
TEST(Pictures, EveryThingInTheTablesHasOne) {
    const Folder content(std::filesystem::path(PROJECT_FOLDER) / "content");
    std::string pictures;
    for (const std::string& file : content.Names("pictures/", ".txt")) pictures += content.Read(file);
    const std::map<std::string, std::string> keys{{"ActionData", "ActionID"}, {"AbilityData", "AbilityID"}, {"BuffData", "BuffID"}, {"CharacterData", "CharacterID"}, {"CostumeData", "CostumeID"},
                                                  {"ItemBagData", "ItemID"}, {"GachaData", "GachaID"}, {"WeaponSkinData", "WeaponSkinID"}, {"BlockData", "BlockID"}, {"EnvironmentData", "EnvironmentID"},
                                                  {"GameActivityData", "GActID"}, {"PlayModeData", "ModeID"}, {"RampageData", "RampageID"}, {"DealData", "DealID"}, {"DurableData", "DurableID"},
                                                  {"AchievementData", "ID"}, {"SeasonRankData", "SeasonID"}};
    for (const Job& job : TablesStep().Plan(content, content, {})) {
        const auto key = keys.find(job.name);
        if (key == keys.end()) continue;
        const GameDataTable table = GameDataTable::ReadData(job.make()[0].bytes);
        for (const GameData& row : table.GetTable()) {
            const std::string& id = row.GetValue(key->second);
            EXPECT_TRUE(row.GetValue("isEnable") != "True" || pictures.find("    " + id + "  ") != std::string::npos) << job.name << ' ' << id;
        }
    }
}

}  // namespace
