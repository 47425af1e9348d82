// On PCs in China, started by a platform: players are signed in by it alone.
#pragma once
#include "screens/frontend/platform/PlatformBehaviour.h"

class WeGameBehaviour : public PlatformService::Behaviour {
public:
    void Login(const AccountInformation&, const SignedIn&) override;
    bool IsLoginPage() const override { return false; }
};
