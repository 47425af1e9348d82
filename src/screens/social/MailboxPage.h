// The player's letters: a list of them, and the one that lies open. Some bring gifts.
//
//     MailboxPage::UnreadMailCount()        // for the badge; what the player has seen is remembered on this device
//
// Expired letters are claimed automatically, once in each run of the game: they aren't shown, but their gifts arrive.
#pragma once
#include "screens/shared/Claims.h"
#include "screens/social/MailContent.h"
#include "ui/Screen.h"
#include "ui/lists/ReuseScrollView.h"

class MailboxPage : public Screen<MailboxPage> {
public:
    static constexpr std::string_view source = "pages/MailboxPage";
    using Mail = User::Inspector::UserMailBox;

    engine::Ref<engine::Node> behind, letters, hint, t_loading, t_empty;
    engine::Ref<ReuseScrollView> mailList;
    engine::Ref<MailContent> mailContent;

    static std::vector<Mail> Mails();  // those that haven't expired
    static bool isRead(const Mail&);
    static std::int32_t UnreadMailCount();
    static void UpdateNotifOnMainMenu();
    static void CheckMailExpired();
    static std::string MailTimeLeft(const Mail&);  // empty for one that stays

    void OnInit() override;
    void OnSelectMail(const std::string& instantID);
    void ReciveReward();  // of the open one
    void DeleteMailByUser();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, behind, letters, hint, t_loading, t_empty, mailList, mailContent);

private:
    void ReadMail(const Mail&);
    void ReadServer();
    void RefreshMailList();
    const Mail* Current() const;
    void Claim(const std::function<void(const Mail&)>& claimed);

    std::vector<Mail> mails;  // as listed
    std::string current;      // the open one
    std::int32_t claiming = 0;
};
