// Signing in and out, and the account.
#pragma once
#include "player/api/Bucket.h"
#include "wire/Game.h"

namespace Bucket {

struct Authen {
    using Text = const std::string&;
    using Flag = std::function<void(bool)>;
    enum class verifyStatus { success, error };

    static bool isLogined();        // and the player's record is loaded
    static bool HasSessionEnded();  // by the server, after a ban or a new password, say: the player has to sign in again
    static const std::string& PlayerID() { return m_PlayerID; }

    static void OnLogin(const AccountInformation&, GameApi::CallbackResult<>);  // sets the game's clock too
    static void OnReLogin() { OnLogin(AccountInformation(m_account), {}); }
    // If mail can reach the address, the code that was mailed there is required, here and when changing it.
    static void OnRegister(Text displayName, Text userName, Text email, Text password, GameApi::CallbackResult<bool>, Text code = {});
    // Called before the menu opens: other devices that play this account have to leave.
    static void OnVerify(std::function<void(verifyStatus, std::string key)>);
    static void OnLogout(std::function<void()>);  // save first
    // This device remembers the new credentials.
    using Told = std::function<void(bool isDone, GameApi::ErrorCode why)>;
    static void OnChangePassword(Text newPassword, Told);
    static void OnUpdateAccountInfo(Text email, Text newPassword, Told, Text code);
    // A player proves an e-mail address by a code that the server mails there. Nobody has to be signed in.
    static void MailCode(const wire::game::MailCode&, Told);
    static void CheckCode(const wire::game::CheckCode&, Told);
    static void ResetPassword(const wire::game::ResetPassword&, Told);
    static void OnLinkNewAccount(Text accountType, Text newAccountId, Flag);

    static inline AccountInformation m_account;  // of the last sign-in
    static inline bool IsVerify = false;

private:
    static void Remember(Text password, Text email);
    static inline std::string m_PlayerID;
};

}  // namespace Bucket
