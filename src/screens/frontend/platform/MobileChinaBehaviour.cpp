/*
 * Connects the game's sign-in on phones in China to QuickSDKService. Init sets what happens when
 * the player switches accounts or leaves in the library's window: progress is saved first, then
 * the game moves to the other account or logs out. Login answers with an account made from the
 * library's user, and LoginDone reports the player's role back to the library.
 */
#include "screens/frontend/platform/MobileChinaBehaviour.h"

#include "foundation/settings/GameSetting.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketUserData.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/account/LoginPage.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/platform/QuickSDKService.h"
#include "ui/overlays/LoadingPage.h"

namespace {

QuickSDKService& Library() { return QuickSDKService::Get(); }

AccountInformation AccountOf(const QuickSdk::User& user) {
    return {.username = user.uid, .password = user.uid, .loginType = std::string(AccountInformation::LoginType::QuickSDK)};
}

// Saves the player's progress before somebody else signs in here.
void SaveThen(const std::function<void()>& next) {
    // The result of Save is ignored, so the switch or logout goes on whichever value comes.
    LoadingPage::Inner().OnCloseScreen([next] { Bucket::UserData::Save(true, [next](bool) { next(); }); });
}

}  // namespace

void MobileChinaBehaviour::Init(const Done& done) {
    // Both handlers are in place before the library starts, because it may report from within
    // Init.
    Library().onSwitched = [](const QuickSdk::User& user) { SaveThen([other = AccountOf(user)] { LoginPage::SwitchTo(other); }); };
    Library().onLeft = [] { SaveThen(GameUtility::LogoutExit); };
    Library().Init();
    // Doesn't wait for onInitSuccess, so Login has to ask IsReady itself.
    done();
}

void MobileChinaBehaviour::Login(const AccountInformation& remembered, const SignedIn& answer) {
    if (IsLoginPage()) return answer(remembered, {});
    if (ZarnikSetting::Instance().DeviceType != DeviceType::Mobile || !Library().IsReady())
        return answer({}, LanguageTools::LoadDescription(AccountAlertMessage::login_platform_fail));
    Library().Login([answer](bool isDone, const std::string& why) {
        // onLoginSuccess sets CurrentUserInfo before it calls back, so there is a user here
        // whenever isDone is true.
        isDone ? answer(AccountOf(*Library().CurrentUserInfo), {}) : answer({}, why);
    });
}

void MobileChinaBehaviour::LoginDone(const User::UserData& user) {
    if (Library().CurrentUserInfo) Library().EnterGame(user);
}
void MobileChinaBehaviour::Logout() { Library().Logout(); }
bool MobileChinaBehaviour::IsLoginPage() const { return GameSetting::setting().IgnorePlatformInitialized; }

void MobileChinaBehaviour::OnGameActivity(GameApiOperator::Activity activity) {
    if (activity == GameApiOperator::Activity::Pause) Library().Call(QuickSdk::Function::pausedGame);
}
std::function<void()> MobileChinaBehaviour::OnExecuteFunction(std::string_view name) const {
    if (name != "accountvalidation") return {};
    return [] { Library().Call(QuickSdk::Function::realNameRegistration); };
}
