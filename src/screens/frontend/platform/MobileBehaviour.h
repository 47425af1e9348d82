// On phones: players may sign in through their social network, and find the friends there who play.
#pragma once
#include "screens/frontend/platform/PlatformBehaviour.h"

class MobileBehaviour : public PlatformService::Behaviour {
public:
    void Init(const Done&) override;
    void Login(const AccountInformation&, const SignedIn&) override;
    void Logout() override;
    void LoginPageHandle(LoginPage&) const override;
    std::string AvatarProfileUrl() const override;
    void GetFriends(FriendPlatform, const std::function<void(Friends)>&) override;
    bool HasFriends(FriendPlatform) const override;
};
