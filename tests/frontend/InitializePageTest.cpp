/*
 * Drives the start-up page through its static entry points and reads back what a player would see.
 * The fixture catches each address that the page hands to the device and reads the page as one
 * string, so a panel opened by mistake shows up in the comparison. The tests go from the answer to
 * the configuration request, through the retry and the store button, to the size shown for
 * downloads.
 */
#include "screens/frontend/InitializePage.h"

#include "FrontendScreen.h"
#include "gamedata/delivery/StrapiService.h"

namespace {

struct Start : FrontendScreen {
    std::string opened;

    Start() {
        bench.GetDevice().openAddress = [this](const std::string& address) {
            opened = address;
            return true;
        };
    }

    // Joins what every active panel shows, so two open panels give a longer string and fail the
    // comparison. Without a page the result is empty too.
    static std::string Seen() {
        const InitializePage* page = InitializePage::Instant.Get();
        std::string seen;
        if (!page) return seen;
        if (page->warningPage.root->IsActive()) seen += page->warningPage.uiTxtMessage->text;
        if (page->upgradeApplication.root->IsActive()) seen += "upgrade";
        if (page->downloadPage.root->IsActive()) seen += "download";
        return seen;
    }
};

TEST_F(Start, TheFirstProblemIsReported) {
    const auto version = [](bool server, bool maintenance, bool enabled) {
        GameConfigData::AppVersion v;
        v.ServerStatus = server;
        v.MaintenanceStatus = maintenance;
        v.VersionStatus = enabled;
        return std::optional(v);
    };
    const auto text = [](std::string_view key) { return LanguageTools::LoadFromBuildin(key); };
    // Several rows have more than one problem, which fixes the order of the checks. Without a
    // connection the version is ignored; with one, version(false, true, false) reports the
    // servers, ahead of both maintenance and the upgrade.
    const struct {
        bool isReached;
        std::optional<GameConfigData::AppVersion> version;
        std::string seen;
    } cases[] = {
        {false, {}, text("err_cannotconnect")},
        {false, version(true, false, true), text("err_cannotconnect")},
        {true, {}, "upgrade"},
        {true, version(false, true, false), text("err_severunavailable")},
        {true, version(true, true, false), text("err_maintenance")},
        {true, version(true, false, false), "upgrade"},
    };
    for (const auto& c : cases) {
        EXPECT_FALSE(InitializePage::ConfigHandle(c.isReached, c.version));
        EXPECT_EQ(Seen(), c.seen);
    }
    InitializePage::Des();
    EXPECT_TRUE(InitializePage::ConfigHandle(true, version(true, false, true)));
    EXPECT_EQ(Seen(), "");
}

TEST_F(Start, TryingAgainLoadsTheFirstScene) {
    InitializePage::OpenPage()->OpenWarringPage("err_maintenance");
    bench.Run(0.4);
    bench.Tap("try");
    EXPECT_EQ(Seen(), "");
    // The tap closes the warning at once, but the scene loads later: not within the first 0.8
    // seconds, yet within 1.2.
    EXPECT_EQ(After(0.8), "");
    EXPECT_EQ(After(0.4), "reload ");
}

TEST_F(Start, OnlyStoresAreOpened) {
    const std::pair<const char*, bool> cases[] = {{"", false},
                                                  {"file:///etc/passwd", false},
                                                  {"game.exe", false},
                                                  {"https://store.example/zarnik", true},
                                                  {"market://details?id=zarnik", true}};
    for (const auto& [address, isStore] : cases) {
        StrapiService::strapi()->storeUrl = address;
        InitializePage* page = InitializePage::OpenPage();
        page->OpenUpgradeApplication();
        EXPECT_EQ(page->upgradeApplication.button->isEnabled, isStore) << address;
        opened.clear();
        // Called directly even where the button is disabled, so the address itself has to be
        // refused and not just the tap.
        page->OnOpenURLUpgrade();
        EXPECT_EQ(opened, isStore ? address : "");
    }
}

TEST_F(Start, BytesAreShownInMegabytes) { EXPECT_EQ(InitializePage::ConvertBytesToMegabytes(1048576), 1); }

}  // namespace
