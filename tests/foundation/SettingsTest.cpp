/*
 * Checks the stored player preferences and the settings that rest on them, followed by screen
 * shapes, a keyed counting list and conversions of colours and angles. Preferences,
 * CommandLine::BuildType and loaded resources are static state that outlives a single call, so
 * tests that need a first start call ClearAll before anything else. A typical test stores values
 * by key, runs the code that reads them and then compares both its answer and what is stored
 * afterwards.
 */
#include <gtest/gtest.h>

#include "core/Files.h"
#include "engine/Bench.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "foundation/scene/Colour.h"
#include "foundation/scene/RotateTools.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/CommandLine.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/settings/ScreenSystem.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/tools/NodeBooking.h"

namespace {

using key = PlayerConfigs::key;

// A stored true reads back as the integer 1, but a stored 2 is not true, so GetBool is no test for
// non-zero. An absent key gives an empty text, while an absent date throws because no value could
// stand for it.
TEST(PlayerConfigs, KeepsWhatIsStoredAndReadsTheRestAsNothing) {
    const engine::Bench bench;
    PlayerConfigs::ClearAll();
    PlayerConfigs::SetValue("tea", true);
    EXPECT_EQ(PlayerConfigs::GetInt("tea"), 1);
    PlayerConfigs::SetValue("tea", 2);
    EXPECT_FALSE(PlayerConfigs::GetBool("tea"));
    EXPECT_EQ(PlayerConfigs::GetString("never"), "");
    EXPECT_THROW(PlayerConfigs::GetDateTime("never"), std::invalid_argument);

    // The user's id is put straight before the key's name, without a separator: "u1" and
    // timeChest_stack share the entry "u1timeChest_stack". Asking for "u2" reads another entry,
    // which is still 0.
    PlayerConfigs::Specific::signedInUser = [] { return std::string("u1"); };
    PlayerConfigs::Specific::Set(key::timeChest_stack, 3);
    EXPECT_EQ(PlayerConfigs::GetInt("u1timeChest_stack"), 3);
    EXPECT_EQ(PlayerConfigs::Specific::GetIntValue(key::timeChest_stack, "u2"), 0);
}

TEST(GameSetting, OnlyTheCommandLineTurnsAGameIntoATestBuild) {
    const engine::Bench bench;
    engine::AddBehaviourKinds<GameSetting>();
    // The prefab switches everything on and calls itself a development build, so each false below
    // proves that the command line has overruled the file.
    core::WriteFile(bench.GetFolder() / "Prefabs/System/Setting/GameSetting.prefab",
                    R"(<Node name="GameSetting">
                         <GameSetting IsCmdProduction="true" isMapEditor="true" isUnHide="true">
                           <zarnikSetting BuildType="development"/></GameSetting>
                       </Node>)");
    engine::AddAssetFolder(bench.GetFolder());
    for (const BuildType started : {BuildType::production, BuildType::development}) {
        // Unloading comes first so that each round reads the settings anew under its own build
        // type instead of meeting the object of the round before.
        engine::UnloadResources();
        CommandLine::BuildType = started;
        // Both preferences are on in both rounds. Only the development round obeys them:
        // production stays online and keeps its hash protection.
        PlayerConfigs::SetValue(key::isDebugOffline, true);
        PlayerConfigs::SetValue(key::isIgnoreHash, true);
        const bool isDevelopment = started == BuildType::development;
        EXPECT_EQ(ZarnikSetting::Instance().BuildType, started);
        EXPECT_FALSE(GameSetting::setting().IsCmdProduction);
        EXPECT_EQ(GameSetting::setting().IsOffline(), isDevelopment);
        EXPECT_EQ(GameSetting::setting().isIgnoreTutorial, isDevelopment);
        EXPECT_EQ(GameSetting::setting().IsHashLocalProtection, !isDevelopment);
        EXPECT_EQ(GameSetting::setting().isMapEditor, isDevelopment);
        EXPECT_EQ(GameSetting::setting().isUnHide, isDevelopment);
    }
    // The asset folder belongs to this bench, so it is taken out again before later tests look for
    // a prefab.
    engine::RemoveAssetSources();
    engine::UnloadResources();
}

// The platform's name is kept under key::buildType. While it matches, the check leaves preferences
// alone; once it differs, they are deleted and the new name is stored, which is why buildType can
// still be read at the end.
TEST(ZarnikSetting, PreferencesOfAnotherPlatformsBuildAreDeleted) {
    engine::Bench bench;
    ZarnikSetting build;
    build.CheckCurrentPlatform();
    EXPECT_EQ(bench.TakeLog(), "");
    PlayerConfigs::SetValue("camera-spin", 1);
    build.CheckCurrentPlatform();
    EXPECT_TRUE(PlayerConfigs::isHasKey("camera-spin"));
    build.Platform = PlatformService::Platform::Steam;
    build.CheckCurrentPlatform();
    EXPECT_FALSE(PlayerConfigs::isHasKey("camera-spin"));
    EXPECT_EQ(PlayerConfigs::GetString(key::buildType), "Steam");
}

TEST(SettingTools, TheFirstStartIsNotSilentAndLaterOnesLeaveTheChoiceAlone) {
    const engine::Bench bench;
    PlayerConfigs::ClearAll();
    SettingTools::Init(SettingTools::SettingMode::mainmenu);
    EXPECT_FLOAT_EQ(PlayerConfigs::GetFloat(key::volume_bgm), 0.3f);
    PlayerConfigs::SetValue(key::volume_bgm, 0.9f);
    // Init turns the stored 0 into Low. The 5 stored further down is read by GraphicSetting()
    // without another Init and gives Normal.
    PlayerConfigs::SetValue(key::graphicquality, 0);
    SettingTools::Init(SettingTools::SettingMode::mainmenu);
    EXPECT_FLOAT_EQ(PlayerConfigs::GetFloat(key::volume_bgm), 0.9f);
    EXPECT_EQ(SettingTools::deviceGraphic, SettingTools::DeviceGraphic::Low);
    PlayerConfigs::SetValue(key::graphicquality, 5);
    EXPECT_EQ(SettingTools::GraphicSetting(), SettingTools::DeviceGraphic::Normal);
}

TEST(ScreenSystem, KnowsTheShapeOfEveryScreen) {
    using Type = ScreenSystem::Ratio::RatioType;
    // Width and height are not interchangeable: 1440x960 and 600x900 both have sides of 3 to 2,
    // yet the first is pal and the second ipad. Nearby shapes share a type, as 2436x1125 (2.17)
    // and 2400x1080 (2.22) do.
    const struct { int width, height; Type type;
    } cases[] = {
        {1024, 768, Type::ipad},       {600, 900, Type::ipad},     {1440, 960, Type::pal},     {1920, 1200, Type::phone16_10},
        {1920, 1080, Type::phone16_9}, {2436, 1125, Type::phoneX}, {2400, 1080, Type::phoneX},
    };
    for (const auto& c : cases) {
        engine::OpenNothing(c.width, c.height);
        EXPECT_EQ(ScreenSystem::Ratio::GetRatio(), c.type) << c.width << 'x' << c.height;
    }
}

// The book changes the caller's list even though it is const itself. With "a" present twice,
// adding 2 raises the first entry from 1 to 3; "b" is absent, so it is appended as the third
// entry.
TEST(NodeBooking, CountsByKeyInThePlayersOwnList) {
    std::vector<Service::Node> list{{"a", 1}, {"a", 5}};
    const Service::NodeBooking book(list);
    EXPECT_EQ(book.Value("missing"), 0);
    book.AddValue("a", 2);
    book.AddValue("b", 7);
    EXPECT_EQ(list.size(), 3u);
    EXPECT_EQ(list[0].Value, 3);
    EXPECT_EQ(book.Value("b"), 7);
}

TEST(Colour, IsWrittenAsTheWebDoes) {
    // Half of 255 is 127.5, written as 7F, so channels are cut rather than rounded up to 80.
    EXPECT_EQ(Service::Colour::ToRGBHex({1, 0.5f, 0, 1}, true), "#FF7F00");
    // Euler180 keeps the sign of a left turn: -90 instead of 270.
    EXPECT_EQ(Service::RotateTools::ToAngles(engine::Quat::FromEuler({0, -90, 0}), Service::RotateTools::AnglesType::Euler180).y, -90);
}

}  // namespace
