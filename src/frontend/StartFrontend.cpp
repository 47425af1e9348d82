/*
 * Connects the front end to the engine and to the flow of the game. It registers the behaviour
 * kinds of the screens, then fills the callbacks through which the loading page and the flow reach
 * them. The callbacks look up WelcomeScreen::Instant when they are called, so they can be set
 * before such a screen exists.
 */
#include "frontend/StartFrontend.h"

#include "frontend/InitializePage.h"
#include "frontend/Lively.h"
#include "frontend/LoadingPlayerPage.h"
#include "frontend/SplashScreenDisplay.h"
#include "frontend/TitleWorld.h"
#include "frontend/WelcomeHome.h"
#include "frontend/WelcomeMessagePage.h"
#include "frontend/WelcomeScreen.h"
#include "ui/flow/FlowParts.h"

void StartFrontend() {
    engine::AddBehaviourKinds<SplashScreenDisplay, InitializePage, WelcomeScreen, WelcomeMessagePage, WelcomeHome, TitleWorld, Lively,
                              LoadingPlayerPage, LoadingPlayerObj>();
    LoadingPage::players = {[](LoadingPage& curtain) { LoadingPlayerPage::Open(curtain); }, LoadingPlayerPage::Close};

    FlowParts::Screens& screens = FlowParts::Get().screens;
    screens.OpenWelcome = [] { WelcomeScreen::Open(); };
    screens.CloseWelcome = [] { Page::Clear(engine::Ref<Page>(WelcomeScreen::Instant)); };
    screens.OnWelcome = [](bool isWelcome) {
        if (WelcomeScreen::Instant) WelcomeScreen::Instant->OnWelcome(isWelcome);
    };
    screens.SetReloadUser = [](bool isReload) { WelcomeScreen::isReloadUser = isReload; };
    // Gives 0 when there is no welcome screen, so the flow may ask at any time.
    screens.LogoWait = [] { return WelcomeScreen::Instant ? WelcomeScreen::Instant->waitingLogo : 0.f; };
    screens.OpenWarning = [](const std::string& key) { InitializePage::OpenPage()->OpenWarringPage(key); };
}
