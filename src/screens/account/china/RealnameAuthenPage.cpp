/*
 * Collects a name and a card number, checks that the first isn't empty and the second has the
 * right length, and passes both to the callback given at opening.
 */
#include "screens/account/china/RealnameAuthenPage.h"

#include "gamedata/language/LanguageTools.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeScreen.h"

constexpr std::size_t lengthOfCardNumber = 18;

RealnameAuthenPage* RealnameAuthenPage::OpenPage(Submitted submitted) {
    RealnameAuthenPage* page = Screen::OpenPage();
    if (page) page->callbackOnVerified = std::move(submitted);
    return page;
}

void RealnameAuthenPage::OnSubmit() {
    const std::string name = ui_inputRealName->GetText(), card = ui_inputIdCard->GetText();
    const std::string why = LanguageTools::LoadDescription(AccountAlertMessage::regis_incomplete);
    if (name.empty()) return ui_inputRealName->Awake(why);
    if (card.size() != lengthOfCardNumber) return ui_inputIdCard->Awake(LanguageTools::LoadDescription("realname_wrongcard"));
    // Both texts were copied above, so they don't depend on the inputs once the page closes. The
    // callback is a member and is read after this call, so closing must not destroy the page at
    // once.
    onClose();
    if (callbackOnVerified) callbackOnVerified(name, card);
}

void RealnameAuthenPage::OnExitGame() { GameUtility::QuitGame(); }

std::vector<Page::Sample> RealnameAuthenPage::GetSamples() {
    return {{"", [] { WelcomeScreen::OpenAnew()->Content->SetActive(false); }}};
}
