#include "screens/social/StartSocial.h"

#include "player/tools/UtilsMail.h"
#include "screens/GamePages.h"
#include "screens/flow/FlowParts.h"
#include "screens/social/MailObj.h"
#include "screens/social/MailboxPage.h"

void StartSocial() {
    engine::AddBehaviourKinds<MailboxPage, MailContent, MailObj>();
    GamePages::OpenMail = [] { return MailboxPage::OpenPage(); };
    UtilsMail::UpdateNotifOnMainMenu = MailboxPage::UpdateNotifOnMainMenu;
    FlowParts::Get().screens.UpdateMail = [] {
        MailboxPage::CheckMailExpired();
        MailboxPage::UpdateNotifOnMainMenu();
    };
}
