// The game from its first frame to the title, when nothing goes wrong.
#include "app/Player.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/sound/Sound.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/frontend/WelcomeScreen.h"
#include "ui/language/LanguagePage.h"

namespace {

// The entry is found by its language and not by its place in the list. Its node gets a name of its
// own, because Tap looks for names.
void Choose(Player& player, LanguageType language) {
    ASSERT_TRUE(player.Sees("LanguagePage"));
    for (const LanguageObj* entry : engine::FindAll<LanguageObj>())
        if (entry->language->languageType == language) entry->GetNode()->name = "wanted";
    player.bench.Run(0.5);  // the page pops up
    player.bench.Tap("wanted");
    player.bench.Tap("ok");
}

// Sees waits for a node to appear, so the order of the calls is also the order in which the pages
// must come. The second run on the same folder shows what was kept.
TEST(StartTest, TheFirstStartDownloadsTheGameAsksForTheLanguageAndEndsOnTheTitle) {
    const Home home;
    home.Start([](Player& player) {
        EXPECT_TRUE(player.Sees("splash"));
        EXPECT_TRUE(player.Sees("download"));
        Choose(player, LanguageType::TH);
        EXPECT_TRUE(player.Sees("start"));
        // Asks at once instead of waiting: when the title is there, the earlier pages must already
        // be gone.
        EXPECT_FALSE(engine::FindNode("splash"));
        EXPECT_FALSE(engine::FindNode("InitializePage"));
        // The caption comes in the chosen language, which proves that the choice took effect
        // without a restart.
        EXPECT_EQ(engine::FindNode("start")->FindBelow("caption")->Get<engine::Label>()->text, "เริ่ม");
        EXPECT_TRUE(Sound::Bgm().IsPlaying());
        EXPECT_FLOAT_EQ(Sound::Bgm().volume, 0.3f);
        EXPECT_THAT(player.complaints, testing::IsEmpty());
        player.Quit();
    });
    const int downloads = home.CountDownloads();
    // Without this, the comparison at the end would also hold if nothing had ever been counted, as
    // 0 equals 0.
    EXPECT_GT(downloads, 0);

    // The next start remembers all that.
    home.Start([](Player& player) {
        EXPECT_TRUE(player.Sees("start"));
        EXPECT_EQ(LanguageTools::LanguageUsingType(), LanguageType::TH);
        EXPECT_THAT(player.complaints, testing::IsEmpty());
        player.Quit();
    });
    // The log of the servers covers both runs, so an equal count means that the second one fetched
    // no package.
    EXPECT_EQ(home.CountDownloads(), downloads);
}

// The first frame is drawn before the tables are loaded, the title afterwards.
TEST(StartTest, TheTablesSayWhatADeviceNeedsToDrawMore) {
    const Home home("EN");
    home.Start([](Player& player) {
        // Replaces the reader of tables before the first frame is played. ConfigData becomes a
        // single row with tabs between its columns; the other tables still come from the database.
        // The change ends with this run's process.
        GameDataTableManager::readText = [](std::string_view table) -> std::optional<std::string> {
            if (table != "ConfigData") return LoadAssetsCenter::LoadDatabase(table);
            return "isEnable\tKey\tFormula\nTrue\tdivice_limit_quality\t{\"cpu_mamory_minimum\":1e9}\n";
        };
        EXPECT_TRUE(player.Sees("start"));
        // The minimum of 1e9 is meant to be out of reach for this device, so the quality has to
        // drop to Low.
        EXPECT_EQ(SettingTools::deviceGraphic, SettingTools::DeviceGraphic::Low);
    });
}

// The first run fills the package folder. The files are then damaged while no game runs, and the
// second run must notice it by itself.
TEST(StartTest, APackageThatWentBadOnTheDiskIsFetchedAnew) {
    const Home home("EN");
    home.Start([](Player& player) { EXPECT_TRUE(player.Sees("start")); });
    for (const auto& file : engine::ListFiles(home.folder / "packages")) {
        if (!file.filename().string().starts_with("database")) continue;
        std::string bytes = core::ReadFile(file).value();
        // Overwrites the middle half and keeps the length: of 1000 bytes, those from 250 to 749
        // become question marks. A look at the size alone would therefore not reveal the damage.
        bytes.replace(bytes.size() / 4, bytes.size() / 2, bytes.size() / 2, '?');
        core::WriteFile(file, bytes);
    }
    home.Start([](Player& player) {
        EXPECT_TRUE(player.Sees("warning"));
        player.bench.Run(0.5);  // the page pops up
        player.bench.Tap("try");
        EXPECT_TRUE(player.Sees("start"));
    });
}

}  // namespace
