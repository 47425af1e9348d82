/*
 * Registers the behaviour kinds of the social screens and fills the hooks through which other code
 * reaches them: mail, news and loading tips. No page opens and no mail is requested here; that
 * happens when a hook is called.
 */
#include "screens/social/StartSocial.h"

#include "gamedata/GameConfigData.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketSocial.h"
#include "player/tools/UtilsMail.h"
#include "screens/flow/FlowParts.h"
#include "screens/social/FriendslistObj.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/LoadingTipsPage.h"
#include "screens/social/MailObj.h"
#include "screens/social/MailboxPage.h"
#include "screens/social/ManualPage.h"
#include "screens/social/Mime.h"
#include "screens/social/NewsBoard.h"
#include "screens/social/NewsData.h"
#include "screens/social/NewsWidget.h"
#include "screens/social/PlayerProfilePage.h"
#include "ui/overlays/LoadingPage.h"

// The check for expired mails comes first, so that the main menu's mark is updated after it.
static void ShowMails() {
    MailboxPage::CheckMailExpired();
    MailboxPage::UpdateNotifOnMainMenu();
}

void StartSocial() {
    engine::AddBehaviourKinds<MailboxPage, MailContent, MailObj, FriendslistPage, FriendslistObj>();
    engine::AddBehaviourKinds<PlayerProfilePage, ProfileOverview, TitleColumn, MatchHistoryObj>();
    engine::AddBehaviourKinds<NewsBoard, NewsBoardObj, NewsWidget>();
    engine::AddBehaviourKinds<ManualPage, ManualSection, ManualCell, ManualChip, Mime, LoadingTipsPage>();

    UtilsMail::UpdateNotifOnMainMenu = MailboxPage::UpdateNotifOnMainMenu;
    // When signed in, ShowMails waits for the answer to GetMail; otherwise it runs at once with
    // the mails already there.
    FlowParts::Get().screens.UpdateMail = [] {
        if (Bucket::Authen::isLogined()) Bucket::UserMail::GetMail([](const auto&) { ShowMails(); });  // some may have come during a match
        else ShowMails();
    };
    GameConfigData::readNews = NewsData::InitDataFromFomula;
    LoadingPage::tips = {LoadingTipsPage::Open, LoadingTipsPage::Close};
}
