/*
 * Signs phone players in through the social network and hands the other platform calls to
 * FacebookService. A login takes two steps, the network's own window and then the profile, and the
 * game gets an account only when both succeed. Logout and the avatar's address depend on whether
 * FacebookService holds a signed-in user.
 */
#include "screens/frontend/platform/MobileBehaviour.h"

#include "engine/Device.h"
#include "foundation/settings/PlayerConfigs.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/account/LoginPage.h"
#include "screens/frontend/platform/FacebookService.h"

void MobileBehaviour::Init(const Done& done) { FacebookService::Init(done); }

void MobileBehaviour::Login(const AccountInformation&, const SignedIn& answer) {
    FacebookService::FacebookLogin([answer](const std::optional<FacebookModel::UserInfo>& user) {
        if (!user) return answer({}, LanguageTools::LoadDescription(AccountAlertMessage::login_fb_fail));
        FacebookService::GetProfile(user->UserID, [answer, user](const std::optional<FacebookModel::FriendData>& profile,
                                                                 const std::string& why) {
            if (!profile) return answer({}, why);
            // Stored only once the profile has come too, so a failed login leaves the earlier
            // socialId in place.
            PlayerConfigs::SetValue(PlayerConfigs::key::socialId, user->UserID);
            // The network's access token travels as the username. The profile is only a check:
            // none of its fields are used.
            answer(AccountInformation{.userID = user->UserID,
                                      .username = user->AccessToken,
                                      .loginType = std::string(AccountInformation::LoginType::Facebook)},
                   {});
        });
    });
}

void MobileBehaviour::Logout() {
    if (FacebookService::IsReady()) FacebookService::Logout();
}

void MobileBehaviour::LoginPageHandle(LoginPage& page) const {
    if (!engine::GetDevice().isPhone()) page.OnDisableSocialPlatform();
    page.social->GetNode()->SetActive(true);
}

std::string MobileBehaviour::AvatarProfileUrl() const {
    return FacebookService::IsReady() ? FacebookModel::FriendData{.id = FacebookService::OwnerUser->UserID}.image_profile_large() : "";
}

// The receiver takes an optional list, so the service's plain list arrives as a present one, even
// when it's empty.
void MobileBehaviour::GetFriends(FriendPlatform, const std::function<void(Friends)>& found) { FacebookService::GetGameFriends(found); }
bool MobileBehaviour::HasFriends(FriendPlatform platform) const {
    return platform == FriendPlatform::facebook || Behaviour::HasFriends(platform);
}
