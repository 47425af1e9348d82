// On PCs in China, started by a platform: only that platform signs players in.
#pragma once
#include "screens/frontend/platform/PlatformBehaviour.h"

class WeGameBehaviour : public PlatformService::Behaviour {
public:
    void Login(const AccountInformation&, const SignedIn&) override;
    bool IsLoginPage() const override { return false; }
};
