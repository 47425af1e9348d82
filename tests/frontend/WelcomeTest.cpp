#include "FrontendScreen.h"
#include "engine/Scene.h"
#include "foundation/settings/PlayerConfigs.h"
#include "frontend/WelcomeMessagePage.h"
#include "frontend/WelcomeScreen.h"
#include "ui/popups/PopupPage.h"

namespace {

struct Title : FrontendScreen {
    Title() {
        LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(LanguageType::EN), false);
        parts.screens.OpenLogin = [this] { story += "login "; };
        parts.account.GetOwnerUserData = [this](const auto& done) { story += "record ", done(); };
        parts.account.OnVerify = [this](const auto&) { story += "menu "; };
        WelcomeScreen::isEnding = WelcomeScreen::isReloadUser = false;
    }
};

TEST_F(Title, ItWaitsOnlyForWhoMustSignInByHand) {
    const struct {
        const char* who;
        bool isLogined, isCanAutoLogin, isEnding, isReloadUser, isFast;
        std::string atOnce, afterStart;
    } cases[] = {
        {"signs in by itself", false, true, false, false, false, "login ", ""},
        {"signs in by hand", false, false, false, false, false, "", "login "},
        {"comes from a match", true, false, true, false, false, "menu ", ""},
        {"was refreshed", true, false, true, true, false, "record menu ", ""},
        {"is in a hurry", false, false, false, false, true, "login ", ""},
    };
    for (const auto& c : cases) {
        parts.account.isLogined = [&] { return c.isLogined; };
        parts.account.isCanAutoLogin = [&] { return c.isCanAutoLogin; };
        GameSetting::setting().isFastAndFurious = c.isFast;
        WelcomeScreen::isEnding = c.isEnding, WelcomeScreen::isReloadUser = c.isReloadUser;
        WelcomeScreen::Open();
        EXPECT_EQ(After(1), c.atOnce) << c.who;
        WelcomeScreen::Instant->OnStartGame();
        WelcomeScreen::Instant->OnStartGame();
        EXPECT_EQ(Story(), c.afterStart) << c.who;
    }
    GameSetting::setting().isFastAndFurious = false;
}

TEST_F(Title, WhatIsNotThereYetIsSaid) {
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
    const auto greet = [&] {
        WelcomeMessagePage::OpenPage([this] { story += "closed "; });
        return After(0.4);
    };
    EXPECT_EQ(greet(), "closed ");
    ZarnikSetting::Instance().DeviceType = DeviceType::Mobile;
    EXPECT_EQ(greet(), "");
    EXPECT_FALSE(WelcomeMessagePage::Instant->join->isEnabled) << "nobody told where the community is";
    bench.Tap("yes");
    EXPECT_EQ(After(0.1), "closed ");
    EXPECT_EQ(greet(), "closed ");
    ZarnikSetting::Instance().DeviceType = DeviceType::PC;
}

}  // namespace
