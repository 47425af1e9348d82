// The context in which a call runs: the database inside one transaction, the caller, the date.
// It runs on the store's thread. Throwing a Refusal undoes its changes and answers with the reason.
#pragma once
#include <functional>

#include "services/Clock.h"
#include "services/Settings.h"
#include "services/game/RateLimits.h"
#include "services/game/accounts/MailedCodes.h"
#include "services/game/accounts/Secrets.h"
#include "services/game/realtime/OnlineUsers.h"
#include "services/game/storage/Database.h"
#include "wire/Game.h"

namespace services::game {

using wire::game::Reason;

struct Refusal : std::runtime_error {
    Refusal(Reason reason, const std::string& text) : std::runtime_error(text), reason(reason) {}
    Reason reason;
};
inline void Require(bool holds, Reason reason, const char* text) {
    if (!holds) throw Refusal(reason, text);
}

// What all calls share.
struct Office {
    const Clock& clock;
    const Settings& settings;
    Secrets secrets;
    RateLimits rates;
    OnlineUsers online;
    MailedCodes codes;
};

struct Desk {
    Database& db;
    Office& office;
    std::string userId, sessionId, address, requestId;
    std::string salt, passwordHash;  // of the password that came with the call, made before its turn

    // Runs on the network thread once the changes are safe, before the answer leaves.
    std::function<void(std::function<void()>)> after;

    std::int64_t Now() const { return office.clock.Now().time_since_epoch().count(); }        // milliseconds, as players see it
    std::int64_t Real() const { return office.clock.Real().time_since_epoch().count(); }      // for what must outlive a restart
    bool Take(const std::string& what, std::size_t times, std::chrono::seconds period) {
        return office.rates.Take(what, times, period, office.clock.SteadyNow());
    }
};

}  // namespace services::game
