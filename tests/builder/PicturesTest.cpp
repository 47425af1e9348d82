/*
 * Checks how a list of pictures becomes copies in the game's asset folders. Plan reads the lists
 * in content, compares their names with the assets already built and throws all faults at once;
 * the pictures themselves are made only when a job's make is called.
 */
#include "builder/pictures/PicturesStep.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "builder/Fault.h"
#include "engine/draw/Pixels.h"

using namespace builder;

namespace {

struct PicturesTest : testing::Test {
    // The process id keeps two runs at the same time out of each other's folder, which the
    // destructor removes.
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
    // Pure red must become an even grey, while its alpha of 200 stays.
    EXPECT_EQ(grey.r, 53);
    EXPECT_EQ(grey.g, grey.b);
    EXPECT_EQ(grey.a, 200);
}

TEST_F(PicturesTest, FaultsNameTheirLine) {
    content.Write("pictures/a.txt",
                  "ActionIcon\n    act_1  icons/bomb\n    act_2  icons/bom\n    act_1  icons/bomb\n    act_3 icons/bomb\n    act_4  "
                  "icons/bomb gray\n");
    try {
        PicturesStep().Plan(content, assets, built);
        FAIL();
    } catch (const Faults& faults) {
        std::vector<int> lines;
        for (const Fault& fault : faults.list) lines.push_back(fault.line);
        EXPECT_THAT(lines, testing::UnorderedElementsAre(3, 4, 5, 6));
    }
}

}  // namespace
