// The game's end of the game server: one function for each of its calls.
//
//     calls.SignIn({.kind = AccountLink::guest, .id = deviceId}, [](const Outcome<Session>& signedIn) {
//         if (signedIn) Welcome(signedIn->userId); else Show(signedIn.failure.reason);
//     });
//
// Each completes exactly once, on the main thread inside Receive(), after 15 s at most. Changes of an account leave one
// after the other, so the later save stays. What got no answer is asked again under the same number, so nothing counts
// twice.
#pragma once
#include <chrono>
#include <deque>

#include "engine/Web.h"
#include "online/ServerAddress.h"
#include "wire/Game.h"

namespace online {

using wire::game::AccountLink, wire::game::Failure, wire::game::Reason, wire::game::Session;

struct Nothing {};

template <class T> struct Outcome {
    std::optional<T> value;
    Failure failure;  // why there is none
    explicit operator bool() const { return value.has_value(); }
    const T* operator->() const { return &*value; }
};
template <class T> using Done = std::function<void(const Outcome<T>&)>;

class GameCalls {
public:
    using Time = std::chrono::steady_clock::time_point;
    static constexpr std::chrono::seconds longestWait{15};

    explicit GameCalls(ServerAddress);
    ~GameCalls();  // what is still under way completes no more
    GameCalls(const GameCalls&) = delete;

    // The frame calls this first.
    void Receive(Time now = std::chrono::steady_clock::now());

    // The session. Signing out counts at once, whether the server answers or not. A sign-in whose answer comes after somebody
    // has signed in or out since fails as signedOut.
    void SignIn(const wire::game::SignIn&, Done<Session>);
    void SignOut(Done<Nothing>);
    bool IsSignedIn() const { return session != nullptr; }
    std::string UserId() const;
    std::string Token() const;  // for the other lines; it changes from time to time
    std::function<void()> onSessionChanged;  // signed in, out, or another token

    void Account(Done<wire::game::Account>);
    void UpdateAccount(const wire::game::UpdateAccount&, Done<Nothing>);
    void Link(const wire::game::Link&, Done<Nothing>);
    // For players who forgot their password, and are not signed in.
    void MailCode(const wire::game::MailCode&, Done<Nothing>);
    void CheckCode(const wire::game::CheckCode&, Done<Nothing>);
    void ResetPassword(const wire::game::ResetPassword&, Done<Nothing>);
    void Users(const wire::game::Users&, Done<wire::game::UserList>);

    void Write(const std::vector<wire::game::StoredObject>&, Done<Nothing>);  // all or none
    void Read(const wire::game::ReadObject&, Done<wire::game::ObjectList>);
    void List(const wire::game::ListObjects&, Done<wire::game::ObjectList>);

    void BoardWrite(const wire::game::BoardWrite&, Done<Nothing>);
    void BoardAround(const wire::game::BoardAround&, Done<wire::game::BoardRecords>);
    void BoardList(const wire::game::BoardList&, Done<wire::game::BoardRecords>);
    void Friends(const wire::game::Friends&, Done<wire::game::FriendList>);
    void AddFriend(const wire::game::AddFriend&, Done<Nothing>);

    // A procedure by its id; payload and reply are JSON.
    // Under a number of its own it counts once, also when it is asked again after the next start.
    void Call(const std::string& procedure, const std::string& payload, Done<std::string>, const std::string& requestId = {});

private:
    struct SessionState {
        Session tokens;
        Time freshUntil;
        bool isRefreshing = false;
    };
    struct Pending {
        std::string name, body, requestId;
        std::shared_ptr<SessionState> session;
        bool isChange = false, isSent = false, wasRepeated = false, wasRefreshed = false, isOver = false;
        Time latest;
        std::function<void(const Failure*, std::string body)> done;
    };
    using PendingPtr = std::shared_ptr<Pending>;
    enum class Does { read, change };

    template <class Out> void Ask(Does, std::string name, std::string body, Done<Out>, std::string requestId = {});
    void Start(PendingPtr);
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
    using Arrived = std::vector<std::function<void()>>;
    std::shared_ptr<Arrived> arrived = std::make_shared<Arrived>();  // answers, until the frame asks for them
    std::shared_ptr<SessionState> session;
    int turns = 0;  // how often somebody signed in or out
    std::deque<PendingPtr> pending;  // in the order asked
    core::Dict<std::string> unanswered;  // claims that got no answer, and their numbers for the next press
    Time now = std::chrono::steady_clock::now();
};

}  // namespace online
