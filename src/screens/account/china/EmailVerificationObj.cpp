/*
 * Mails a code, has the server check it and hands the proven address, code and password to
 * onSuccess. A code of full length is checked as soon as it is typed, just to show the status;
 * submitting checks it again and then goes on. Both ways lead through AskServer, where the shared
 * counter question tells current answers from late ones. CountDown keeps the send button off until
 * nextCode.
 */
#include "screens/account/china/EmailVerificationObj.h"

#include "foundation/settings/LanguageType.h"
#include "foundation/text/String.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketAuthen.h"
#include "screens/account/AccountAlertMessage.h"

using Message = AccountAlertMessage;
using GameApi::ErrorCode;

namespace {

constexpr std::size_t codeLength = 6;
constexpr int secondsBetweenCodes = 60;

void Mark(AccountInput& input, std::string_view key) { input.Awake(LanguageTools::LoadDescription(key)); }

}  // namespace

void EmailVerificationObj::Init(Purpose why, std::function<void(const Proof&)> success, bool isAskingPassword) {
    purpose = why;
    onSuccess = std::move(success);
    ui_inputPassword->GetNode()->SetActive(isAskingPassword);
    ui_inputVerifyCode->SetText("");
    ui_textVerifyStatus->GetNode()->SetActive(false);
    ui_button_Submit->isBusy = false;
    // Two countdowns would both write to the button, so the old one ends first. If no wait is
    // left, the new one skips its loop and enables the button.
    engine::Stop(counting);
    counting = Run(CountDown());  // which continues when the player comes back from the other tab
}

// The code belongs to the address that it was mailed to.
void EmailVerificationObj::OnUpdateEmailInput() {
    // Outdates a check that is still under way for the previous address.
    ++question;
    ui_textVerifyStatus->GetNode()->SetActive(false);
}

bool EmailVerificationObj::HasEmail() {
    const bool has = Service::String::isEmailValidate(ui_inputEmail->GetText());
    if (!has) Mark(*ui_inputEmail, Message::regis_wrongemail);
    return has;
}

void EmailVerificationObj::OnSendEmailVerify() {
    if (!HasEmail()) return;
    ui_button_SendCode->isBusy = true;
    const auto answered = [this](bool isMailed, ErrorCode why) {
        ui_button_SendCode->isBusy = false;
        if (!isMailed && why == ErrorCode::TransactionFailed) return Mark(*ui_inputEmail, Message::code_toomany);
        if (!isMailed) return ui_inputEmail->Awake(Message::Tell("code_notsent", why));
        // After a new mail the remembered refusal may no longer hold, so the same digits may be
        // tried again.
        refused.clear();
        nextCode = engine::RealTime() + secondsBetweenCodes;
        engine::Stop(counting);
        counting = Run(CountDown());
    };
    Bucket::Authen::MailCode({.email = ui_inputEmail->GetText(),
                              .purpose = purpose,
                              .language = std::string(core::NameOf(LanguageTools::LanguageUsingType()))},
                             engine::Bound(this, answered));
}

engine::Routine EmailVerificationObj::CountDown() {
    ui_button_SendCode->isEnabled = false;
    // Cutting the fraction and adding 1 rounds up: 59.4 seconds left show as 60 and 0.3 as 1, so 0
    // never appears.
    for (double left; (left = nextCode - engine::RealTime()) > 0; co_await engine::NextFrame())
        ui_textButtonSendCode->text = std::to_string(int(left) + 1);
    ui_button_SendCode->isEnabled = true;
    ui_textButtonSendCode->text = LanguageTools::LoadName(Message::bt_getcode);
}

void EmailVerificationObj::OnVerifyCode() {
    ++question;
    ui_textVerifyStatus->GetNode()->SetActive(false);
    // The empty function means that nothing follows a right code but the status. Shorter input
    // isn't marked, as the player is still typing.
    if (ui_inputVerifyCode->GetText().size() == codeLength) AskServer({});
}

void EmailVerificationObj::AskServer(std::function<void()> accepted) {
    const std::string email = ui_inputEmail->GetText(), code = ui_inputVerifyCode->GetText();
    // A pair that the server has just refused is marked here without asking again.
    if (code.size() != codeLength || refused == email + ' ' + code) return Mark(*ui_inputVerifyCode, Message::regis_code_invalid);
    ui_button_Submit->isBusy = bool(accepted);
    // mine is the number of this request. If it is 3 and the player then edits the code, question
    // is at least 4, and the answer only frees the button.
    const auto answered = [=, this, mine = ++question](bool isRight, ErrorCode why) {
        ui_button_Submit->isBusy = false;
        if (mine != question) return;  // the input has changed since
        ui_textVerifyStatus->GetNode()->SetActive(isRight);
        if (isRight) return accepted ? accepted() : void();
        // Other errors don't prove the code wrong, so the pair isn't remembered and can be sent
        // again.
        if (why != ErrorCode::InvalidUsernameOrPassword) return ui_inputVerifyCode->Awake(Message::Tell(Message::code_fail, why));
        refused = email + ' ' + code;
        Mark(*ui_inputVerifyCode, Message::regis_code_invalid);
    };
    Bucket::Authen::CheckCode({.email = email, .code = code, .purpose = purpose}, engine::Bound(this, answered));
}

void EmailVerificationObj::OnSubmit() {
    if (!HasEmail()) return;
    // A hidden password input is not checked and leaves the password in the proof empty.
    const bool isAsked = ui_inputPassword->GetNode()->IsActiveSelf();
    if (isAsked && !ui_inputPassword->IsLongPassword()) return Mark(*ui_inputPassword, Message::regis_shortpass);
    AskServer([this, isAsked] {
        onSuccess({.email = ui_inputEmail->GetText(),
                   .code = ui_inputVerifyCode->GetText(),
                   .password = isAsked ? ui_inputPassword->GetText() : std::string()});
    });
}
