/*
 * Draws one letter's row as open, new or flat, where open wins over new, and reports a tap to the
 * MailboxPage above it.
 */
#include "screens/social/MailObj.h"

#include "screens/social/MailboxPage.h"

void MailObj::Init(const User::Inspector::UserMailBox& shown, bool isOpen) {
    // Keeps the ID and not the letter, because the page replaces its list on every refresh.
    mail = shown.InstantID();
    const bool isNew = !MailboxPage::isRead(shown), isFlat = !isNew && !isOpen;
    ground->paint = engine::Load<engine::Paint>(isOpen ? "own" : isNew ? "white" : "well");
    ground->ring = isOpen ? 7 : 0;
    ground->side = isFlat ? 0 : 6;
    ui_img_icon->SetAlpha(isFlat ? 0.6f : 1);
    icon_unread->SetActive(isNew);
    gift->SetActive(shown.Reward().has_value());
    lb_header->text = shown.Header();
    lb_expiring->text = MailboxPage::MailTimeLeft(shown);
    lb_expiring->color = engine::Load<engine::Paint>(shown.isExpireSoon() ? "bad" : "faded")->face;
    lb_header->color = engine::Load<engine::Paint>(isFlat ? "faded" : "ink")->face;
    // Leaves room below the header only when there is a time left to show.
    lb_header->bottom.offset = lb_expiring->text.empty() ? 6 : 46;
}

void MailObj::OnSelectMe() { GetNode()->GetAbove<MailboxPage>()->OnSelectMail(mail); }
