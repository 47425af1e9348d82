/*
 * Registers the behaviours of the start screens and hands functions to the curtain and the flow,
 * so that those can open, close and question the screens without including them. The functions
 * look up the current screen when they are called, not when they are stored here.
 */
#include "screens/frontend/StartFrontend.h"

#include "screens/flow/FlowParts.h"
#include "screens/frontend/InitializePage.h"
#include "screens/frontend/Lively.h"
#include "screens/frontend/LoadingPlayerPage.h"
#include "screens/frontend/SplashScreenDisplay.h"
#include "screens/frontend/TitleWorld.h"
#include "screens/frontend/WelcomeHome.h"
#include "screens/frontend/WelcomeMessagePage.h"
#include "screens/frontend/WelcomeScreen.h"

void StartFrontend() {
    engine::AddBehaviourKinds<SplashScreenDisplay, InitializePage, WelcomeScreen, WelcomeMessagePage, WelcomeHome, TitleWorld, Lively,
                              LoadingPlayerPage, LoadingPlayerObj>();
    LoadingPage::players = {[](LoadingPage& curtain) { LoadingPlayerPage::Open(curtain); }, LoadingPlayerPage::Close};

    FlowParts::Screens& screens = FlowParts::Get().screens;
    screens.OpenWelcome = [] { WelcomeScreen::Open(); };
    screens.CloseWelcome = [] { Page::Clear(engine::Ref<Page>(WelcomeScreen::Instant)); };
    // The flow may call this when no title screen exists; the call then does nothing.
    screens.OnWelcome = [](bool isWelcome) {
        if (WelcomeScreen::Instant) WelcomeScreen::Instant->OnWelcome(isWelcome);
    };
    // Sets a static, so it also works before a title screen is opened.
    screens.SetReloadUser = [](bool isReload) { WelcomeScreen::isReloadUser = isReload; };
    // Without a title screen there is no logo to wait for, hence 0.
    screens.LogoWait = [] { return WelcomeScreen::Instant ? WelcomeScreen::Instant->waitingLogo : 0.f; };
    screens.OpenWarning = [](const std::string& key) { InitializePage::OpenPage()->OpenWarringPage(key); };
}
