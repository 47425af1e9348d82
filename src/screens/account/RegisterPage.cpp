/*
 * Checks a new name and password, sends them to the server and leads back to the login page with
 * the name filled in. Typing merely updates the rules below the fields; OnRegister repeats the
 * checks and reports the first that fails. Register then sends the request behind the closed
 * curtain, and the answer goes to OnRegisterCompleted or OnRegisterFailed.
 */
#include "screens/account/RegisterPage.h"

#include "core/Utf8.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketAuthen.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/account/LoginErrorMessage.h"
#include "screens/account/LoginPage.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "ui/overlays/LoadingPage.h"

using Message = AccountAlertMessage;

namespace {

// Counts characters, not bytes: Zoë takes 4 bytes in UTF-8 but is 3 characters long, so it is too
// short.
bool IsLongName(const std::string& name) { return core::ToCodePoints(name).size() >= 4; }
// The name becomes part of an e-mail address, in which the server refuses these characters.
bool HasForbidden(const std::string& name) { return name.find_first_of(" <>\",;@") != name.npos; }

}  // namespace

void RegisterPage::OnInit() {
    if (WelcomeScreen::Instant) WelcomeScreen::Instant->OnSignIn(WelcomeScreen::View::registration);
}

void RegisterPage::OnTyped() {
    const std::string name = ui_inputUserName_Register->GetText();
    ui_inputUserName_Register->ShowRule(IsLongName(name) && !HasForbidden(name));
    ui_inputPassword_Register->ShowRule(ui_inputPassword_Register->IsLongPassword());
}

void RegisterPage::OnRegister() {
    const std::string name = ui_inputUserName_Register->GetText(), password = ui_inputPassword_Register->GetText();
    const auto tell = [](AccountInput& input, std::string_view key) { input.Awake(LanguageTools::LoadDescription(key)); };
    if (name.empty()) return tell(*ui_inputUserName_Register, Message::regis_incomplete);
    if (password.empty()) return tell(*ui_inputPassword_Register, Message::regis_incomplete);
    // Before the length, so a@ is told about its character and not that it is short.
    if (HasForbidden(name)) return tell(*ui_inputUserName_Register, Message::regis_wrongusername);
    if (!IsLongName(name)) return tell(*ui_inputUserName_Register, Message::regis_shortusername);
    if (!ui_inputPassword_Register->IsLongPassword()) return tell(*ui_inputPassword_Register, Message::regis_shortpass);
    // The name mochi becomes mochi, an @ and MailDomain. The @ sign is among the forbidden
    // characters, so the name can't add a second.
    Register(name, name + '@' + ZarnikSetting::Instance().MailDomain, password);
}

void RegisterPage::Register(const std::string& name, const std::string& address, const std::string& password, const std::string& code) {
    const auto answered = engine::Bound(this, [this, name](const GameApi::CallbackResultData<bool>& answer) {
        LoadingPage::Inner().OnOpenScreen(false, {});
        answer.IsSuccess() ? OnRegisterCompleted(name) : OnRegisterFailed(answer.error.errorCode);
    });
    // The request starts once the curtain has closed. The lambda copies its values because the
    // strings that Register refers to may be gone by then.
    LoadingPage::Inner().OnCloseScreen(
        engine::Bound(this, [=] { Bucket::Authen::OnRegister({}, name, address, password, answered, code); }));
}

void RegisterPage::OnRegisterCompleted(const std::string& name) {
    LoginErrorMessage::OpenPage(LanguageTools::LoadDescription(Message::regis_completed), false);
    OnBacktoLogin();
    // Comes after the login page has been opened, so that its field can take the name. Instant is
    // checked because the platform decides which page opens.
    if (LoginPage::Instant) LoginPage::Instant->ui_inputUserName_Login->SetText(name);
}

// The address is made from the name, so for a name that is taken the server may report either of the two.
void RegisterPage::OnRegisterFailed(GameApi::ErrorCode code) {
    using enum GameApi::ErrorCode;
    if (code == UsernameNotAvailable || code == EmailAddressNotAvailable)
        return ui_inputUserName_Register->Awake(LanguageTools::LoadDescription(Message::regis_repeat_username));
    LoginErrorMessage::OpenPage(Message::Tell(Message::regis_fail, code), true);
}

void RegisterPage::OnBacktoLogin() {
    onClose();
    PlatformService::Behaviour::Current().OpenLoginPage();
}

std::vector<Page::Sample> RegisterPage::GetSamples() {
    return {{"", [this] {
                 User::UserData::Clear();
                 WelcomeScreen::OpenAnew()->Content->SetActive(false);
                 // The title was just opened anew, so it has to be told of the registration view
                 // again.
                 onInit();
                 Service::Timmer::Wait(0.2f, GetNode(), [this] {
                     ui_inputUserName_Register->SetText("mochi");
                     ui_inputPassword_Register->SetText("123456789");
                     // Last, because a change of the text hides the error again.
                     OnRegisterFailed(GameApi::ErrorCode::UsernameNotAvailable);
                 });
             }}};
}
