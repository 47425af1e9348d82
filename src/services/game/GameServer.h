// The game server: accounts, saves, boards and friends behind "/game", realtime events behind "/game/socket".
//
// Each call is a function that runs at a Desk, in one transaction (see Accounts.h and its neighbours); the table in
// GameServer.cpp names them all. What is answered is on the disk. All else here runs on the front's network thread.
#pragma once
#include <map>

#include "services/Request.h"
#include "services/game/accounts/MailedCodes.h"
#include "services/game/accounts/Mailer.h"
#include "services/game/accounts/Passwords.h"
#include "services/game/accounts/SignIns.h"
#include "services/game/operators/Faults.h"
#include "services/game/realtime/Realtime.h"
#include "services/game/storage/Store.h"

namespace services {
class DataFolder;
class Front;
class Log;
}  // namespace services

namespace services::game {

class GameServer {
public:
    GameServer(const DataFolder&, Clock&, const Settings&, Log&, Front&);
    ~GameServer();
    void Stop();  // once the front has stopped

    // For operators: works at a desk of its own, then goes on with what went wrong, or nothing.
    void Work(std::function<void(Desk&)>, std::function<void(std::string problem)> done);
    void EndSessions(const std::function<bool(const Caller&)>& which);
    Realtime& Sockets() { return realtime; }
    Faults faults;

private:
    struct Call {
        std::string name;
        Request request;
        Reply reply;
        Caller caller;
        bool isChange = false;
        std::string salt, passwordHash;
        std::string answer;
        std::vector<std::function<void()>> after;
        std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    };
    using CallPtr = std::shared_ptr<Call>;
    struct Kind {
        bool isOpen = false, isChange = false;
        bool isReading = false;  // needs not wait for others' changes
        std::int64_t remembered = 86'400'000;  // milliseconds in which a repeated request finds its first answer
        std::size_t maxBytes = 64 << 10;
        std::function<std::string(Desk&, const Call&)> answer;
        std::function<void(CallPtr)> begin;  // for calls that need a password hashed first
    };

    void AddCalls();
    template <class In, class Out>
    void Add(std::string name, bool isChange, Out (*function)(Desk&, const In&), std::size_t maxBytes = 64 << 10);
    const Kind* FindKind(std::string_view name) const;

    void Take(Request, Reply);
    void Do(const CallPtr&, Store&, std::function<void(Desk&)> work, std::function<void()> done);
    void Run(const CallPtr&, const Kind&);
    std::string AnswerOnce(Desk&, const Call&, const Kind&);
    void BeginSignIn(const CallPtr&);
    void BeginLink(const CallPtr&);
    void BeginReset(const CallPtr&);
    void HashThenRun(const CallPtr&, std::string password, std::string salt);
    void Succeed(const CallPtr&);
    void Fail(const CallPtr&, std::exception_ptr);
    void Fail(const CallPtr&, Reason, std::string_view text);

    std::optional<Caller> FindCaller(std::string_view token);
    std::string Remember(Desk&, const SignedIn&);
    void EndSession(const std::string& sessionId);
    void CleanUp();

    Clock& clock;
    Log& log;
    Front& front;
    Office office;
    Realtime realtime;
    RateLimits callRates;
    struct Known {
        Caller caller;
        Steady until;
    };
    std::unordered_map<std::string, Known> known;  // by digest of the access token
    std::map<std::string, Kind, std::less<>> kinds;
    Passwords passwords;
    MailedCodes codes;
    Mailer mailer;
    Store store, reader;
};

}  // namespace services::game
