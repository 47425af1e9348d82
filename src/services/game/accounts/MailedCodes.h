// Codes that are mailed to an e-mail address to prove that it is the player's own: the address of an account with a forgotten
// password, or one that the player wants to use. The server makes, mails and checks them, so that nobody takes another's address. All
// of this runs at a Desk.
#pragma once
#include <functional>
#include <map>
#include <mutex>

#include "services/Clock.h"
#include "wire/Game.h"

namespace services::game {

struct Desk;

class MailedCodes {
public:
    using Purpose = wire::game::MailPurpose;
    using Mail = std::function<void(const std::string& to, const std::string& code)>;

    // Doesn't reveal whether there is such an account.
    void MailCode(Desk&, const wire::game::MailCode&, const Mail&);
    // Refuses a wrong code. Each lasts ten minutes and five wrong tries from one address, so that nobody uses up another's. A limit
    // for all addresses together stops joint guessing.
    void Check(const Desk&, const wire::game::CheckCode&);
    // An account may take an e-mail address only with its code, unless no mail can reach it or this server sends none.
    void CheckOwner(const Desk&, const std::string& email, const std::string& code);
    void Use(Desk&, Purpose, const std::string& email);  // once the changes of the call are safe, the code is used up
    // Called before the new password is hashed.
    void CheckReset(const wire::game::ResetPassword&, const std::string& address, std::string_view requestId, Steady now);
    // Checks again, then sets the password and uses up the code. Ends all sessions of the account.
    void Reset(Desk&, const wire::game::ResetPassword&, const std::function<void(std::string sessionId)>& endSession);

private:
    struct Code {
        std::string code;
        Steady until;
        std::map<std::string, int> wrongTries = {};  // by the caller's address
        int allWrongTries = 0;
        std::string usedBy = {};  // this request may be repeated, in case its answer was lost
    };
    struct Try {
        const std::string& code;
        const std::string& address;
        std::string_view requestId;
        Steady now;
    };
    using Place = std::pair<Purpose, std::string>;  // by e-mail address
    void Judge(const Place&, const Try&);
    void Judge(const Place&, const std::string& code, const Desk&);

    std::mutex mutex;  // a used code is forgotten on another thread, once the new password is safe
    std::map<Place, Code> codes;
};

}  // namespace services::game
