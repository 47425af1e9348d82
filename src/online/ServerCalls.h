// Calls to one server, and the session that they belong to: shared by the clients of the game server and the object server.
//
// Each completes exactly once, on the main thread inside Receive(), after 15 s at most. Changes are sent one after the other, so the
// latest save wins. Unanswered calls are repeated with the same request ID, so nothing counts twice.
#pragma once
#include <chrono>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>

#include "online/ServerAddress.h"
#include "wire/Game.h"

namespace engine {
struct WebAnswer;
}
namespace online {

using wire::game::Failure, wire::game::Reason, wire::game::Session;

struct Nothing {};

template <class T> struct Outcome {
    std::optional<T> value;
    Failure failure;  // why there is none
    explicit operator bool() const { return value.has_value(); }
    const T* operator->() const { return &*value; }
};
template <class T> using Done = std::function<void(const Outcome<T>&)>;

class ServerCalls {
public:
    using Time = std::chrono::steady_clock::time_point;
    static constexpr std::chrono::seconds longestWait{15};

    ServerCalls(const ServerCalls&) = delete;

    // Call this at the start of each frame.
    void Receive(Time now = std::chrono::steady_clock::now());

    // Takes effect at once, whether the server answers or not.
    void SignOut(Done<Nothing>);
    bool IsSignedIn() const { return session != nullptr; }
    bool HasEnded() const { return session && session->hasEnded; }  // the server doesn't know the session any more
    std::string UserId() const;
    std::string Token() const;  // for the other connections; it changes from time to time
    std::function<void()> onSessionChanged;  // signed in, out, or another token

protected:
    // Calls go below that path; those named in `open` need no session.
    ServerCalls(ServerAddress, std::string path, std::set<std::string> open);
    ~ServerCalls();  // calls still under way never complete

    enum class Does { read, change };
    template <class Out> void Ask(Does does, std::string name, std::string body, Done<Out> done, std::string requestId = {}) {
        Start(does, std::move(name), std::move(body), std::move(requestId),
              [done = std::move(done)](const Failure* failure, std::string answer) {
                  Outcome<Out> outcome;
                  if (failure) outcome.failure = *failure;
                  else try {
                          outcome.value.emplace();
                          if constexpr (std::is_same_v<Out, std::string>) *outcome.value = std::move(answer);
                          else if constexpr (!std::is_same_v<Out, Nothing>) core::FromJson(answer, *outcome.value, {.file = "answer"});
                      } catch (const std::exception& e) {
                          outcome = {{}, {Reason::failed, e.what()}};
                      }
                  if (done) done(outcome);
              });
    }
    // A call that answers with a session, which replaces the present one. If somebody has signed in or out since, it fails as signedOut.
    void SignIn(std::string name, std::string body, Done<Session>);
    // Resumes a session of an earlier run, if the server still knows it.
    void Resume(const Session&);
    const Session* Tokens() const { return session ? &session->tokens : nullptr; }
    static std::string NewRequestId();

private:
    struct SessionState {
        Session tokens;
        Time freshUntil;
        bool isRefreshing = false, hasEnded = false;
    };
    struct Pending {
        std::string name, body, requestId;
        std::shared_ptr<SessionState> session;
        bool isChange = false, isSent = false, wasRepeated = false, wasRefreshed = false, isOver = false;
        Time latest;
        std::function<void(const Failure*, std::string body)> done;
    };
    using PendingPtr = std::shared_ptr<Pending>;

    void Start(Does, std::string name, std::string body, std::string requestId, std::function<void(const Failure*, std::string)> done);
    void SendDue();
    void Send(const PendingPtr&);
    void Answered(const PendingPtr&, const engine::WebAnswer&);
    void Complete(const PendingPtr&, const Failure*, std::string body = {});
    void Refresh(const std::shared_ptr<SessionState>&);
    void Refreshed(const std::shared_ptr<SessionState>&, const engine::WebAnswer&);
    void Post(const std::string& name, const std::string& token, const std::string& requestId, std::string body,
              std::function<void(const engine::WebAnswer&)>);
    void Keep(std::shared_ptr<SessionState>);
    void EndUnused(std::shared_ptr<SessionState>);  // of a sign-in that came too late

    const ServerAddress address;
    const std::string path;
    const std::set<std::string> open;
    using Arrived = std::vector<std::function<void()>>;
    std::shared_ptr<Arrived> arrived = std::make_shared<Arrived>();  // answers that wait for the next Receive()
    std::shared_ptr<SessionState> session;
    int turns = 0;  // how often somebody signed in or out
    std::deque<PendingPtr> pending;  // in the order asked
    Time now = std::chrono::steady_clock::now();
};

}  // namespace online
