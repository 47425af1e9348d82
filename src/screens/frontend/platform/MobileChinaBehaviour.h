// On phones in China: players sign in through a library's window, which they can also open while they play.
#pragma once
#include "screens/frontend/platform/PlatformBehaviour.h"

class MobileChinaBehaviour : public PlatformService::Behaviour {
public:
    void Init(const Done&) override;
    void Login(const AccountInformation&, const SignedIn&) override;
    void LoginDone(const User::UserData&) override;
    void Logout() override;
    bool IsLoginPage() const override;
    bool IsShowAutoLogin() const override { return false; }
    void OnGameActivity(GameApiOperator::Activity) override;
    std::function<void()> OnExecuteFunction(std::string_view name) const override;
};
