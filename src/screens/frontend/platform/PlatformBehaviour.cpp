#include "screens/frontend/platform/PlatformBehaviour.h"

#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsFriend.h"
#include "screens/account/LoginPage.h"
#include "screens/account/RegisterPage.h"

using Platform = PlatformService::Behaviour;

Platform& Platform::Current() {
    static Behaviour theOne;
    return theOne;
}

void Platform::Init(const Done& done) { done(); }
void Platform::OnVerify(const std::function<void(bool, std::string)>& answer) { answer(true, "error_verifyfail"); }
void Platform::Login(AccountInformation&, const std::function<void(bool, std::string)>& answer) { answer(true, {}); }
void Platform::LoginFailed(std::string_view, const Done& done) { done(); }
LoginPage* Platform::OpenLoginPage() { return LoginPage::OpenPage(); }
RegisterPage* Platform::OpenRegisterPage() { return RegisterPage::OpenPage(); }
void Platform::GetFriends(FriendPlatform, const std::function<void(Friends)>& found) { found({}); }

void StartPlatform() {
    GameApiOperator::InitPlatform = [](const auto& done) { Platform::Current().Init(done); };
    GameApiOperator::VerifyPlayer = [](const auto& answer) { Platform::Current().OnVerify(answer); };
    GameApiOperator::OnGameActivity = [](GameApiOperator::Activity activity) { Platform::Current().OnGameActivity(activity); };
    UtilsAchievement::CompletedAchievement = [](const std::string& id) { Platform::Current().CompletedAchievement(id); };
    UtilsFriend::IsOnlineOnPlatform = [](const auto& one) { return Platform::Current().IsOnline(one); };
    Bucket::Friend::friendsOfPlatform = [](FriendPlatform platform, const auto& found) { Platform::Current().GetFriends(platform, found); };
}
