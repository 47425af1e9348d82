/*
 * Lists the letters that haven't expired, opens one and claims gifts; the static part counts
 * unread letters for the menu and claims expired ones. `mails` is a filtered copy of the account's
 * box, and `current` is an ID, so the open letter is looked up again after each refresh.
 * Selections, claims and server answers all reach the screen through RefreshMailList.
 */
#include "screens/social/MailboxPage.h"

#include <algorithm>

#include "foundation/settings/PlayerConfigs.h"
#include "gamedata/language/LanguageTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketSocial.h"
#include "player/views/Account.h"
#include "screens/social/MailObj.h"
#include "screens/social/Surroundings.h"

using ToldOfMail = EngineAnalytics::Mail;
using Change = ToldOfMail::MailChangeType;

// ---- what others ask

std::vector<MailboxPage::Mail> MailboxPage::Mails() {
    std::vector<Mail> mails;
    // A copy, so removing expired letters here leaves them in the account's box, where
    // CheckMailExpired looks for them.
    if (Owner::User) mails = Owner::User->Account->MailsBox;
    std::erase_if(mails, [](const Mail& mail) { return mail.isExpired(); });
    return mails;
}
// Only the presence of the key counts, not its value.
bool MailboxPage::isRead(const Mail& mail) { return PlayerConfigs::Specific::isHas(mail.InstantID()); }
std::int32_t MailboxPage::UnreadMailCount() { return std::int32_t(std::ranges::count_if(Mails(), std::not_fn(isRead))); }

void MailboxPage::UpdateNotifOnMainMenu() {
    if (ResourcePage::IsReady()) ResourcePage::Instant->subMenu.menu_mail->UpdateNotifCount(UnreadMailCount());
}

// Needs a list that was read just now: one letter that another device has taken would keep back all others.
void MailboxPage::CheckMailExpired() {
    static std::string checked;  // the player whose mails were checked
    const std::string player = PlayerConfigs::Specific::current_UserID();
    // Without an owner `checked` stays untouched. Otherwise the player is noted before anything is
    // claimed: a second call for the same player ends here, even if the claim failed, while a
    // change of player lets the check run again.
    if (!Owner::User || std::exchange(checked, player) == player) return;
    std::vector<Mail> expired = Owner::User->Account->MailsBox;
    std::erase_if(expired, [](const Mail& mail) { return !mail.isExpired() || Bucket::UserMail::isAsked(mail); });
    if (expired.empty()) return;
    Bucket::UserMail::ClaimMail(expired, [expired](const Bucket::Given& given) {
        if (!given) return;
        for (const Mail& mail : expired) ToldOfMail::OnUpdateMail(mail.InstantID(), {}, Change::Delete);
    });
}

std::string MailboxPage::MailTimeLeft(const Mail& mail) {
    if (!mail.Expire()) return {};
    const std::int64_t seconds = mail.TimeLeft().count();
    const struct {
        std::int64_t length;
        const char *one, *many;
    } units[] = {{86400, "mail_day", "mail_days"},
                 {3600, "mail_hour", "mail_hours"},
                 {60, "mail_minute", "mail_minutes"},
                 {1, "mail_second", "mail_seconds"}};
    // Goes from the longest unit down and rounds only after the unit is chosen. 130000 seconds are
    // (130000 + 43200) / 86400 = 2 days, but 86399 seconds are 24 hours, not 1 day. Less than one
    // second falls through to the expired text.
    for (const auto& [length, one, many] : units)
        if (seconds >= length) {
            const std::int64_t count = (seconds + length / 2) / length;
            return LanguageTools::LoadName(count > 1 ? many : one, std::to_string(count));
        }
    return LanguageTools::LoadName("mail_expired");
}

// ---- the page

void MailboxPage::OnInit() {
    using enum GameResource::ResourceType;
    Surroundings::Show(*this, *behind, {Coin, Gem});
    current.clear();
    mailList->OnGetNumberOfRow = [this](auto&) { return std::int32_t(mails.size()); };
    mailList->OnItemForRowAtIndex = [this](auto&, engine::Node& row, std::int32_t index) {
        const Mail& mail = mails[std::size_t(index)];
        row.Get<MailObj>()->Init(mail, mail.InstantID() == current);
    };
    // Shows the letters already known before the server is asked.
    RefreshMailList();
    t_loading->SetActive(false);
    if (Bucket::Authen::isLogined()) ReadServer();
}

// Also brings the gifts of earlier claims that were never answered.
void MailboxPage::ReadServer() {
    t_loading->SetActive(true);
    // The two requests don't wait for each other, so each refreshes the list when its own answer
    // comes.
    Bucket::UserMail::FinishClaims(engine::Bound(this, [this](const Bucket::Given& given) {
        if (given && claiming == 0) Claims::Show(*given);
        RefreshMailList();
    }));
    Bucket::UserMail::GetMail(engine::Bound(this, [this](const auto&) {
        t_loading->SetActive(false);
        RefreshMailList();
    }));
}

void MailboxPage::RefreshMailList() {
    mails = Mails();
    t_empty->SetActive(mails.empty());
    letters->SetActive(!mails.empty());
    // Points into `mails`, so it is looked up only after the list was replaced. When the open
    // letter has been claimed or has expired this is null, and the hint takes its place.
    const Mail* open = Current();
    mailContent->GetNode()->SetActive(open);
    hint->SetActive(!open);
    if (open) mailContent->OpenContent(*open);
    // Compares with the count of the refresh before, which is why NumberOfRow is set only
    // afterwards.
    mailList->NumberOfRow == std::int32_t(mails.size()) ? mailList->Update(true) : mailList->ReloadData();
    mailList->NumberOfRow = std::int32_t(mails.size());
    UpdateNotifOnMainMenu();
}

const MailboxPage::Mail* MailboxPage::Current() const {
    // The pointer holds only until `mails` is replaced; whoever needs the letter longer must copy
    // it, as Claim does.
    const auto found = std::ranges::find(mails, current, &Mail::InstantID);
    return found == mails.end() ? nullptr : &*found;
}

void MailboxPage::OnSelectMail(const std::string& instantID) {
    current = instantID;
    const Mail* mail = Current();
    if (!mail) return;
    // Marked as read before the refresh, because the rows and the badge both ask isRead.
    ReadMail(*mail);
    RefreshMailList();
}

void MailboxPage::ReadMail(const Mail& mail) {
    // Keeps the badge update and the report to the first time a letter is opened.
    if (isRead(mail)) return;
    PlayerConfigs::Specific::Set(mail.InstantID(), 1);
    UpdateNotifOnMainMenu();
    ToldOfMail::OnUpdateMail(mail.InstantID(), {}, Change::Read);
}

// ---- gifts. Deleting a letter also claims what is in it.

void MailboxPage::Claim(const std::function<void(const Mail&)>& claimed) {
    const Mail* open = Current();
    if (!open) return;
    ++claiming;
    // The letter is copied, since a refresh may replace `mails` before the answer comes.
    const auto ask = [mail = *open](const Claims::Answer& answer) { Bucket::UserMail::ClaimMail({mail}, answer); };
    Claims::Take(*this, ask, [this, mail = *open, claimed](const Claims::Given& given) {
        // Lowered before ReadServer is called, whose answer shows gifts only when no claim is
        // under way.
        --claiming;
        if (!given) return ReadServer();  // another device may have taken it
        claimed(mail);
        RefreshMailList();
    });
}
void MailboxPage::ReciveReward() {
    Claim([](const Mail& mail) { ToldOfMail::OnUpdateMail(mail.InstantID(), {}, Change::ClaimAttachments); });
}
void MailboxPage::DeleteMailByUser() {
    Claim([](const Mail&) { ToldOfMail::OnUpdateMail({}, {}, Change::Delete); });
}

std::vector<Page::Sample> MailboxPage::GetSamples() {
    return {{"", [this] { engine::Later(this, [this] { OnSelectMail("sample-2"); }); }},
            {"text", [this] { engine::Later(this, [this] { OnSelectMail("sample-3"); }); }},
            {"empty", [] {
                 // Empties the account's box and not `mails`, which each refresh fills from that
                 // box.
                 if (Owner::User) Owner::User->Account->MailsBox.clear();
             }}};
}
