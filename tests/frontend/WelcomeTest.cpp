/*
 * Follows the title screen to whatever opens next: the login, the main menu, or a notice where a
 * part has not been plugged in. Most tests replace the screen openers in FlowParts with functions
 * that write to the story, then run bench time and compare. The return to the menu uses a server
 * and a seat instead, because it needs a signed-in player.
 */
#include "FrontendScreen.h"
#include "player/Machine.h"
#include "engine/Scene.h"
#include "foundation/settings/PlayerConfigs.h"
#include "gamedata/language/Language.h"
#include "screens/frontend/WelcomeMessagePage.h"
#include "screens/frontend/WelcomeScreen.h"
#include "ui/popups/PopupPage.h"

namespace {

struct Title : FrontendScreen {
    Title() {
        LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(LanguageType::EN), false);
        parts.screens.OpenLogin = [this] { story += "login "; };
        // These flags are static and outlive a test, so each one starts with both cleared.
        WelcomeScreen::isEnding = WelcomeScreen::isReloadUser = false;
    }
};

TEST_F(Title, ItWaitsOnlyForPlayersWhoMustSignInByHand) {
    // atOnce is what opens within a second without a press, afterStart what the press adds.
    const struct {
        const char* who;
        bool isCanAutoLogin, isFast;
        std::string atOnce, afterStart;
    } cases[] = {
        {"signs in by itself", true, false, "login ", ""},
        {"signs in by hand", false, false, "", "login "},
        {"is in a hurry", false, true, "login ", ""},
    };
    for (const auto& c : cases) {
        parts.screens.isCanAutoLogin = [&] { return c.isCanAutoLogin; };
        GameSetting::setting().isFastAndFurious = c.isFast;
        WelcomeScreen::isEnding = WelcomeScreen::isReloadUser = false;
        WelcomeScreen::Open();
        EXPECT_EQ(After(1), c.atOnce) << c.who;
        WelcomeScreen::Instant->OnStartGame();
        // The second press must add nothing: a single "login " is expected by hand, and none where
        // the login has already opened.
        WelcomeScreen::Instant->OnStartGame();
        EXPECT_EQ(Story(), c.afterStart) << c.who;
    }
    GameSetting::setting().isFastAndFurious = false;
}

// After a match, and after the game has started over, when the record is read again.
TEST(Return, SignedInPlayersGoOnToTheMenu) {
    const Server server;
    const Machine pc(server);
    pc.Sit([](Seat& seat) {
        StartUi();
        StartFrontend();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        engine::CreateNode("interface")->Add<engine::Root>();
        LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(LanguageType::EN), false);
        ASSERT_TRUE(seat.Enter());
        int menus = 0;
        FlowParts::Get().screens.OpenMainMenu = [&] { ++menus; };
        WelcomeScreen::isEnding = true;
        for (const bool isReloadUser : {false, true}) {
            const auto record = Owner::User;
            WelcomeScreen::isReloadUser = isReloadUser;
            WelcomeScreen::Open();
            // The flag counts as 0 or 1, so the first pass waits for one menu and the second for
            // two.
            EXPECT_TRUE(seat.WaitFor([&] { return menus == 1 + isReloadUser; }));
            // Coming back from a match keeps the same record; a reload has to put another in its
            // place.
            EXPECT_EQ(Owner::User == record, !isReloadUser);
        }
    });
}

TEST_F(Title, MissingPartsAreAnnounced) {
    // Takes the test's login away again, so pressing start meets the default and its notice.
    parts.screens.OpenLogin.SetBack();
    WelcomeScreen::Open();
    bench.Run(1);
    bench.Tap("start");
    EXPECT_EQ(PopupPage::Instant->content.Header, "notice_noarena");
    bench.Run(0.4);
    bench.Tap("yes");
    EXPECT_TRUE(WelcomeScreen::Instant->Content->IsActive()) << "and the title is as it was";
    bench.Run(0.4);
    bench.Tap("settings");
    EXPECT_EQ(PopupPage::Instant->content.Message, "notice_nosettings");
}

TEST_F(Title, TheGreetingShowsOnceOnAPhone) {
    // Returns "closed " if the page finished by itself within 0.4 seconds, and an empty string if
    // it is still waiting for the player.
    const auto greet = [&](const char* community) {
        WelcomeMessagePage::OpenPage([this] { story += "closed "; })->communityAddress = community;
        return After(0.4);
    };
    EXPECT_EQ(greet("https://example.org"), "closed ");
    ZarnikSetting::Instance().DeviceType = DeviceType::Mobile;
    EXPECT_EQ(greet(""), "closed ") << "there is nowhere to go";
    EXPECT_EQ(greet("https://example.org"), "");
    bench.Tap("yes");
    EXPECT_EQ(After(0.1), "closed ");
    // The same address that was shown a moment ago now closes by itself, because the greeting has
    // been seen.
    EXPECT_EQ(greet("https://example.org"), "closed ");
    ZarnikSetting::Instance().DeviceType = DeviceType::PC;
}

}  // namespace
