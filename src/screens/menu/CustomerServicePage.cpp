#include "screens/menu/CustomerServicePage.h"

#include "engine/Device.h"
#include "engine/text/Markup.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/language/LanguageTools.h"
#include "player/UserData.h"
#include "player/views/Profile.h"

void CustomerServicePage::OnInit() {
    lb_why->text = LanguageTools::LoadName(Owner::User ? "help_why" : "help_signin");
    lb_address->text = ZarnikSetting::Instance().FeedbackAddress;
    t_player->SetActive(bool(Owner::User));
    lb_copied->GetNode()->SetActive(false);
    if (!Owner::User) return;
    lb_name->text = engine::EscapeMarkup(Owner::User->Profile->DisplayName());
    lb_id->text = Owner::User->Profile->PlayerID();
}

void CustomerServicePage::OnCopy() {
    engine::GetDevice().writeClipboard(Owner::User->Profile->PlayerID());
    lb_copied->GetNode()->SetActive(true);
}
