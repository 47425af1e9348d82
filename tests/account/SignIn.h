// A player at the title, who signs in at the test's own game server. Each Play() is a run of the program in its own process.
//
//     TEST_F(SignInTest, AGuestIsIn) {
//         Play([](Player& player) {
//             player.Start();
//             EXPECT_TRUE(player.ReachesLogin());
//         });
//     }
#pragma once
#include "ProjectPaths.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/widgets/Root.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/language/LanguageTools.h"
#include "player/Machine.h"
#include "screens/account/AutoLoginPage.h"
#include "screens/account/LoginPage.h"
#include "screens/account/RegisterPage.h"
#include "screens/account/StartAccount.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/StartFrontend.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "screens/frontend/platform/sdk/StandIns.h"
#include "ui/StartUi.h"

// Starts at the title. The menu itself doesn't open: isInMenu only notes that it would.
struct Player {
    // The order counts: the parts are started before the edition is opened, and the title is
    // loaded last. The functions given to the screens and to the scene hold this, so the player
    // has to stay in place until the run ends.
    Player(Seat& s, PlatformService::Platform edition) : seat(s) {
        StartUi();
        StartFrontend();
        StartAccount();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        GameSetting::setting().IsIgnoreConnectToPhoton = true;
        if (edition != PlatformService::Platform::Master) Open(edition);
        LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(LanguageType::EN), false);
        FlowParts::Get().screens.OpenMainMenu = [this] { isInMenu = true; };
        engine::AddScene("title", [this] {
            // Runs at each load of the title, so a return there takes back an earlier arrival in
            // the menu.
            isInMenu = false;
            engine::CreateNode("interface")->Add<engine::Root>();
            WelcomeScreen::Open();
        });
        engine::LoadScene("title");
        seat.WaitFor([] { return bool(WelcomeScreen::Instant); });
    }
    static void Open(PlatformService::Platform edition) {
        const bool isPhone = edition == PlatformService::Platform::Mobile || edition == PlatformService::Platform::MobileChina;
        ZarnikSetting::Instance().SwitchPlatform(edition, isPhone ? "Android" : "StandaloneWindows");
        engine::GetDevice().isPhone = [isPhone] { return isPhone; };
        UseStandIns();
        PlatformService::Behaviour::Current().Init([] {});
    }
    // Players whom this device remembers are signed in at once; others press "Start" first.
    void Start() {
        // A remembered player gets 60 frames to leave the title without a press. The button is
        // pressed only if neither the login page nor the menu has come by then.
        Run(60);
        if (!LoginPage::Instant && !isInMenu) WelcomeScreen::Instant->OnStartGame();
    }
    void Run(int frames) {
        while (frames-- > 0) seat.Frame();
    }
    // The page can be open while its login group is hidden, so both are asked.
    static bool CanSignIn() { return LoginPage::Instant && LoginPage::Instant->t_LoginGroup->IsActive(); }
    bool ReachesLogin() {
        return seat.WaitFor([] { return CanSignIn(); });
    }
    bool ReachesMenu() {
        return seat.WaitFor([this] { return isInMenu; });
    }
    void Type(const char* field, std::string_view text) {
        seat.bench.Tap(field);
        seat.bench.Type(text);
    }

    Seat& seat;
    bool isInMenu = false;
};

class SignInTest : public testing::Test {
protected:
    void Play(const std::function<void(Player&)>& play) const { Play(PlatformService::Platform::Master, play); }
    // The player is made inside the run and ends with it, so nothing in its members reaches the
    // next one.
    void Play(PlatformService::Platform edition, const std::function<void(Player&)>& play) const {
        pc.Sit([&](Seat& seat) {
            Player player(seat, edition);
            play(player);
        });
    }
    // Declared before pc, which is made from it: members are built in this order and destroyed in
    // reverse.
    const Server server;
    const Machine pc{server};
};
