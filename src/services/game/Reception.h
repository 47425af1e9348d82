// Receives a server's calls over HTTP. Each is a function that runs at a Desk, in one transaction. Answers leave once the changes are
// on the disk, and a repeated change gets its first answer. Derived classes add their calls:
//
//     Add("users", false, ListUsers);         // reads a wire::game::Users, answers with what the function returns
//
// All else here runs on the front's network thread.
#pragma once
#include <map>

#include "core/Json.h"
#include "services/DataFolder.h"
#include "services/Request.h"
#include "services/Socket.h"
#include "services/game/ReadCall.h"
#include "services/game/accounts/Passwords.h"
#include "services/game/accounts/SignIns.h"
#include "services/game/operators/Faults.h"
#include "services/game/storage/Store.h"

namespace services {
class Front;
class Log;
}  // namespace services

namespace services::game {

class Reception {
public:
    virtual ~Reception();
    virtual void Stop();  // once the front has stopped

    // For operators: runs the work at a desk of its own, then calls `done` with the error, or with an empty text.
    void Work(std::function<void(Desk&)>, std::function<void(std::string problem)> done);
    void EndSessions(const std::function<bool(const Caller&)>& which);
    Faults faults;

protected:
    struct Place {
        std::string name;  // in the log
        std::string path;  // "/game"
        const char* file;  // its database, created with these tables
        std::string tables;
    };
    Reception(Place, const DataFolder&, Clock&, const Settings&, Log&, Front&);
    void Open();  // once all calls are added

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
        bool isReading = false;  // need not wait for others' changes
        std::int64_t remembered = 86'400'000;  // milliseconds in which a repeated request finds its first answer
        std::size_t maxBytes = 64 << 10;
        std::function<std::string(Desk&, const Call&)> answer;
        std::function<void(CallPtr)> begin;  // for calls that need a password hashed first; an exception becomes the answer
    };
    static constexpr std::size_t longestCall = 8 << 20;

    template <class T> static T ReadBody(const Request& request) { return ReadCall<T>(request.body, request.path); }
    template <class In, class Out>
    void Add(std::string name, bool isChange, Out (*function)(Desk&, const In&), std::size_t maxBytes = 64 << 10) {
        kinds[std::move(name)] = {.isChange = isChange,
                                  .isReading = !isChange,
                                  .maxBytes = maxBytes,
                                  .answer = [function](Desk& desk, const Call& call) -> std::string {
                                      const In in = ReadBody<In>(call.request);
                                      if constexpr (std::is_void_v<Out>) {
                                          function(desk, in);
                                          return "{}";
                                      } else {
                                          return core::ToJson(function(desk, in));
                                      }
                                  }};
    }
    std::map<std::string, Kind, std::less<>> kinds;  // "refresh" and "signOut" are there already

    void Do(const CallPtr&, Store&, std::function<void(Desk&)> work, std::function<void()> done);
    void Run(const CallPtr&);
    void CheckPasswordThenRun(const CallPtr&, const wire::game::SignIn&);
    void HashThenRun(const CallPtr&, std::string password, std::string salt);
    void Fail(const CallPtr&, std::exception_ptr);
    void Fail(const CallPtr&, Reason, std::string_view text);

    // Keeps the session and makes the answer.
    std::string Remember(Desk&, const SignedIn&);
    std::function<void(std::string sessionId)> EndsSessions(Desk&);
    std::optional<Caller> FindCaller(std::string_view token);

    virtual bool IsFull() const { return false; }
    virtual void Ended(const std::string& sessionId) {}

    Clock& clock;
    Log& log;
    Front& front;
    Office office;

private:
    void Take(Request, Reply);
    const Kind* FindKind(std::string_view name) const;
    std::string AnswerOnce(Desk&, const Call&, const Kind&);
    void Succeed(const CallPtr&);
    void CleanUp();

    const Place place;
    RateLimits callRates;
    struct Known {
        Caller caller;
        Steady until;
    };
    std::unordered_map<std::string, Known> known;  // by digest of the access token
    Passwords passwords;

protected:
    Store store, reader;
};

}  // namespace services::game
