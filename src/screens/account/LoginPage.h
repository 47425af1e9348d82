// Signs the player in: with the account that this device remembers, as a guest, or with name and password. It then fetches the
// player's record and goes on to the menu. Any failure leads back here.
//
//     PlatformService::Behaviour::Current().OpenLoginPage();
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "player/api/Bucket.h"
#include "screens/account/AccountInput.h"
#include "ui/Screen.h"

class LoginPage : public Screen<LoginPage> {
public:
    static constexpr std::string_view source = "pages/LoginPage";
    using Finish = std::function<void(bool isSuccess)>;

    engine::Ref<engine::Node> t_LoginGroup;  // the ways to sign in; hidden while signing in
    engine::Ref<engine::Node> help;          // shown where there is a customer service
    engine::Ref<engine::Button> social, forgot;  // shown where the platform has them
    engine::Ref<AccountInput> ui_inputUserName_Login, ui_inputPassword_Login;
    AccountInformation account;  // of the next sign-in

    static bool isCanAutoLogin() { return AccountInformation::LoadRemember().IsAvalible(); }
    static void Logout();  // forgets the account too; save first
    static void SwitchTo(const AccountInformation&);  // restarts the game with the platform's current user; save first
    static void ClearUsernamePassword();

    void OnInit() override;
    void OnClose() override;
    std::vector<Sample> GetSamples() override;

    void CallLogin(Finish);
    void PlatformLogin(Finish);
    void OpenLoginPageInterface();
    void SaveUsernamePassword(const std::string& userID);

    void OnGuestLogin();
    void OnLogin();
    void OnSwitchtoRegister();
    void OnFacebookLogin();
    void OnForgotPassword();
    void OnDisableSocialPlatform();
    void OnSettings(), OnCustomerService();

    FIELDS_AFTER(Page, t_LoginGroup, help, social, forgot, ui_inputUserName_Login, ui_inputPassword_Login);
    CALLS_AFTER(Page, OnGuestLogin, OnLogin, OnSwitchtoRegister, OnFacebookLogin, OnForgotPassword, OnSettings, OnCustomerService);

private:
    void Init();
    void TellWhoIsSignedIn();
    void OnSignedIn(GameApi::ErrorCode);
    void OnRefused(GameApi::ErrorCode);
    void TryAgain(const std::string& text);
    void BackToTitle(const std::string& why);

    int attempt = 0;  // only the answer to the last one counts
    bool isRunning = false;
    double startedAt = 0;
};
