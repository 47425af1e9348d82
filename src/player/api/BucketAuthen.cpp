/*
 * Carries the player's account actions to operation() and keeps this device's idea of who is
 * signed in up to date. OnLogin stores the credentials before the server answers; its answer then
 * starts the server clock and sets the player's ID. The later account changes rely on that stored
 * account: once the server accepts one, Remember writes it into m_account and saves it. Logging
 * out empties the record at once instead of waiting for the answer.
 */
#include "player/api/BucketAuthen.h"

#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/tools/UtilsProfile.h"

namespace Bucket {

// Owner::User may also hold an offline player, or the previous one just after another has signed in.
bool Authen::isLogined() {
    // The order matters: a null Owner::User ends the chain before m_userproperty is read.
    return operation().isLogined() && Owner::User && Owner::User->m_userproperty->UserID == operation().PlayerID();
}

bool Authen::HasSessionEnded() { return NakamaService::Instance()->HasSessionEnded(); }

void Authen::OnLogin(const AccountInformation& account, GameApi::CallbackResult<> callback) {
    // Stored even if the sign-in then fails, because OnReLogin and Remember work from m_account.
    m_account = account;
    operation().OnLogin(account.loginType, account.username, account.password,
                        [callback = std::move(callback)](const auto& answer) {
                            const bool isLate = answer.error.errorCode == GameApi::ErrorCode::InvalidSession;
                            // Set before the callback runs, so whatever the caller does next
                            // already has the server's time; DailyReset depends on it.
                            if (answer.IsSuccess()) Service::Time::TimeServer::master.Init(operation().LoginTime());
                            // Success sets the ID and an ordinary failure empties it, but an
                            // InvalidSession answer leaves it alone, so that a late answer can't
                            // wipe the ID of a newer sign-in.
                            if (!isLate) m_PlayerID = answer.IsSuccess() ? operation().PlayerID() : std::string();
                            if (callback) callback(answer);
                        });
}

void Authen::OnRegister(Text displayName, Text userName, Text email, Text password, GameApi::CallbackResult<bool> callback, Text code) {
    operation().OnRegister(displayName, userName, email, password, std::move(callback), code);
}

void Authen::OnVerify(std::function<void(verifyStatus, std::string)> callback) {
    GameApiOperator::VerifyPlayer([callback = std::move(callback)](bool isVerified, const std::string& key) {
        if (!isVerified) return callback(verifyStatus::error, key);
        operation().OnVerify([&](bool isOk) {
            // Changes only when this second step answers; if VerifyPlayer already said no,
            // IsVerify keeps its old value.
            IsVerify = isOk;
            callback(isOk ? verifyStatus::success : verifyStatus::error, "error_verifyfail");
        });
    });
}

void Authen::OnLogout(std::function<void()> callback) {
    operation().OnLogout([callback = std::move(callback)](const auto&) {
        if (callback) callback();
    });
    User::UserData::Clear();  // now: by the time the server answers, somebody else may have signed in
}

// A player who signs in by e-mail address now uses the new one; a user name stays. Guests are known by their device.
void Authen::Remember(Text password, Text email) {
    if (m_account.loginType != AccountInformation::LoginType::Username) return;
    m_account.password = password;
    if (!email.empty() && m_account.username.find('@') != std::string::npos) m_account.username = email;
    m_account.userID = m_PlayerID;
    m_account.Save();
}

void Authen::OnChangePassword(Text newPassword, Told callback) {
    // Text is a reference, so the lambda keeps its own copy of the password for when the answer
    // arrives.
    operation().OnChangePassword(newPassword, [newPassword, callback = std::move(callback)](bool isChanged, GameApi::ErrorCode why) {
        if (isChanged) Remember(newPassword, {});
        callback(isChanged, why);
    });
}

// The record gets the new address only after the server has accepted it.
void Authen::OnUpdateAccountInfo(Text email, Text newPassword, Told callback, Text code) {
    const auto answered = [=](bool isChanged, GameApi::ErrorCode why) {
        if (isChanged) Remember(newPassword, email);
        // The player may have logged out while the request was under way, and then there is no
        // record to link the address to.
        if (isChanged && Owner::User) {
            Owner::Tools()->Profile->LinkEmail(email);
            UserData::PrivateSave();
        }
        callback(isChanged, why);
    };
    operation().OnUpdateAccountInfo(email, newPassword, answered, code);
}

void Authen::MailCode(const wire::game::MailCode& wanted, Told told) { operation().MailCode(wanted, std::move(told)); }
void Authen::CheckCode(const wire::game::CheckCode& wanted, Told told) { operation().CheckCode(wanted, std::move(told)); }
void Authen::ResetPassword(const wire::game::ResetPassword& wanted, Told told) { operation().ResetPassword(wanted, std::move(told)); }

void Authen::OnLinkNewAccount(Text accountType, Text newAccountId, Flag callback) {
    operation().OnLinkNewAccount(accountType, newAccountId, [callback = std::move(callback)](const auto& answer) {
        if (callback) callback(answer.IsSuccess());
    });
}

}  // namespace Bucket
