// The way back for players who forgot their password: a code goes to the account's e-mail address. The server makes,
// mails and judges it, so that nobody takes another's account. All of this runs at a Desk.
#pragma once
#include <map>
#include <mutex>

#include "services/game/Desk.h"

namespace services::game {

class ForgottenPasswords {
public:
    using Mail = std::function<void(const std::string& to, const std::string& code)>;

    // Says nothing about whether there is such an account.
    void MailCode(Desk&, const wire::game::MailCode&, const Mail&);
    // Refuses a wrong code before anybody works on the new password. Ten minutes and five tries.
    void Check(const wire::game::ResetPassword&, Steady now);
    // Once more, and for good. Ends all sessions of the account.
    void Reset(Desk&, const wire::game::ResetPassword&, const std::function<void(std::string sessionId)>& endSession);

private:
    struct Code {
        std::string code;
        Steady until;
        int tries = 0;
    };
    std::mutex mutex;                   // a used code is forgotten on another thread, once the new password is safe
    std::map<std::string, Code> codes;  // by e-mail address
};

}  // namespace services::game
