#include "online/GameCalls.h"

#include <algorithm>
#include <random>

namespace online {

namespace {

using engine::WebAnswer, std::chrono::seconds;

const std::string noAnswer = "the server does not answer";
const Failure unreachable{Reason::unreachable, noAnswer};
const Failure signedOut{Reason::signedOut, "nobody is signed in"};

std::string NewRequestId() {
    std::random_device random;
    std::string id;
    for (int i = 0; i < 4; ++i) id += std::to_string(random()) + (i < 3 ? "-" : "");
    return id;
}

// What the library itself could not read is the server's failure.
Failure ReadFailure(const WebAnswer& answer) {
    if (!answer.status) return {Reason::unreachable, answer.error.empty() ? noAnswer : answer.error};
    Failure failure;
    try {
        core::FromJson(answer.bytes, failure, {.file = "answer"});
    } catch (const std::exception&) {
        failure = {Reason::failed, "the server answered with " + std::to_string(answer.status)};
    }
    return failure;
}

}  // namespace

GameCalls::GameCalls(ServerAddress a) : address(std::move(a)) {}
GameCalls::~GameCalls() = default;

// ---- The calls ----

template <class Out> void GameCalls::Ask(Does does, std::string name, std::string body, Done<Out> done, std::string requestId) {
    auto call = std::make_shared<Pending>();
    call->requestId = std::move(requestId);
    call->name = std::move(name);
    call->body = std::move(body);
    call->isChange = does == Does::change;
    call->session = session;
    call->done = [done = std::move(done)](const Failure* failure, std::string answer) {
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
    };
    Start(std::move(call));
}

void GameCalls::Account(Done<wire::game::Account> done) { Ask(Does::read, "account", "{}", std::move(done)); }
void GameCalls::UpdateAccount(const wire::game::UpdateAccount& in, Done<Nothing> done) {
    Ask(Does::change, "updateAccount", core::ToJson(in), std::move(done));
}
void GameCalls::Link(const wire::game::Link& in, Done<Nothing> done) { Ask(Does::change, "link", core::ToJson(in), std::move(done)); }
void GameCalls::MailCode(const wire::game::MailCode& in, Done<Nothing> done) {
    Ask(Does::change, "mailCode", core::ToJson(in), std::move(done));
}
void GameCalls::CheckCode(const wire::game::CheckCode& in, Done<Nothing> done) {
    Ask(Does::read, "checkCode", core::ToJson(in), std::move(done));
}
void GameCalls::ResetPassword(const wire::game::ResetPassword& in, Done<Nothing> done) {
    Ask(Does::change, "resetPassword", core::ToJson(in), std::move(done));
}
void GameCalls::Users(const wire::game::Users& in, Done<wire::game::UserList> done) {
    Ask(Does::read, "users", core::ToJson(in), std::move(done));
}
void GameCalls::Write(const std::vector<wire::game::StoredObject>& in, Done<Nothing> done) {
    Ask(Does::change, "write", core::ToJson(in), std::move(done));
}
void GameCalls::Read(const wire::game::ReadObject& in, Done<wire::game::ObjectList> done) {
    Ask(Does::read, "read", core::ToJson(in), std::move(done));
}
void GameCalls::List(const wire::game::ListObjects& in, Done<wire::game::ObjectList> done) {
    Ask(Does::read, "list", core::ToJson(in), std::move(done));
}
void GameCalls::BoardWrite(const wire::game::BoardWrite& in, Done<Nothing> done) {
    Ask(Does::change, "boardWrite", core::ToJson(in), std::move(done));
}
void GameCalls::BoardAround(const wire::game::BoardAround& in, Done<wire::game::BoardRecords> done) {
    Ask(Does::read, "boardAround", core::ToJson(in), std::move(done));
}
void GameCalls::BoardList(const wire::game::BoardList& in, Done<wire::game::BoardRecords> done) {
    Ask(Does::read, "boardList", core::ToJson(in), std::move(done));
}
void GameCalls::Friends(const wire::game::Friends& in, Done<wire::game::FriendList> done) {
    Ask(Does::read, "friends", core::ToJson(in), std::move(done));
}
void GameCalls::AddFriend(const wire::game::AddFriend& in, Done<Nothing> done) {
    Ask(Does::change, "addFriend", core::ToJson(in), std::move(done));
}

void GameCalls::Call(const std::string& procedure, const std::string& payload, Done<std::string> done, const std::string& requestId) {
    const bool isReading = procedure == "find_account" || procedure == "leaderboardRecords_list";
    Ask(isReading ? Does::read : Does::change, "call/" + procedure, payload.empty() ? "{}" : payload, std::move(done), requestId);
}

// ---- The session ----

std::string GameCalls::UserId() const { return session ? session->tokens.userId : std::string(); }
std::string GameCalls::Token() const { return session ? session->tokens.token : std::string(); }

void GameCalls::Keep(std::shared_ptr<SessionState> next) {
    session = std::move(next);
    if (onSessionChanged) onSessionChanged();
}

void GameCalls::SignIn(const wire::game::SignIn& in, Done<Session> done) {
    const auto kept = [this, turn = ++turns, done = std::move(done)](Outcome<Session> signedIn) {
        const auto fresh = [&] { return SessionState{*signedIn.value, now + seconds(wire::game::sessionSeconds - 60)}; };
        if (turn != turns) {
            if (signedIn) EndUnused(std::make_shared<SessionState>(fresh()));
            signedIn = {{}, {Reason::signedOut, "somebody has signed in or out since"}};
        } else if (signedIn) {
            Keep(std::make_shared<SessionState>(fresh()));
        }
        if (done) done(signedIn);
    };
    const auto old = std::exchange(session, nullptr);  // this call carries no token
    Ask<Session>(Does::change, "signIn", core::ToJson(in), kept);
    session = old;
}

void GameCalls::EndUnused(std::shared_ptr<SessionState> unused) {
    std::swap(session, unused);
    Ask(Does::change, "signOut", "{}", Done<Nothing>());
    std::swap(session, unused);
}

void GameCalls::SignOut(Done<Nothing> done) {
    ++turns;
    Ask(Does::change, "signOut", "{}", std::move(done));
    if (session) Keep(nullptr);
}

void GameCalls::Refresh(const std::shared_ptr<SessionState>& of) {
    if (std::exchange(of->isRefreshing, true)) return;
    Post("refresh", {}, {}, core::ToJson(wire::game::Refresh{of->tokens.refresh}),
         [this, of](const WebAnswer& answer) { Refreshed(of, answer); });
}

void GameCalls::Refreshed(const std::shared_ptr<SessionState>& of, const WebAnswer& answer) {
    of->isRefreshing = false;
    Failure failure = ReadFailure(answer);
    if (answer.status == 200) try {
            core::FromJson(answer.bytes, of->tokens, {.file = "answer"});
            of->freshUntil = now + seconds(wire::game::sessionSeconds - 60);
            if (of == session) Keep(session);
            return;
        } catch (const std::runtime_error&) {
            failure = {Reason::failed, "no session can be read from the answer"};
        }
    of->freshUntil = now + seconds(10);  // until the next try
    for (const PendingPtr& call : std::deque(pending))
        if (call->session == of && !call->isSent) Complete(call, &failure);
}

// ---- Their way to the server and back ----

void GameCalls::Post(const std::string& name, const std::string& token, const std::string& requestId, std::string body,
                     std::function<void(const WebAnswer&)> done) {
    const std::string host = address.host.find(':') == std::string::npos ? address.host : '[' + address.host + ']';
    engine::WebRequest request{
        .address = (address.fingerprint.empty() ? "http://" : "https://") + host + ':' + std::to_string(address.port) + "/game/" + name,
        .method = "POST"};
    if (!token.empty()) request.headers.emplace_back("Authorization", "Bearer " + token);
    if (!requestId.empty()) request.headers.emplace_back("Request-Id", requestId);
    request.body = std::move(body);
    request.silence = double(longestWait.count());
    request.maxBytes = 16 << 20;
    request.fingerprint = address.fingerprint;
    engine::SendWeb(std::move(request), [arrived = arrived, done = std::move(done)](const WebAnswer& answer) {
        arrived->push_back([done, answer] { done(answer); });
    });
}

void GameCalls::Start(PendingPtr call) {
    call->latest = now + longestWait;
    if (call->isChange && call->requestId.empty()) {
        const std::string* old = call->name == "call/claim_reward" ? unanswered.Find(call->body) : nullptr;
        call->requestId = old ? *old : NewRequestId();
    }
    pending.push_back(std::move(call));
    SendDue();
}

// A change waits for the one before it, everything for a fresh token.
void GameCalls::SendDue() {
    bool isChanging = false;
    for (const PendingPtr& call : std::deque(pending)) {
        const bool mustWait = call->isSent || (call->isChange && isChanging) || (call->session && call->session->isRefreshing);
        isChanging |= call->isChange;
        if (!mustWait) Send(call);
    }
}

void GameCalls::Send(const PendingPtr& call) {
    const bool isOpen = call->name == "signIn" || call->name == "mailCode" || call->name == "checkCode" || call->name == "resetPassword";
    if (!call->session && !isOpen) {
        // Even this completes inside Receive().
        call->isSent = true;
        arrived->push_back([this, call] { Complete(call, &signedOut); });
        return;
    }
    if (call->session && call->session->freshUntil <= now) return Refresh(call->session);
    call->isSent = true;
    const std::string token = call->session ? call->session->tokens.token : std::string();
    Post(call->name, token, call->requestId, call->body, [this, call](const WebAnswer& answer) { Answered(call, answer); });
}

void GameCalls::Answered(const PendingPtr& call, const WebAnswer& answer) {
    if (call->isOver) return;
    if (answer.status == 200) return Complete(call, nullptr, answer.bytes);
    const Failure failure = ReadFailure(answer);
    if (answer.status == 0) {
        if (now >= call->latest || std::exchange(call->wasRepeated, true)) return Complete(call, &failure);
        call->isSent = false;
        return;
    }
    if (failure.reason == Reason::signedOut && call->session && !std::exchange(call->wasRefreshed, true)) {
        call->isSent = false;
        return Refresh(call->session);
    }
    Complete(call, &failure);
}

void GameCalls::Complete(const PendingPtr& call, const Failure* failure, std::string body) {
    if (std::exchange(call->isOver, true)) return;
    std::erase(pending, call);
    if (call->name == "call/claim_reward") {
        if (failure && failure->reason == Reason::unreachable) unanswered[call->body] = call->requestId;
        else unanswered.Remove(call->body);
    }
    call->done(failure, std::move(body));
}

void GameCalls::Receive(Time at) {
    now = at;
    for (const auto& answer : std::exchange(*arrived, {})) answer();
    for (const PendingPtr& call : std::deque(pending))
        if (now >= call->latest) Complete(call, &unreachable);
    if (session && session->freshUntil <= now) Refresh(session);
    SendDue();
}

}  // namespace online
