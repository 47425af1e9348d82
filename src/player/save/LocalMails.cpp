/*
 * Keeps a user's own mails in one locally stored Formula, with each mail's InstantID as the name
 * of its entry. AddNewMail, Des and Get load that store afresh on each call and save it whole
 * after a change. A mark inside the id tells these mails from others.
 */
#include "player/save/LocalMails.h"

#include "engine/Log.h"
#include "foundation/formula/Formula.h"
#include "player/UserData.h"
#include "player/record/InstanceID.h"
#include "player/record/UserProperty.h"

namespace LocalUtility {

namespace {

constexpr std::string_view mark = "@localmail";

// Without a user the name is just ".localmail", so such mails are kept apart from those of any
// user.
std::string MailsName() { return (Owner::User ? Owner::User->m_userproperty->UserID : std::string()) + ".localmail"; }

// A mail without a reward has no entry of that name.
Service::Formula ToEntry(const User::Model::MailBox& mail) {
    Service::Formula entry = Service::Formula::JsonToFormula(core::ToJson(mail));
    if (!mail.Reward.IsObject()) entry.DesFormula("Reward");
    return entry;
}

}  // namespace

UserMailLocal::MailBox UserMailLocal::AddNewMail(MailBox mail) {
    // An id that the caller has set is kept as it is, and then IsLocal knows the mail only if that
    // id contains the mark.
    if (mail.InstantID.empty()) mail.InstantID = User::GenarateInstanceID(User::InstancePrefix::device) + std::string(mark);
    Service::Formula store = Service::Formula::GetByLocal(MailsName());
    store.AddFormula(mail.InstantID, ToEntry(mail));
    store.SaveToLocal(MailsName());
    return mail;
}

bool UserMailLocal::IsLocal(const MailBox& mail) { return mail.InstantID.find(mark) != std::string::npos; }

void UserMailLocal::Des(const std::string& instantID) {
    Service::Formula store = Service::Formula::GetByLocal(MailsName());
    store.DesFormula(instantID);
    store.SaveToLocal(MailsName());
}

std::vector<UserMailLocal::MailBox> UserMailLocal::Get() {
    Service::Formula store = Service::Formula::GetByLocal(MailsName());
    std::vector<MailBox> mails;
    // Collected first and removed after the loop, so that the store doesn't change while its
    // entries are gone through.
    std::vector<Service::Formula::Entry> damaged;
    for (const Service::Formula::Entry& entry : store.GetFormulaDatas()) {
        MailBox mail;
        try {
            core::FromJson(entry->SubFormula().PassToJson(), mail, {.file = entry->Name});
            mails.push_back(std::move(mail));
        } catch (const std::runtime_error& e) {
            engine::LogError(std::string("GetMailLocal fail: ") + e.what());
            damaged.push_back(entry);
        }
    }
    for (const Service::Formula::Entry& entry : damaged) store.DesFormula(entry);
    if (!damaged.empty()) store.SaveToLocal(MailsName());
    return mails;
}

}  // namespace LocalUtility
