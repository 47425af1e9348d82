// On PCs in China without a platform: players register with an e-mail address, prove their age before the menu, and manage their
// account here.
#pragma once
#include "screens/frontend/platform/PlatformBehaviour.h"

class PCChinaBehaviour : public PlatformService::Behaviour {
public:
    void OnVerify(const std::function<void(bool isVerified, std::string key)>&) override;
    RegisterPage* OpenRegisterPage() override;
    void LoginPageHandle(LoginPage&) const override;
    void SettingsMenuPageHandle(SettingsMenuPage&) const override;

private:
    static void RealnameAuthen(const std::string& name, const std::string& card, const std::function<void(bool, std::string)>&);
};
