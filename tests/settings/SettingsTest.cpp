/*
 * Works the settings page as a player would and checks what reaches the stored configuration. Each
 * test opens the page through the screen flow, presses its controls and compares the stored values
 * before and after Apply. The page and the settings are reached through globals, so a test that
 * changes one outside the fixture has to put it back.
 */
#include "screens/settings/SettingsMenuPage.h"

#include "foundation/settings/GameSetting.h"
#include "match/ArenaManager.h"
#include "player/SamplePlayer.h"
#include "player/UserData.h"
#include "screens/flow/FlowParts.h"
#include "screens/settings/StartSettings.h"
#include "screens/shared/StartShared.h"
#include "ui/TestScreen.h"

namespace {

using key = PlayerConfigs::key;
using Mode = SettingTools::SettingMode;

struct Settings : TestScreen {
    Settings() {
        StartShared();
        StartSettings();
        SettingTools::Init(Mode::mainmenu);
    }
    SettingsMenuPage& Open(Mode mode) {
        FlowParts::Get().screens.OpenSettings(mode);
        // Gives the page time to open before Instant is read.
        bench.Run(0.2);
        return *SettingsMenuPage::Instant;
    }
};

TEST_F(Settings, OnlyWindowSizeAndModeWaitForApply) {
    SettingsMenuPage& page = Open(Mode::mainmenu);
    EXPECT_EQ(page.General.size->ui_lbname->text, "1280 x 720");
    EXPECT_FALSE(page.General.btnApply->isEnabled);
    page.General.slider_bgm->SetValue(0.8f);
    page.General.size->OnRight();
    page.General.full->OnRight();
    page.Game.ui_arrows[page.Game.confirmTargets]->OnLeft();
    EXPECT_FLOAT_EQ(PlayerConfigs::GetFloat(key::volume_bgm), 0.8f);
    EXPECT_TRUE(SettingTools::GameController::IsIgnoreConfirmTarget());
    // The arrow has already moved to the next size, but the stored width stays at 1280 until Apply
    // makes it 1024. Volume and target confirmation were stored at once.
    EXPECT_EQ(PlayerConfigs::GetInt(key::screenX), 1280);
    EXPECT_TRUE(page.General.btnApply->isEnabled);
    page.OnScreenApply();
    EXPECT_EQ(PlayerConfigs::GetInt(key::screenX), 1024);
    EXPECT_TRUE(PlayerConfigs::GetBool(key::screenFull));
    // Nothing is waiting any more, so the button is off again.
    EXPECT_FALSE(page.General.btnApply->isEnabled);
}

TEST_F(Settings, AnotherQualityLeavesTheWindowAsItIs) {
    SettingTools::SaveAndSetupScreen(1500, 800, false);
    SettingsMenuPage& page = Open(Mode::mainmenu);
    page.General.graphic->OnLeft();
    page.OnScreenApply();
    EXPECT_EQ(SettingTools::deviceGraphic, SettingTools::DeviceGraphic::Low);
    // Apply is pressed although only the quality was changed. It must not replace the stored 1500
    // with a size from the page.
    EXPECT_EQ(PlayerConfigs::GetInt(key::screenX), 1500);
}

TEST_F(Settings, WithoutASignedInPlayerTheAccountIsHidden) {
    User::UserData::Clear();
    EXPECT_FALSE(Open(Mode::mainmenu).Account.owner->IsActiveSelf());
    // Its mere existence supplies the signed-in player, so it has to live until the page has been
    // opened again.
    const SamplePlayer player;
    EXPECT_TRUE(Open(Mode::mainmenu).Account.owner->IsActiveSelf());
}

// A match may end behind the open page. In the next one taps work again.
TEST_F(Settings, TheBoardTakesTapsAgainHoweverThePageCloses) {
    // A reference, so each check below sees the current value.
    const bool& isOff = GameSetting::setting().isIgnoreClickArena;
    ArenaManager::isReady = true;
    for (const bool isClosed : {true, false}) {
        SettingsMenuPage& page = Open(Mode::ingame);
        EXPECT_TRUE(isOff);
        // The page can close itself or be destroyed from outside, as when a match ends. Both ways
        // must clear the flag, or the board would ignore taps in the next match.
        isClosed ? page.ClosePage() : engine::Destroy(page.GetNode());
        bench.Run(0.2);
        EXPECT_FALSE(isOff);
    }
    // Static, so it would otherwise leak into later tests.
    ArenaManager::isReady = false;
}

}  // namespace
