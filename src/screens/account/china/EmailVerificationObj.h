// Proves that an e-mail address belongs to the player, who has to type in a code that the server mails there.
//
//     verify->Init(wire::game::MailPurpose::own, [this](const auto& proof) { Register(proof.email, proof.password); });
#pragma once
#include "engine/Time.h"
#include "engine/widgets/Button.h"
#include "screens/account/AccountInput.h"
#include "wire/Game.h"

class EmailVerificationObj : public engine::Behaviour {
public:
    using Purpose = wire::game::MailPurpose;
    struct Proof {
        std::string email, code, password;
    };

    engine::Ref<AccountInput> ui_inputEmail, ui_inputVerifyCode, ui_inputPassword;  // the last one may be hidden
    engine::Ref<engine::Button> ui_button_SendCode, ui_button_Submit;
    engine::Ref<engine::Label> ui_textVerifyStatus, ui_textButtonSendCode;

    void Init(Purpose, std::function<void(const Proof&)> onSuccess, bool isAskingPassword = true);
    void OnUpdateEmailInput();
    void OnSendEmailVerify();
    void OnVerifyCode();
    void OnSubmit();

    FIELDS_AFTER(engine::Behaviour, ui_inputEmail, ui_inputVerifyCode, ui_inputPassword, ui_button_SendCode, ui_button_Submit,
                 ui_textVerifyStatus, ui_textButtonSendCode);
    CALLS(OnUpdateEmailInput, OnSendEmailVerify, OnVerifyCode, OnSubmit);

private:
    bool HasEmail();  // marks a wrong one
    void AskServer(std::function<void()> accepted);
    engine::Routine CountDown();

    Purpose purpose{};
    std::function<void(const Proof&)> onSuccess;
    std::string refused;  // address and code that the server has already refused
    double nextCode = 0;  // real time from which another code can be requested
    engine::Running counting;
    int question = 0;  // only the answer to the last one counts
};
