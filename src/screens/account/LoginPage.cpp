/*
 * Runs a sign-in from the remembered account or the buttons to the main menu. Init picks the way:
 * the platform's own sign-in, the remembered account, or the form. PlatformLogin obtains an
 * account and hands it to CallLogin, which asks the server; OnSignedIn then saves the account and
 * fetches the player's record, while OnRefused and TryAgain lead back to Init or the title. The
 * member account carries the data between these steps, and attempt and isRunning keep late answers
 * and second starts from interfering.
 */
#include "screens/account/LoginPage.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/LanguageTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/server/NakamaService.h"
#include "player/views/Account.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/account/AutoLoginPage.h"
#include "screens/account/LoginErrorMessage.h"
#include "screens/account/china/UpdateAccountInfoPagePCChina.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "ui/overlays/LoadingPage.h"

using Message = AccountAlertMessage;
using LoginType = AccountInformation::LoginType;
using GameApi::ErrorCode;

namespace {

constexpr float quietSeconds = 0.5f;  // most sign-ins finish sooner, and no message appears

PlatformService::Behaviour& Platform() { return PlatformService::Behaviour::Current(); }
// The platform signs the player in by itself, and nothing is typed here.
bool IsFollowing() {
    return !Platform().IsLoginPage() && GameSetting::setting().LoginEventStyle == GameSetting::LoginEvent::FollowPlatform;
}
void OpenCurtain() {
    if (LoadingPage::Inner().IsActive()) LoadingPage::Inner().OnOpenScreen(false, {});
}
void TellTitle(bool isSigningIn) {
    if (!WelcomeScreen::Instant) return;
    isSigningIn ? WelcomeScreen::Instant->OnLogined() : WelcomeScreen::Instant->OnSignIn(WelcomeScreen::View::login);
}

}  // namespace

// ---- What the page does now

void LoginPage::OnInit() {
    // Opening the page again during a sign-in leaves that one alone.
    if (!isRunning) Init();
}

// The starting point, and also where failures return to, so it reads the remembered account
// afresh. Guest and Username accounts go straight to CallLogin; other kinds first ask the
// platform. With nothing remembered the form appears, unless the platform signs in by itself.
void LoginPage::Init() {
    if (Bucket::Authen::isLogined()) return;
    t_LoginGroup->SetActive(false);
    account = AccountInformation::LoadRemember();
    if (IsFollowing()) return PlatformLogin({});
    if (!account.IsAvalible()) return OpenLoginPageInterface();
    if (Platform().IsShowAutoLogin()) TellWhoIsSignedIn();
    account.loginType == LoginType::Guest || account.loginType == LoginType::Username ? CallLogin({}) : PlatformLogin({});
}

// AutoLoginPage stays open while the player waits for a connection, and lets them log out.
void LoginPage::TellWhoIsSignedIn() {
    Service::Timmer::Wait(quietSeconds, GetNode(), [this] {
        // Asks again after the wait: by then the sign-in may have ended, or the form may be open.
        if (isRunning && !t_LoginGroup->IsActiveSelf() && account.IsAvalible() && isCanAutoLogin()) AutoLoginPage::OpenPage(account);
    });
}

void LoginPage::OpenLoginPageInterface() {
    AutoLoginPage::Close();
    OpenCurtain();
    TellTitle(false);
    help->SetActive(bool(FlowParts::Get().screens.OpenCustomerService));
    t_LoginGroup->SetActive(true);
}

void LoginPage::OnClose() { AutoLoginPage::Close(); }

// ---- Signing in

void LoginPage::CallLogin(Finish finish) {
    const AccountInformation remembered = AccountInformation::LoadRemember();
    // Kinds of account aren't mixed on a device. With a Guest remembered and a Username typed,
    // both are forgotten and Init starts over; an empty kind on either side doesn't count as a
    // change.
    const bool isOtherKind = !remembered.loginType.empty() && !account.loginType.empty() && remembered.loginType != account.loginType;
    if (remembered.IsAvalible() && isOtherKind) {
        engine::LogInfo("Clear On Change LoginType");
        ClearUsernamePassword();
        return Init();
    }
    TellTitle(true);
    t_LoginGroup->SetActive(false);
    startedAt = engine::RealTime();
    isRunning = true;
    // Numbers this sign-in, also against those of PlatformLogin, which uses the same counter. If
    // attempt goes from 3 to 4, an answer that still carries 3 is dropped without touching the
    // page or calling its finish.
    const auto answered = [this, mine = ++attempt, finish = std::move(finish)](const GameApi::CallbackResultData<>& answer) {
        if (mine != attempt) return;
        answer.IsSuccess() ? OnSignedIn(answer.error.errorCode) : OnRefused(answer.error.errorCode);
        // Reports just the server's answer to the sign-in; the player's record may still be on its
        // way or fail.
        if (finish) finish(answer.IsSuccess());
    };
    Bucket::Authen::OnLogin(account, engine::Bound(this, answered));
}

void LoginPage::OnSignedIn(ErrorCode code) {
    engine::LogInfo("OnLogin Success");
    // Saved before the record is fetched: if that fails, TryAgain comes back to Init, which can
    // sign in again with the remembered account.
    SaveUsernamePassword(Bucket::Authen::PlayerID());
    EngineAnalytics::Account::OnLogin(Bucket::Authen::PlayerID());
    Bucket::UserData::GetOwnerUserData(engine::Bound(this, [this, code, mine = attempt](const Bucket::UserData::User& user) {
        // isRunning stays true up to here, yet CallLogin doesn't look at it, so a newer attempt
        // may have begun meanwhile.
        if (mine != attempt) return;
        isRunning = false;
        if (!user) return TryAgain(Message::Tell(Message::login_getuser_fail, code));
        Platform().LoginDone(*user);
        Sound::Play(Sound::Playlist().sfx_loginfinish);
        EngineAnalytics::Account::OnSuccessfulLogin(startedAt);
        if (user->Account->IsFirstTime()) EngineAnalytics::Account::OnFirstLogin(Bucket::Authen::PlayerID());
        GameUtility::GotoMainMenu("login-done");
        onClose();
    }));
}

// Sorts the refusals by what becomes of the remembered account. A ban logs out, a changed device
// and temporary failures keep the account, and whatever is left, such as a wrong password, logs
// out but keeps the typed name in its field.
void LoginPage::OnRefused(ErrorCode code) {
    using Database = ErrorHandle::Database;
    engine::LogInfo("Login errorCode > " + std::string(core::NameOf(code)));
    isRunning = false;
    Sound::Play(Sound::Playlist().sfx_loginfail);
    switch (code) {
        case ErrorCode::AccountBanned:
            Logout();
            return Database::Error(Database::ErrorType::Ban, "ban");
        case ErrorCode::ChangedDevice:
            return Database::Error(Database::ErrorType::ChangeDevice, "changeDevice", engine::Bound(this, [this] { CallLogin({}); }));
        // These failures are temporary, and the account is still valid.
        case ErrorCode::ServerUnavailable:
        case ErrorCode::TransactionFailed:
        case ErrorCode::UnkownError:
        case ErrorCode::InvalidSession: return TryAgain(Message::Tell(Message::login_fail, code));
        default: break;
    }
    // Read before Logout, which empties both fields.
    const std::string name = ui_inputUserName_Login->GetText();
    Logout();
    ui_inputUserName_Login->SetText(name);  // most often only the password was wrong
    Platform().LoginFailed(core::NameOf(code),
                           engine::Bound(this, [this, code] { TryAgain(Message::Tell(Message::login_fail, code)); }));
}

// Once the message has had its two seconds, Init runs again. While an account is remembered this
// repeats the sign-in after each temporary failure; otherwise it brings up the form.
void LoginPage::TryAgain(const std::string& text) {
    if (IsFollowing()) return BackToTitle(text);
    OpenCurtain();
    if (isCanAutoLogin() && Platform().IsShowAutoLogin()) AutoLoginPage::OpenPage(account);
    LoginErrorMessage::OpenPage(text, true, engine::Bound(this, [this] {
        if (!isRunning) Init();
    }));
}

// Nothing can be typed here, so the title offers to start again.
void LoginPage::BackToTitle(const std::string& why) {
    OpenCurtain();
    LoginErrorMessage::OpenPage(why, true);
    if (WelcomeScreen::Instant) WelcomeScreen::Instant->OfferStart();
    onClose();
}

// The platform provides the account to sign in with.
void LoginPage::PlatformLogin(Finish finish) {
    isRunning = true;
    const auto answered = [this, mine = ++attempt, finish = std::move(finish)](const std::optional<AccountInformation>& signedIn,
                                                                               const std::string& why) {
        if (mine != attempt) return;
        isRunning = false;
        // Tells whether the platform gave an account. CallLogin below gets no finish, so the
        // caller hears one answer, before the game's server has been asked.
        if (finish) finish(signedIn.has_value());
        if (signedIn) {
            account = *signedIn;
            return CallLogin({});
        }
        if (IsFollowing()) return BackToTitle(why);
        // The account is forgotten here, otherwise Init would choose it again the next time.
        ClearUsernamePassword();
        LoginErrorMessage::OpenPage(why, true);
        OpenLoginPageInterface();
    };
    Platform().Login(account, engine::Bound(this, answered));
}

// ---- What this device remembers

void LoginPage::SaveUsernamePassword(const std::string& userID) {
    account.userID = userID;
    account.Save();
}

void LoginPage::ClearUsernamePassword() {
    engine::LogInfo("ClearUsernamePassword");
    AccountInformation::Clear();
    if (!Instant) return;
    Instant->account = {};
    Instant->ui_inputUserName_Login->SetText("");
    Instant->ui_inputPassword_Login->SetText("");
}

void LoginPage::Logout() {
    WelcomeScreen::isEnding = GameUtility::isFirsttimeLogin = false;
    Bucket::Authen::OnLogout({});
    Platform().Logout();
    EngineAnalytics::Account::OnLogout();
    ClearUsernamePassword();
}

// Unlike Logout it leaves the platform's user signed in, and it replaces the remembered account
// instead of clearing it, so Init finds the other one after the restart. Save has to come before
// RestartGame.
void LoginPage::SwitchTo(const AccountInformation& other) {
    GameUtility::isFirsttimeLogin = false;
    Bucket::Authen::OnLogout({});
    EngineAnalytics::Account::OnLogout();
    other.Save();
    GameUtility::RestartGame();
}

// ---- Buttons

void LoginPage::OnGuestLogin() {
    account = {.username = NakamaService::masterCurrentIdentity(), .loginType = std::string(LoginType::Guest), .isGuest = true};
    CallLogin({});
}

void LoginPage::OnLogin() {
    const std::string name = ui_inputUserName_Login->GetText(), password = ui_inputPassword_Login->GetText();
    const auto tell = [](AccountInput& input, std::string_view key) { input.Awake(LanguageTools::LoadDescription(key)); };
    if (name.empty()) return tell(*ui_inputUserName_Login, Message::login_empty);
    if (password.empty()) return tell(*ui_inputPassword_Login, Message::login_empty);
    // Counts bytes, where the rule for new accounts counts characters. 1234 has 4 and is refused
    // without asking the server; a password of 8 characters has at least 8 bytes, so what
    // registration accepts passes here too.
    if (password.size() < shortestPassword) return tell(*ui_inputPassword_Login, Message::login_incorrect);
    account = {.username = name, .password = password, .loginType = std::string(LoginType::Username)};
    CallLogin({});
}

// On success the curtain stays until the menu is there.
void LoginPage::OnFacebookLogin() {
    LoadingPage::Inner().OnCloseScreen(engine::Bound(this, [this] {
        if (!isRunning) PlatformLogin({});
    }));
}
void LoginPage::OnDisableSocialPlatform() { social->isEnabled = false; }

void LoginPage::OnForgotPassword() {
    UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::resetpassword);
}

void LoginPage::OnSwitchtoRegister() {
    t_LoginGroup->SetActive(false);
    Platform().OpenRegisterPage();
}

void LoginPage::OnSettings() {
    FlowParts::Get().screens.OpenSettings(SettingTools::SettingMode::mainmenu);
}

// Needs no check, as OpenLoginPageInterface shows the help button only where this function is set.
void LoginPage::OnCustomerService() {
    FlowParts::Get().screens.OpenCustomerService();
}

std::vector<Page::Sample> LoginPage::GetSamples() {
    const auto overTitle = [] {
        User::UserData::Clear();
        AccountInformation::Clear();
        WelcomeScreen::OpenAnew()->Content->SetActive(false);
    };
    const auto with = [overTitle](const engine::Ref<engine::Button>& more) {
        return [overTitle, more] {
            overTitle();
            more->GetNode()->SetActive(true);
        };
    };
    return {{"", overTitle},
            {"phone", with(social)},
            {"china", with(forgot)},
            {"wrong", [this, overTitle] {
                 overTitle();
                 Service::Timmer::Wait(0.5f, GetNode(), [this] {
                     ui_inputUserName_Login->SetText("Mochi");
                     // Four bytes, below the eight that OnLogin asks for, so the error shows
                     // without a request to the server.
                     ui_inputPassword_Login->SetText("1234");
                     OnLogin();
                 });
             }}};
}
