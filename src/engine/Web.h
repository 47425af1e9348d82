// Web calls, http and https. The answer never arrives inside the call.
//
//     engine::WebCall call = engine::SendWeb({.address = url});
//     co_await engine::Answered(call);
//     if (!call.GetAnswer().IsOk()) LogError(call.GetAnswer().error);
//
//     engine::SendWeb({.address = url}, engine::Bound(this, [this](const engine::WebAnswer& a) { Show(a.bytes); }));
//
// 30 seconds without a byte are a failure like any other.
#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Routine.h"

namespace engine {

using WebHeaders = std::vector<std::pair<std::string, std::string>>;

struct WebRequest {
    std::string address;
    std::string method = "GET";
    WebHeaders headers{};
    std::string body{};
    struct Part {  // of a form with files
        std::string name, fileName, type, bytes;
    };
    std::vector<Part> form{};
    double silence = 30;                    // seconds without a byte before it fails
    std::int64_t maxBytes = 512ll << 20;    // a longer answer fails
    std::string fingerprint{};              // see TrustServer
    bool isStrangers = false;               // a stranger chose the address: only https and the public internet are allowed
};

struct WebAnswer {
    int status = 0;       // 0: no answer came
    std::string error{};  // empty when all went well: "404", "could not connect to server"
    WebHeaders headers{};
    std::string bytes{};

    bool IsOk() const { return error.empty(); }
    std::string GetHeader(std::string_view name) const;  // letter case aside
};

class WebCall {  // a handle; the call continues without it
public:
    bool IsDone() const { return state && state->isDone; }
    const WebAnswer& GetAnswer() const;  // empty until it is done
    // While it runs.
    float GetProgress() const;  // 0 to 1; 0 while the length is not known
    std::int64_t GetBytes() const { return state ? state->received.load() : 0; }
    std::int64_t GetLength() const { return state ? state->length.load() : 0; }  // as announced by the server; 0 when unknown
    // The callback is never called; waiting routines continue and read the error "cancelled".
    void Cancel();

    struct State {
        WebRequest request;
        std::function<void(const WebAnswer&)> done;  // main thread only, like the answer
        WebAnswer answer;
        bool isDone = false;
        std::atomic<bool> isCancelled = false;
        std::atomic<std::int64_t> received = 0, length = 0;
    };
    std::shared_ptr<State> state;
};

WebCall SendWeb(WebRequest, std::function<void(const WebAnswer&)> done = {});
inline auto Answered(const WebCall& call) {
    return Wait{[state = call.state.get()](Task& t) {
        t.waits = Task::Waits::answer;
        t.argument = state;
    }};
}

// A server without a certificate from an authority is identified by the SHA-256 of its own, 64 lower-case hexadecimal
// digits. From now on, calls to addresses with this beginning ("https://192.168.1.5:7350/") reach this server or fail.
void TrustServer(std::string start, std::string fingerprint);

// For tests: all calls go to this function instead of the network. It calls FinishWeb() whenever it likes.
using WebSender = std::function<void(const std::shared_ptr<WebCall::State>&)>;
void SetWebSender(WebSender);
// Delivers the answer in the next frame; callable from any thread.
void FinishWeb(std::shared_ptr<WebCall::State>, WebAnswer);

}  // namespace engine
