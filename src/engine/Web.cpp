/*
 * Keeps the main thread's side of web calls. SendWeb fills a shared state and hands it to the test
 * sender or the WebThread; FinishWeb brings the answer back through Post, and only there is it
 * stored and the callback called. Whoever sets isDone first, Cancel or the posted function,
 * decides the outcome.
 */
#include "engine/Web.h"

#include <algorithm>

#include "core/Letters.h"
#include "engine/WebThread.h"
#include "engine/World.h"

namespace engine {
namespace {

WebSender& Sender() {
    static WebSender sender;
    return sender;
}

// Fingerprints by the beginning of the address.
core::Dict<std::string>& TrustedServers() {
    static core::Dict<std::string> servers;
    return servers;
}

}  // namespace

std::string WebAnswer::GetHeader(std::string_view name) const {
    for (const auto& [key, value] : headers)
        if (core::SameButCase(key, name)) return value;
    return {};
}

const WebAnswer& WebCall::GetAnswer() const {
    static const WebAnswer none;
    return IsDone() ? state->answer : none;
}

float WebCall::GetProgress() const {
    const std::int64_t length = GetLength();
    if (IsDone()) return 1;
    // The cap keeps the result at 1 when more bytes arrive than were announced.
    return length > 0 ? float(std::min(1.0, double(GetBytes()) / double(length))) : 0;
}

void WebCall::Cancel() {
    if (!state || state->isDone) return;
    // This flag is for the WebThread, which then drops the transfer; the rest settles the call for
    // the main thread at once.
    state->isCancelled = true;
    state->isDone = true;
    state->answer = {.error = "cancelled"};
    state->done = {};
}

WebCall SendWeb(WebRequest request, std::function<void(const WebAnswer&)> done) {
    WebCall call;
    call.state = std::make_shared<WebCall::State>();
    for (const auto& [start, fingerprint] : TrustedServers())
        if (request.address.starts_with(start)) request.fingerprint = fingerprint;
    call.state->request = std::move(request);
    call.state->done = std::move(done);
    if (Sender()) Sender()(call.state);
    else WebThread::Get().Start(call.state);
    return call;
}

void TrustServer(std::string start, std::string fingerprint) { TrustedServers()[start] = std::move(fingerprint); }

void SetWebSender(WebSender sender) { Sender() = std::move(sender); }

void FinishWeb(std::shared_ptr<WebCall::State> state, WebAnswer answer) {
    // Statuses from 200 to 399 count as success; a 404 without another error gets the error "404".
    if (answer.error.empty() && (answer.status < 200 || answer.status >= 400)) answer.error = std::to_string(answer.status);
    Post([state = std::move(state), answer = std::move(answer)]() mutable {
        if (state->isDone) return;
        state->answer = std::move(answer);
        state->isDone = true;
        // The callback is moved out first, so that what it captured is released after the call
        // even while handles keep the state.
        if (const auto done = std::exchange(state->done, {})) done(state->answer);
    });
}

}  // namespace engine
