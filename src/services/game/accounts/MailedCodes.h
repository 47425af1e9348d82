// Codes that go to an e-mail address and prove that it is the player's own: of the account whose password he forgot, or an
// address that he wants to use. The server makes, mails and judges them, so that nobody takes another's. All of this runs
// at a Desk.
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

    // Says nothing about whether there is such an account.
    void MailCode(Desk&, const wire::game::MailCode&, const Mail&);
    // Refuses a wrong code. Each lives for ten minutes and five wrong tries from one address: so nobody spoils another's, and many
    // together guess none.
    void Check(const Desk&, const wire::game::CheckCode&);
    // Whoever takes an address for his account has to name its code, unless no mail can reach it or this server sends none.
    void CheckOwner(const Desk&, const std::string& email, const std::string& code);
    void Use(Desk&, Purpose, const std::string& email);  // once the changes of the call are safe it opens nothing more
    // Before anybody works on the new password.
    void CheckReset(const wire::game::ResetPassword&, const std::string& address, std::string_view requestId, Steady now);
    // Once more, and for good: the code works once. Ends all sessions of the account.
    void Reset(Desk&, const wire::game::ResetPassword&, const std::function<void(std::string sessionId)>& endSession);

private:
    struct Code {
        std::string code;
        Steady until;
        std::map<std::string, int> wrongTries = {};  // by who tries
        int allWrongTries = 0;
        std::string usedBy = {};  // this request may come again: its answer got lost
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
