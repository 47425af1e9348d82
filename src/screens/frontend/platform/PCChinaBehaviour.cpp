/*
 * Holds players back until their age is proved, and shows the account pages and forms that this
 * platform adds. OnVerify answers at once for a player who has already been checked; otherwise the
 * form hands name and card to RealnameAuthen, which asks ChineseAccountService for the age and
 * decides.
 */
#include "screens/frontend/platform/PCChinaBehaviour.h"

#include "gamedata/language/LanguageTools.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/account/LoginPage.h"
#include "screens/account/china/RealnameAuthenPage.h"
#include "screens/account/china/RegisterPagePCChina.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/platform/ChineseAccountService.h"
#include "screens/settings/SettingsMenuPage.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

void Tell(std::string_view key, const std::function<void()>& next) {
    PopupPage::Open(PopupType::Message, {.Message = LanguageTools::LoadDescription(key), .Confirm = next});
}

}  // namespace

void PCChinaBehaviour::OnVerify(const std::function<void(bool, std::string)>& answer) {
    if (ChineseAccountService::IsSignRealnameAuthen()) return answer(true, {});
    // Active loading pages are opened up first, so that none lies over the form.
    for (LoadingPage* curtain : {&LoadingPage::Inner(), &LoadingPage::Outer()})
        if (curtain->IsActive()) curtain->OnOpenScreen(false, {});
    RealnameAuthenPage::OpenPage([answer](const std::string& name, const std::string& card) { RealnameAuthen(name, card, answer); });
}

void PCChinaBehaviour::RealnameAuthen(const std::string& name, const std::string& card,
                                      const std::function<void(bool, std::string)>& answer) {
    // Three outcomes: from grownUp on, the details are saved and the answer is true; from 1 to
    // grownUp - 1, a message leads to QuitGame and no answer comes; at 0 or below, a message is
    // followed by false. The grown-up test must come first, since the second one would also catch
    // adults.
    ChineseAccountService::OnCheckname(name, card, [=](int age, bool) {
        const std::string key(AccountAlertMessage::realname_incomplete);
        if (age >= ChineseAccountService::grownUp)
            return ChineseAccountService::SaveRealnameAuthen(name, card, [=](bool) { answer(true, key); });
        if (age > 0) return Tell(AccountAlertMessage::realname_blockunderage, GameUtility::QuitGame);
        Tell(key, [=] { answer(false, key); });
    });
}

RegisterPage* PCChinaBehaviour::OpenRegisterPage() {
    return RegisterPage::Instant ? RegisterPage::Instant.Get() : RegisterPagePCChina::OpenPage();
}
void PCChinaBehaviour::LoginPageHandle(LoginPage& page) const { page.forgot->GetNode()->SetActive(true); }
void PCChinaBehaviour::SettingsMenuPageHandle(SettingsMenuPage& page) const { page.ShowAccountForms(); }
