// The register page for PCs in China: by name, or by an e-mail address that has been verified.
#pragma once
#include "screens/account/RegisterPage.h"
#include "screens/account/china/EmailVerificationObj.h"
#include "ui/lists/Choice.h"

class RegisterPagePCChina : public RegisterPage {
public:
    static constexpr std::string_view source = "pages/RegisterPagePCChina";

    engine::Ref<engine::Node> t_EmailRegisterGroup;
    engine::Ref<EmailVerificationObj> verify_emailRegister;
    engine::Ref<Choice> byName, byEmail;  // the tabs
    engine::Ref<engine::Node> agreement, privacy;
    std::string agreementAddress, privacyAddress;  // of the deployment; none: the link isn't shown

    static RegisterPagePCChina* OpenPage() { return dynamic_cast<RegisterPagePCChina*>(Page::Open(source)); }
    void OnInit() override;
    void OnSwitchtoNormalRegister();
    void OnSwitchtoEmailRegister();
    void OnOpenUserAgreement();
    void OnOpenPrivacyPolicy();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(RegisterPage, t_EmailRegisterGroup, verify_emailRegister, byName, byEmail, agreement, privacy, agreementAddress,
                 privacyAddress);
    CALLS_AFTER(RegisterPage, OnSwitchtoNormalRegister, OnSwitchtoEmailRegister, OnOpenUserAgreement, OnOpenPrivacyPolicy);

private:
    void OnRegisterFailed(GameApi::ErrorCode) override;
};
