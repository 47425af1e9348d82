// Single calls to a server over HTTP, on the network thread. Lines are used again while they last.
#pragma once
#include <chrono>
#include <functional>
#include <memory>

#include "online/Network.h"

namespace online {

struct HttpCall {
    std::string path, token, requestId, body;
};
struct HttpAnswer {
    int status = 0;    // 0: no answer came, and nobody knows what the server did
    std::string body;  // or what kept the call from the server, when it is known
};

class HttpCalls {
public:
    HttpCalls(Network&, ServerAddress);
    ~HttpCalls();

    // Done runs once, on the network thread.
    void Post(HttpCall, std::chrono::milliseconds patience, std::function<void(HttpAnswer)> done);

private:
    struct Pool;
    std::shared_ptr<Pool> pool;
};

}  // namespace online
