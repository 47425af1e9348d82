/*
 * Carries each request through a queue to the server and back to its callback. Start() queues it
 * with the session of that moment, SendDue() picks what may go, and Send() posts it or first gets
 * a fresh token. Answers collect in `arrived` until Receive() runs them; Answered() then completes
 * the call or marks it unsent for another try. The clock `now` moves only in Receive(), so
 * deadlines and retries depend on its being called each frame.
 */
#include "online/ServerCalls.h"

#include <algorithm>
#include <random>

#include "engine/Guarded.h"
#include "engine/Web.h"

namespace online {

namespace {

using engine::WebAnswer, std::chrono::seconds;

const std::string noAnswer = "the server does not answer";
const Failure unreachable{Reason::unreachable, noAnswer};
const Failure signedOut{Reason::signedOut, "nobody is signed in"};

// An unreadable answer counts as a failure of the server.
Failure ReadFailure(const WebAnswer& answer) {
    // Status 0 means that no HTTP answer came, so there is no body to read a reason from.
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

ServerCalls::ServerCalls(ServerAddress a, std::string path, std::set<std::string> open)
    : address(std::move(a)), path(std::move(path)), open(std::move(open)) {}
ServerCalls::~ServerCalls() = default;

std::string ServerCalls::NewRequestId() {
    std::random_device random;
    std::string id;
    for (int i = 0; i < 4; ++i) id += std::to_string(random()) + (i < 3 ? "-" : "");
    return id;
}

// ---- The session ----

std::string ServerCalls::UserId() const { return session ? session->tokens.userId : std::string(); }
std::string ServerCalls::Token() const { return session ? session->tokens.token : std::string(); }

// Refreshed() passes the present session again: its token has changed, and onSessionChanged must
// run for that too.
void ServerCalls::Keep(std::shared_ptr<SessionState> next) {
    session = std::move(next);
    if (onSessionChanged) onSessionChanged();
}

void ServerCalls::SignIn(std::string name, std::string body, Done<Session> done) {
    // The attempt takes its number now and compares it on arrival. If turns was 4, this sign-in
    // holds 5; a sign-out meanwhile makes it 6, so the late session is ended at the server and the
    // caller gets signedOut.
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
    Ask<Session>(Does::change, std::move(name), std::move(body), kept);
    // The old session stays in force until the answer comes, and a failed sign-in leaves it in
    // place.
    session = old;
}

// How old these tokens are is not known here, so freshUntil is now: a refresh comes before the
// first call that would carry them.
void ServerCalls::Resume(const Session& tokens) {
    ++turns;
    Keep(std::make_shared<SessionState>(SessionState{tokens, now}));
}

// The unused session is current only while Ask() queues the call, which keeps its own pointer to
// it. So the sign-out carries the right token, and the session in force comes back unchanged.
void ServerCalls::EndUnused(std::shared_ptr<SessionState> unused) {
    std::swap(session, unused);
    Ask(Does::change, "signOut", "{}", Done<Nothing>());
    std::swap(session, unused);
}

void ServerCalls::SignOut(Done<Nothing> done) {
    ++turns;
    // Must come before Keep(nullptr), because the call takes its session when it is queued.
    Ask(Does::change, "signOut", "{}", std::move(done));
    if (session) Keep(nullptr);
}

// Goes straight to Post(), outside the queue, because the queued calls of this session wait until
// it is done. While one refresh runs, a second request does nothing.
void ServerCalls::Refresh(const std::shared_ptr<SessionState>& of) {
    if (std::exchange(of->isRefreshing, true)) return;
    Post("refresh", {}, {}, core::ToJson(wire::game::Refresh{of->tokens.refresh}),
         [this, of](const WebAnswer& answer) { Refreshed(of, answer); });
}

void ServerCalls::Refreshed(const std::shared_ptr<SessionState>& of, const WebAnswer& answer) {
    of->isRefreshing = false;
    Failure failure = ReadFailure(answer);
    if (answer.status == 200) try {
            core::FromJson(answer.bytes, of->tokens, {.file = "answer"});
            of->freshUntil = now + seconds(wire::game::sessionSeconds - 60);
            // A session replaced meanwhile still gets its new token, for its own waiting calls,
            // but without a notice.
            if (of == session) Keep(session);
            return;
        } catch (const std::runtime_error&) {
            failure = {Reason::failed, "no session can be read from the answer"};
        }
    of->hasEnded = failure.reason == Reason::signedOut;
    // Left in the past, freshUntil would make Receive() refresh again every frame. Until it
    // passes, new calls go out with the old token.
    of->freshUntil = now + seconds(10);  // until the next try
    // Loops over a copy, since Complete() erases from the queue and a callback may add to it.
    // Calls already sent wait for their own answers.
    for (const PendingPtr& call : std::deque(pending))
        if (call->session == of && !call->isSent) Complete(call, &failure);
}

// ---- Sending and receiving ----

void ServerCalls::Post(const std::string& name, const std::string& token, const std::string& requestId, std::string body,
                     std::function<void(const WebAnswer&)> done) {
    // An IPv6 host is stored without brackets, but the URL needs them: "::1" becomes "[::1]".
    const std::string host = address.host.find(':') == std::string::npos ? address.host : '[' + address.host + ']';
    engine::WebRequest request{
        .address = (address.fingerprint.empty() ? "http://" : "https://") + host + ':' + std::to_string(address.port) + path + '/' + name,
        .method = "POST"};
    if (!token.empty()) request.headers.emplace_back("Authorization", "Bearer " + token);
    if (!requestId.empty()) request.headers.emplace_back("Request-Id", requestId);
    request.body = std::move(body);
    request.silence = double(longestWait.count());
    request.maxBytes = 16 << 20;
    request.fingerprint = address.fingerprint;
    // Holds the queue itself, so an answer that comes after the destructor lands in a list that
    // nobody runs, and `done` never touches the dead object.
    engine::SendWeb(std::move(request), [arrived = arrived, done = std::move(done)](const WebAnswer& answer) {
        arrived->push_back([done, answer] { done(answer); });
    });
}

void ServerCalls::Start(Does does, std::string name, std::string body, std::string requestId,
                        std::function<void(const Failure*, std::string)> done) {
    const bool isChange = does == Does::change;
    if (isChange && requestId.empty()) requestId = NewRequestId();
    pending.push_back(std::make_shared<Pending>(Pending{.name = std::move(name),
                                                        .body = std::move(body),
                                                        .requestId = std::move(requestId),
                                                        .session = session,
                                                        .isChange = isChange,
                                                        .latest = now + longestWait,
                                                        .done = std::move(done)}));
    SendDue();
}

// A change waits for the one before it, and every call for a fresh token.
void ServerCalls::SendDue() {
    bool isChanging = false;
    for (const PendingPtr& call : std::deque(pending)) {
        const bool mustWait = call->isSent || (call->isChange && isChanging) || (call->session && call->session->isRefreshing);
        // Counts sent and unsent changes alike. With changes A and B and a read C queued under a
        // fresh token, A and C go out, and B waits until A has left the queue.
        isChanging |= call->isChange;
        if (!mustWait) Send(call);
    }
}

void ServerCalls::Send(const PendingPtr& call) {
    if (!call->session && !open.contains(call->name)) {
        // Even this completes inside Receive().
        call->isSent = true;
        arrived->push_back([this, call] { Complete(call, &signedOut); });
        return;
    }
    // The call stays unsent, so SendDue() picks it up again after the refresh.
    if (call->session && call->session->freshUntil <= now) return Refresh(call->session);
    call->isSent = true;
    const std::string token = call->session ? call->session->tokens.token : std::string();
    Post(call->name, token, call->requestId, call->body, [this, call](const WebAnswer& answer) { Answered(call, answer); });
}

void ServerCalls::Answered(const PendingPtr& call, const WebAnswer& answer) {
    // Receive() may have given the call up at its deadline before this answer came.
    if (call->isOver) return;
    if (answer.status == 200) return Complete(call, nullptr, answer.bytes);
    const Failure failure = ReadFailure(answer);
    if (answer.status == 0) {
        // One repetition at most, and `latest` does not move: a call that fails after 4 s goes out
        // again with 11 s left.
        if (now >= call->latest || std::exchange(call->wasRepeated, true)) return Complete(call, &failure);
        call->isSent = false;
        return;
    }
    // The server can reject a token that still counts as fresh here, so the call gets one refresh
    // and one more try; a second signedOut goes to the caller.
    if (failure.reason == Reason::signedOut && call->session && !std::exchange(call->wasRefreshed, true)) {
        call->isSent = false;
        return Refresh(call->session);
    }
    Complete(call, &failure);
}

void ServerCalls::Complete(const PendingPtr& call, const Failure* failure, std::string body) {
    if (std::exchange(call->isOver, true)) return;
    // Leaves the queue before `done` runs, so a change asked for inside the callback does not wait
    // behind this one.
    std::erase(pending, call);
    engine::Guarded(nullptr, [&] { call->done(failure, std::move(body)); });  // an exception must not stop the other answers
}

void ServerCalls::Receive(Time at) {
    now = at;
    // Answers run before the deadlines are checked, so one that came in time for this frame still
    // counts. What the callbacks add to `arrived` waits for the next frame.
    for (const auto& answer : std::exchange(*arrived, {})) answer();
    for (const PendingPtr& call : std::deque(pending))
        if (now >= call->latest) Complete(call, &unreachable);
    if (session && session->freshUntil <= now) Refresh(session);
    // Comes last, to send in this same frame what the steps above have released.
    SendDue();
}

}  // namespace online
