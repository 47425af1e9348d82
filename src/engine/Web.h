// Web calls, http and https. The answer never comes inside the call.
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
    bool isStrangers = false;               // a stranger named the address: https alone, and nothing but the open net
};

struct WebAnswer {
    int status = 0;       // 0: no answer came
    std::string error{};  // empty when all went well: "404", "could not connect to server"
    WebHeaders headers{};
    std::string bytes{};

    bool IsOk() const { return error.empty(); }
    std::string GetHeader(std::string_view name) const;  // letter case aside
};

class WebCall {  // a handle; the call goes on without it
public:
    bool IsDone() const { return state && state->isDone; }
    const WebAnswer& GetAnswer() const;  // empty until it is done
    // While it runs.
    float GetProgress() const;  // 0 to 1; 0 while the length is not known
    std::int64_t GetBytes() const { return state ? state->received.load() : 0; }
    std::int64_t GetLength() const { return state ? state->length.load() : 0; }  // as the server told it; 0 when it did not
    // The callback never comes; whoever waits goes on and reads the error "cancelled".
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
    return Wait{[state = call.state.get()](Task& t) { t.waits = Task::Waits::answer, t.argument = state; }};
}

// A server that no authority vouches for is known by the SHA-256 of its certificate, 64 small digits. From here on calls
// to addresses that begin so ("https://192.168.1.5:7350/") reach this one server or fail.
void TrustServer(std::string start, std::string fingerprint);

// Everything that is sent goes to this instead of the network: for tests. It calls FinishWeb() at its own time.
using WebSender = std::function<void(const std::shared_ptr<WebCall::State>&)>;
void SetWebSender(WebSender);
// Hands the answer over in the next frame; callable from any thread.
void FinishWeb(std::shared_ptr<WebCall::State>, WebAnswer);

}  // namespace engine
