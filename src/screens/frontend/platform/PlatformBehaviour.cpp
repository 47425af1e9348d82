/*
 * Chooses the one Behaviour for the build's platform and supplies the answers of a build without
 * any. StartPlatform puts small functions into the game's hooks, and each of them looks up
 * Current() when it's called, so the object is first made when something needs it. From there the
 * virtual methods lead to the chosen platform.
 */
#include "screens/frontend/platform/PlatformBehaviour.h"

#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsFriend.h"
#include "screens/account/LoginPage.h"
#include "screens/account/RegisterPage.h"
#include "screens/frontend/platform/MobileBehaviour.h"
#include "screens/frontend/platform/MobileChinaBehaviour.h"
#include "screens/frontend/platform/PCChinaBehaviour.h"
#include "screens/frontend/platform/WeGameBehaviour.h"

using Platform = PlatformService::Behaviour;

namespace {

// The other stores need nothing more than the plain game has.
std::unique_ptr<Platform> Make(PlatformService::Platform platform) {
    switch (platform) {
        case PlatformService::Platform::Mobile: return std::make_unique<MobileBehaviour>();
        case PlatformService::Platform::MobileChina: return std::make_unique<MobileChinaBehaviour>();
        case PlatformService::Platform::WeGame: return std::make_unique<WeGameBehaviour>();
        case PlatformService::Platform::PCChina: return std::make_unique<PCChinaBehaviour>();
        default: return std::make_unique<Platform>();
    }
}

}  // namespace

Platform& Platform::Current() {
    // The setting is read once, on the first call. Changing it later has no effect, so it must be
    // right before anything asks for Current().
    static const std::unique_ptr<Behaviour> theOne = Make(ZarnikSetting::Instance().Platform);
    return *theOne;
}

void Platform::Init(const Done& done) { done(); }
// Everybody passes here. A key comes along even so, which means the bool alone tells the outcome.
void Platform::OnVerify(const std::function<void(bool, std::string)>& answer) { answer(true, "error_verifyfail"); }
void Platform::Login(const AccountInformation& remembered, const SignedIn& answer) { answer(remembered, {}); }
void Platform::LoginFailed(std::string_view, const Done& done) { done(); }
LoginPage* Platform::OpenLoginPage() {
    LoginPage* page = LoginPage::OpenPage();
    // Without a page there is nothing to adapt, and the null goes back to the caller.
    if (page) LoginPageHandle(*page);
    return page;
}
RegisterPage* Platform::OpenRegisterPage() { return RegisterPage::OpenPage(); }
// This is an absent list, not an empty one, so a receiver can tell "no such friends here" from
// "none found".
void Platform::GetFriends(FriendPlatform, const std::function<void(Friends)>& found) { found({}); }

bool Platform::HasFriends(FriendPlatform platform) const { return platform == FriendPlatform::game || platform == FriendPlatform::unban; }

void StartPlatform() {
    GameApiOperator::InitPlatform = [](const auto& done) { Platform::Current().Init(done); };
    GameApiOperator::VerifyPlayer = [](const auto& answer) { Platform::Current().OnVerify(answer); };
    GameApiOperator::OnGameActivity = [](GameApiOperator::Activity activity) { Platform::Current().OnGameActivity(activity); };
    UtilsAchievement::CompletedAchievement = [](const std::string& id) { Platform::Current().CompletedAchievement(id); };
    UtilsFriend::IsOnlineOnPlatform = [](const auto& one) { return Platform::Current().IsOnline(one); };
    Bucket::Friend::friendsOfPlatform = [](FriendPlatform platform, const auto& found) { Platform::Current().GetFriends(platform, found); };
}
