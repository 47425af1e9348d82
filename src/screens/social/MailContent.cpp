/*
 * Fills the panel of the open letter and passes its buttons on to the MailboxPage above it.
 * Written splits the message once, on opening, and the address is kept for a later tap on the
 * link.
 */
#include "screens/social/MailContent.h"

#include "engine/Device.h"
#include "foundation/text/function_string.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "screens/social/MailboxPage.h"

MailContent::Written::Written(const std::string& text) : message(text) {
    // For `Hi [url="a"]Go[-]` begin is 3 and end is 11: the message becomes "Hi ", the address is
    // `a` without its quotes, and the link reads "Go".
    const std::size_t begin = text.find("[url="), end = text.find(']', begin);
    if (begin == text.npos) return;
    // Cut before `end` is checked, so a tag that is never closed doesn't show up in the text
    // either.
    message.resize(begin);
    if (end == text.npos) return;
    mailUrl = text.substr(begin + 5, end - begin - 5);
    std::erase(mailUrl, '"');
    link = text.substr(end + 1, text.find("[-]", end) - end - 1);
    if (link.empty()) link = mailUrl;
}

void MailContent::OpenContent(const User::Inspector::UserMailBox& mail) {
    const Written written(mail.Message());
    mailUrl = written.mailUrl;
    lb_header->text = mail.Header();
    lb_message->text = written.message;
    lb_hyperlink->GetNode()->SetActive(!mailUrl.empty());
    lb_hyperlink->text = written.link;
    lb_expiring->text = MailboxPage::MailTimeLeft(mail);
    time->SetActive(!lb_expiring->text.empty());

    const auto reward = mail.Reward();
    engine::Texture* picture = reward ? reward->Information().Icon() : mail.ImgUrl().empty() ? nullptr
                                                                                           : LoadAssetsCenter::LoadImage(mail.ImgUrl());
    present->SetActive(picture);
    ui_img_reward->texture = picture;
    lb_rewardAmount->text = reward ? function_string::Times(reward->Amount) : "";
    btn_delete->SetActive(!mail.isExpired());
    btn_recieve->SetActive(reward && !mail.isExpired());

    // Without a picture the text takes its place.
    constexpr std::int32_t usualHeight = 900;
    const auto more = float(GetNode()->GetAbove<engine::Widget>()->GetHeight() - usualHeight);
    // Reads the state of btn_delete, so that must be set first. At the usual height with a
    // picture, lower is 152: the clip range is centred on 230 and 156 high. A widget 100 taller
    // moves lower to 52, which gives 180 and 256.
    const float upper = 308, lower = (picture ? 152 : btn_delete->IsActiveSelf() ? -260 : -400) - more;
    text->GetPanel()->clipRange = {0, (upper + lower) / 2, 944, upper - lower};
    text->GetPanel()->Refresh();
    text->ScrollToStart();
}

void MailContent::OnClaim() { GetNode()->GetAbove<MailboxPage>()->ReciveReward(); }
void MailContent::OnDelete() { GetNode()->GetAbove<MailboxPage>()->DeleteMailByUser(); }
void MailContent::OnClicLink() {
    if (!mailUrl.empty()) engine::GetDevice().openAddress(mailUrl);
}
