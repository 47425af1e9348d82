/*
 * Serves three tasks with one page, chosen by mode, which OnInit turns into a header and a visible
 * group. Linking and resetting go through the shared e-mail verification and act on its proof;
 * changing a password uses two inputs of its own. All three requests end in the callback from
 * Tell.
 */
#include "screens/account/china/UpdateAccountInfoPagePCChina.h"

#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketAuthen.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/account/LoginErrorMessage.h"
#include "ui/overlays/LoadingPage.h"

using Message = AccountAlertMessage;
using Proof = EmailVerificationObj::Proof;

namespace {

// Indexed by opentype, so the order must match the enum: resetpassword, the second, gives
// account_reset.
constexpr const char* headers[] = {"set_linkemail", "account_reset", "set_changepassword"};

bool IsGuest() { return Bucket::Authen::m_account.loginType != AccountInformation::LoginType::Username; }

}  // namespace

UpdateAccountInfoPagePCChina* UpdateAccountInfoPagePCChina::OpenPage(opentype mode) {
    UpdateAccountInfoPagePCChina* page = Screen::OpenPage();
    // OnInit reads mode, so this relies on OnInit running only after the page has been returned
    // here.
    if (page) page->mode = mode;
    return page;
}

void UpdateAccountInfoPagePCChina::OnInit() {
    OnSendToTop();
    header->text = LanguageTools::LoadName(headers[std::size_t(mode)]);
    t_EmailGroup->SetActive(mode != opentype::changepassword);
    t_ChangePasswordGroup->SetActive(mode == opentype::changepassword);
    using Purpose = EmailVerificationObj::Purpose;
    // Only a guest sees the password input, in step with OnLinkEmail, which takes the password
    // from the proof just for guests. A reset leaves the argument at its default and so asks for
    // one.
    if (mode == opentype::linkemail)
        verify_Email->Init(Purpose::own, [this](const Proof& proof) { OnLinkEmail(proof); }, IsGuest());
    if (mode == opentype::resetpassword)
        verify_Email->Init(Purpose::forgotten, [this](const Proof& proof) { OnResetPassword(proof); });
}

std::function<void(bool, GameApi::ErrorCode)> UpdateAccountInfoPagePCChina::Tell(std::string_view key) {
    // Runs when Tell is called, not when the answer comes. Since Tell is evaluated as an argument,
    // this precedes the request itself, and the callback undoes it on success and failure alike.
    LoadingPage::Inner().OnCloseScreen({});
    // key is held as a view until the answer arrives, so it must point to lasting text and not to
    // a temporary string.
    return engine::Bound(this, [this, key](bool isDone, GameApi::ErrorCode why) {
        LoadingPage::Inner().OnOpenScreen(false, {});
        // After a failure the page stays open, so that the player can try again.
        if (!isDone) return void(LoginErrorMessage::OpenPage(Message::Tell(Message::account_fail, why), true));
        LoginErrorMessage::OpenPage(LanguageTools::LoadDescription(key), false);
        onClose();
    });
}

// The password stays the same. A guest has none yet, and chooses one now.
void UpdateAccountInfoPagePCChina::OnLinkEmail(const Proof& proof) {
    const std::string password = IsGuest() ? proof.password : Bucket::Authen::m_account.password;
    Bucket::Authen::OnUpdateAccountInfo(proof.email, password, Tell(Message::linkedemail), proof.code);
}

void UpdateAccountInfoPagePCChina::OnResetPassword(const Proof& proof) {
    Bucket::Authen::ResetPassword({.email = proof.email, .code = proof.code, .password = proof.password}, Tell(Message::updatedpassword));
}

void UpdateAccountInfoPagePCChina::OnChangePassword() {
    const auto mark = [](AccountInput& input, std::string_view key) { input.Awake(LanguageTools::LoadDescription(key)); };
    // Compared with the password held in m_account, without a request. The checks return one by
    // one, so one input is marked at a time.
    if (ui_inputOldPassword->GetText() != Bucket::Authen::m_account.password) return mark(*ui_inputOldPassword, Message::wrongpassword);
    if (!ui_inputNewPassword->IsLongPassword()) return mark(*ui_inputNewPassword, Message::regis_shortpass);
    Bucket::Authen::OnChangePassword(ui_inputNewPassword->GetText(), Tell(Message::updatedpassword));
}

std::vector<Page::Sample> UpdateAccountInfoPagePCChina::GetSamples() {
    // The samples set nothing but mode, which takes effect when OnInit runs after them.
    return {{"link", [this] { mode = opentype::linkemail; }},
            {"reset", [this] { mode = opentype::resetpassword; }},
            {"change", [this] { mode = opentype::changepassword; }}};
}
