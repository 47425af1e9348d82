// Creates an account with a name and a password. It doesn't sign in: the page leads back to the login.
#pragma once
#include "player/api/ApiResult.h"
#include "screens/account/AccountInput.h"
#include "ui/Screen.h"

class RegisterPage : public Screen<RegisterPage> {
public:
    static constexpr std::string_view source = "pages/RegisterPage";

    engine::Ref<engine::Node> t_RegisterGroup;
    engine::Ref<AccountInput> ui_inputUserName_Register, ui_inputPassword_Register;

    void OnInit() override;
    void OnTyped();
    void OnRegister();
    void OnBacktoLogin();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, t_RegisterGroup, ui_inputUserName_Register, ui_inputPassword_Register);
    CALLS_AFTER(Page, OnTyped, OnRegister, OnBacktoLogin);

protected:
    void Register(const std::string& name, const std::string& address, const std::string& password, const std::string& code = {});
    void OnRegisterCompleted(const std::string& name);
    virtual void OnRegisterFailed(GameApi::ErrorCode);
};
