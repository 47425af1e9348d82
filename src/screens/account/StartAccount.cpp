/*
 * Registers the account screens with the engine, starts the platform and fills the hooks in the
 * flow's shared screens table, through which the flow reaches these pages. The login hook looks up
 * the current platform behaviour when it is called, not when it is set.
 */
#include "screens/account/StartAccount.h"

#include "screens/account/AutoLoginPage.h"
#include "screens/account/LoginErrorMessage.h"
#include "screens/account/LoginPage.h"
#include "screens/account/RegisterPage.h"
#include "screens/account/RenamePage.h"
#include "screens/account/china/RealnameAuthenPage.h"
#include "screens/account/china/RegisterPagePCChina.h"
#include "screens/account/china/UpdateAccountInfoPagePCChina.h"
#include "screens/flow/FlowParts.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "screens/frontend/platform/sdk/StandInPage.h"

void StartAccount() {
    engine::AddBehaviourKinds<AccountInput, LoginPage, AutoLoginPage, LoginErrorMessage, RegisterPage, RenamePage>();
    engine::AddBehaviourKinds<EmailVerificationObj, RegisterPagePCChina, UpdateAccountInfoPagePCChina, RealnameAuthenPage>();
    engine::AddBehaviourKinds<StandInPage, StandInBall>();
    StartPlatform();
    FlowParts::Screens& screens = FlowParts::Get().screens;
    // done runs on either path: once the page has closed, or at once if no page opened. Without
    // the second, a flow waiting for it would stop here.
    screens.AskName = [](const FlowParts::Done& done) {
        RenamePage* page = RenamePage::OpenPage({});
        if (page) page->AfterClose.Add("next", true, done);
        else done();
    };
    screens.Logout = LoginPage::Logout;
    screens.OpenLogin = [] { PlatformService::Behaviour::Current().OpenLoginPage(); };
    screens.isCanAutoLogin = LoginPage::isCanAutoLogin;
}
