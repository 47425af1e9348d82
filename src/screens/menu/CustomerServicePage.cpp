/*
 * Shows the id that support needs, with the player's name and a feedback address, and copies the
 * id on request.
 */
#include "screens/menu/CustomerServicePage.h"

#include "engine/Device.h"
#include "engine/text/Markup.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/language/LanguageTools.h"
#include "player/UserData.h"
#include "player/api/AccountInformation.h"
#include "player/views/Profile.h"

void CustomerServicePage::OnInit() {
    // Without a signed-in player the last known id stands in, but no name; an empty id hides the
    // player block and changes the explanation to the sign-in one.
    lb_id->text = Owner::User ? Owner::User->Profile->PlayerID() : AccountInformation::LastPlayer();
    lb_name->text = Owner::User ? engine::EscapeMarkup(Owner::User->Profile->DisplayName()) : "";
    lb_why->text = LanguageTools::LoadName(lb_id->text.empty() ? "help_signin" : "help_why");
    lb_address->text = ZarnikSetting::Instance().FeedbackAddress;
    t_player->SetActive(!lb_id->text.empty());
    lb_copied->GetNode()->SetActive(false);
}

void CustomerServicePage::OnCopy() {
    engine::GetDevice().writeClipboard(lb_id->text);
    lb_copied->GetNode()->SetActive(true);
}
