/*
 * Tells the player which account is being signed in, and offers a way to log out. Close does
 * nothing if the page isn't open, so LoginPage calls it without asking.
 */
#include "screens/account/AutoLoginPage.h"

#include "gamedata/language/LanguageTools.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/flow/GameUtility.h"

// Shows a name only if the player typed it: the generated names of other accounts would give access to them.
AutoLoginPage* AutoLoginPage::OpenPage(const AccountInformation& account) {
    using LoginType = AccountInformation::LoginType;
    AutoLoginPage* page = Screen::OpenPage();
    // A Username account shows its name, such as Mochi; a guest shows the text of login_guest; any
    // other kind shows loginType itself.
    const std::string who = account.loginType == LoginType::Username ? account.username
                            : account.loginType == LoginType::Guest  ? LanguageTools::LoadName("login_guest")
                                                                     : account.loginType;
    if (page) page->ui_text_message->text = LanguageTools::LoadDescription(AccountAlertMessage::login_auto, {who});
    return page;
}
void AutoLoginPage::Close() {
    if (Instant) Instant->onClose();
}

void AutoLoginPage::OnLogOut() {
    GameUtility::LogoutExit();
}

std::vector<Page::Sample> AutoLoginPage::GetSamples() {
    return {{"", [] { OpenPage({.username = "Mochi", .loginType = "Username"}); }}};
}
