/*
 * Builds one list of mails out of two sources: the server's mails in the record, then, for the
 * owner, those saved on this device. Each reading starts from an empty list, so the set of taken
 * IDs is what keeps a removed server mail from coming back. Adding and removing change the list at
 * once and then refresh the badge.
 */
#include "player/tools/UtilsMail.h"

#include "foundation/time/Time.h"
#include "player/save/LocalMails.h"
#include "player/views/Account.h"

using LocalUtility::UserMailLocal;

OwnerTools::ObjectUtility* UtilsMail::Initialize(User::UserData& user) {
    ObjectUtility::Initialize(user);
    Init();
    return this;
}

UtilsMail::List& UtilsMail::Mails() const { return m_userData->Account->MailsBox; }

void UtilsMail::Init() {
    List& mails = Mails();
    mails.clear();
    for (const auto& mail : m_userProperty().MailsBox)
        if (!taken.contains(mail->InstantID)) mails.emplace_back(mail, *m_userData);
    if (!m_userData->isOwner()) return;  // mails of this device belong to its owner alone
    for (const User::Model::MailBox& mail : UserMailLocal::Get())
        mails.emplace_back(std::make_shared<User::Model::MailBox>(mail), *m_userData);
}
// The record is replaced first, because Init() builds the list from there.
void UtilsMail::Init(User::Model::List<User::Model::MailBox> received) {
    m_userProperty().MailsBox = std::move(received);
    Init();
}

UtilsMail::UserMailBox UtilsMail::AddLocal(const User::Model::MailBox& mail) {
    const UserMailBox added(std::make_shared<User::Model::MailBox>(UserMailLocal::AddNewMail(mail)), *m_userData);
    Mails().push_back(added);
    UpdateNotifOnMainMenu();
    return added;
}

void UtilsMail::Remove(const List& mails) {
    // Goes through a copy, since the caller may pass Mails() itself, from which the loop erases.
    for (const UserMailBox& mail : List(mails)) {
        std::erase_if(Mails(), [&](const UserMailBox& each) { return each.InstantID() == mail.InstantID(); });
        taken.insert(mail.InstantID());
        if (IsLocal(mail.Raw())) UserMailLocal::Des(mail.InstantID());
    }
    UpdateNotifOnMainMenu();
}

bool UtilsMail::IsLocal(const User::Model::MailBox& mail) { return UserMailLocal::IsLocal(mail); }
std::chrono::seconds UtilsMail::TimeLeft(const UserMailBox& mail) {
    return std::chrono::seconds(mail.Expire() - Service::Time::TimeServer::master.UnixTime());
}
// An Expire of 0 means that the mail has no end. One with Expire 1000 is still valid at time 1000
// and has expired at 1001.
bool UtilsMail::isExpired(const UserMailBox& mail) { return mail.Expire() && TimeLeft(mail).count() < 0; }
bool UtilsMail::isExpireSoon(const UserMailBox& mail) { return mail.Expire() && TimeLeft(mail) < std::chrono::hours(2); }
