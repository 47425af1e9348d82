/*
 * Keeps the library's state for the game: whether it's ready, who is signed in, and which login
 * still waits for an answer. Login stores its callback and the library's events resolve it;
 * switches and logouts that the game didn't ask for go to onSwitched and onLeft instead. Callers
 * check IsReady before Login, which uses the library without testing for it.
 */
#include "screens/frontend/platform/QuickSDKService.h"

#include <utility>

#include "engine/Log.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/time/Time.h"
#include "gamedata/language/LanguageTools.h"
#include "player/views/Account.h"
#include "player/views/Profile.h"
#include "screens/flow/GameUtility.h"

// Never log an ID, a name or a token: others could sign in with them.

QuickSDKService& QuickSDKService::Get() {
    static QuickSDKService theOne;
    return theOne;
}

void QuickSDKService::Init() {
    static bool isStarted = false;
    // Without a library the test stops before the exchange, so isStarted stays false and a later
    // call can still start it.
    if (QuickSdk::library && !std::exchange(isStarted, true)) QuickSdk::library->Init(*this);
}

void QuickSDKService::Login(Finish finish) {
    if (!GameUtility::IsConnectedInternet()) return finish(false, LanguageTools::LoadDescription("error_gu_DisableConnect"));
    // A logout that was never confirmed must not leave this set, or the player's next sign-out in
    // the window would pass for the game's own.
    isLeaving = false;
    // Stored before the library is called, because the answer may come within that call.
    callback_onLoginFinish = std::move(finish);
    QuickSdk::library->Login();
}

void QuickSDKService::Logout() {
    if (!CurrentUserInfo) return;
    isLeaving = true;
    QuickSdk::library->Logout();
}

QuickSdk::Role QuickSDKService::GetRoleInfoFromUserData(const User::UserData& user) {
    const auto& build = ZarnikSetting::Instance().BuildData();
    return {.gameRoleID = user.Profile->PlayerID(),
            .gameRoleLevel = std::to_string(user.Profile->Lv().Level),
            .gameRoleName = user.Profile->DisplayName(),
            .serverID = std::string(core::NameOf(build.CloudRegionCode)),
            .serverName = build.RegionDisplayname(),
            .roleCreateTime = std::to_string(Service::Time::TimeServer::master.UnixTime()),
            .vipLevel = "0"};
}
void QuickSDKService::EnterGame(const User::UserData& user) {
    QuickSdk::library->EnterGame(GetRoleInfoFromUserData(user), user.Account->IsFirstTime());
}
void QuickSDKService::Call(QuickSdk::Function function) {
    if (QuickSdk::library) QuickSdk::library->Call(function);
}

void QuickSDKService::onInitSuccess() {
    m_IsReady = true;
    engine::LogInfo("onInitSuccess");
}
void QuickSDKService::onInitFailed(const std::string& msg) { engine::LogError("onInitFailed msg: " + msg); }

void QuickSDKService::onLoginSuccess(const QuickSdk::User& user) {
    engine::LogInfo("onLoginSuccess");
    CurrentUserInfo = user;
    // The user is stored first because the callback may read it. The exchange empties the member
    // before the call, so a callback can start a new login without losing it.
    if (const Finish finish = std::exchange(callback_onLoginFinish, {})) finish(true, {});
}
void QuickSDKService::onLoginFailed(const std::string& msg) {
    engine::LogInfo("onLoginFailed msg: " + msg);
    CurrentUserInfo.reset();
    if (const Finish finish = std::exchange(callback_onLoginFinish, {})) finish(false, msg);
}

void QuickSDKService::onSwitchAccountSuccess(const QuickSdk::User& user) {
    engine::LogInfo("onSwitchAccountSuccess");
    // A switch while a login waits counts as its answer. Otherwise the same uid only refreshes the
    // stored user, and a different one is passed to onSwitched.
    if (callback_onLoginFinish) return onLoginSuccess(user);
    const bool isSame = CurrentUserInfo && CurrentUserInfo->uid == user.uid;
    CurrentUserInfo = user;
    if (!isSame && onSwitched) onSwitched(user);
}
void QuickSDKService::onLogoutSuccess() {
    engine::LogInfo("onLogoutSuccess");
    CurrentUserInfo.reset();
    // The exchange runs on each logout, so a request from the game silences one event and no more.
    if (!std::exchange(isLeaving, false) && onLeft) onLeft();
}
