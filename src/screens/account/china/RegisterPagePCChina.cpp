/*
 * Adds an e-mail form beside the inherited form for names. The two switch methods show one group
 * and hide the other, and the e-mail tab also starts the verification, whose proof goes on to
 * Register. Which group is active later decides where a failed registration is reported.
 */
#include "screens/account/china/RegisterPagePCChina.h"

#include "engine/Device.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/LanguageTools.h"
#include "player/UserData.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/frontend/WelcomeScreen.h"

void RegisterPagePCChina::OnInit() {
    RegisterPage::OnInit();
    agreement->SetActive(!agreementAddress.empty());
    privacy->SetActive(!privacyAddress.empty());
    OnSwitchtoNormalRegister();
}

void RegisterPagePCChina::OnOpenUserAgreement() { engine::GetDevice().openAddress(agreementAddress); }
void RegisterPagePCChina::OnOpenPrivacyPolicy() { engine::GetDevice().openAddress(privacyAddress); }

void RegisterPagePCChina::OnSwitchtoNormalRegister() {
    byName->Choose();
    t_RegisterGroup->SetActive(true);
    t_EmailRegisterGroup->SetActive(false);
}

void RegisterPagePCChina::OnSwitchtoEmailRegister() {
    byEmail->Choose();
    t_RegisterGroup->SetActive(false);
    t_EmailRegisterGroup->SetActive(true);
    // Runs at each switch to this tab: the typed code is cleared, but the wait for another one
    // goes on. The address is passed twice, as this form asks for no separate name.
    verify_emailRegister->Init(EmailVerificationObj::Purpose::own,
                               [this](const auto& proof) { Register(proof.email, proof.email, proof.password, proof.code); });
}

void RegisterPagePCChina::OnRegisterFailed(GameApi::ErrorCode code) {
    using enum GameApi::ErrorCode;
    // In the e-mail form the address also serves as the name, so either error means that the
    // address is taken and is marked on its input. Other errors, and those of the name form, go to
    // the base page.
    const bool isTaken = code == UsernameNotAvailable || code == EmailAddressNotAvailable;
    if (!isTaken || !t_EmailRegisterGroup->IsActiveSelf()) return RegisterPage::OnRegisterFailed(code);
    verify_emailRegister->ui_inputEmail->Awake(LanguageTools::LoadDescription(AccountAlertMessage::regis_repeat_email));
}

std::vector<Page::Sample> RegisterPagePCChina::GetSamples() {
    const auto show = [this](std::function<void()> fill) {
        return [this, fill] {
            User::UserData::Clear();
            WelcomeScreen::OpenAnew()->Content->SetActive(false);
            onInit();
            Service::Timmer::Wait(0.2f, GetNode(), fill);
        };
    };
    const auto withLinks = [this, show] {
        // The addresses are set before show runs, because OnInit decides by them whether the links
        // are visible.
        agreementAddress = privacyAddress = "https://example.org";
        show([] {})();
    };
    return {{"name", show([] {})}, {"links", withLinks}, {"email", show([this] {
                 OnSwitchtoEmailRegister();
                 verify_emailRegister->ui_inputEmail->SetText("li-wei@example.org");
             })}};
}
