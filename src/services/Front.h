// The one port of the server program: HTTP and WebSockets, encrypted or, for callers on the same machine, plain.
//
//     Front front({.port = 0}, log);
//     front.AddRoute("/config", [](Request request, Reply reply) { reply({.file = ...}); });
//     front.AddSocket("/relay", relay, {.messageBytes = 6 << 20});
//     front.Start();                    // now front.Port() is known
//
// One network thread runs all handlers, so they need no locks and must not take long. Add everything before Start().
#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <stdexcept>

#include "services/Request.h"
#include "services/Socket.h"

namespace services {

class Log;

struct FrontSettings {
    std::string address = "127.0.0.1";  // "0.0.0.0" lets the local network in
    std::uint16_t port = 0;             // 0 takes a free one
    std::string certificateFile, keyFile;  // without them only callers on this machine are served
    std::size_t bodyBytes = 64 << 10;  // of a call; routes may allow more
    std::size_t connections = 20'000;
    std::size_t connectionsOfAddress = 200, bytesOfAddress = 128 << 20;  // of all connections from one address
};

class Front {
public:
    Front(FrontSettings, Log&);
    ~Front();

    // The route with the longest matching prefix gets the request. Its BodyLimit may allow longer bodies for some tokens, and is
    // asked before the body is read.
    void AddRoute(std::string prefix, HttpHandler, BodyLimit = {});
    void AddSocket(std::string path, SocketHandler&, SocketLimits = {});
    // Whose token it is. Sockets without a known token are refused; HTTP handlers check for themselves.
    using FindCaller = std::function<std::optional<Caller>(std::string_view token)>;
    FindCaller findCaller;
    // Paths below this prefix have players of their own.
    void SetCallers(std::string prefix, FindCaller);

    void Start();  // throws std::runtime_error when the port is not available
    // Takes no new calls, waits for answers under way (5 s at most), closes all connections.
    void Stop();
    std::uint16_t Port() const;

    // Runs something on the network thread: soon, once after a while, or again and again from Start() to Stop().
    void Post(std::function<void()>);
    void After(std::chrono::milliseconds, std::function<void()>);
    void Every(std::chrono::milliseconds, std::function<void()>);
    // Closes the sockets for which `which` is true. On the network thread.
    void CloseSockets(const std::function<bool(const Socket&)>& which);
    std::size_t ConnectionCount() const;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

}  // namespace services
