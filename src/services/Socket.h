// A player's open realtime connection (a WebSocket), and the handler of all connections to one path.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "services/Taken.h"

namespace services {

// The caller, as identified by the token.
struct Caller {
    std::string userId, sessionId, userName;
};

// Use it on the network thread only. It lives until SocketHandler::Closed() returns.
class Socket {
public:
    virtual ~Socket() = default;

    std::uint64_t id = 0;  // never used twice
    Caller caller;
    std::string address, query;

    // Whole messages, in order. A client that leaves too much unread is cut off.
    virtual void Send(std::string message) = 0;
    // Sends what is waiting, then closes. Nothing more is received.
    virtual void Close() = 0;
    // Drops the connection at once.
    virtual void Break() = 0;
    virtual std::size_t Waiting() const = 0;  // bytes that the client has not taken yet
};

class SocketHandler {
public:
    virtual ~SocketHandler() = default;

    // Returns why the caller is refused ("full", "banned"), or nothing. The connection is not open yet.
    virtual std::string Refusal(const Caller&) { return {}; }
    virtual void Opened(Socket&) = 0;
    // Handles a message, or its first part: the rest is passed again once the others had their turn.
    virtual Taken Received(Socket&, std::string_view message) = 0;
    virtual void Closed(Socket&) = 0;  // always called, once, whichever side closed
};

struct SocketLimits {
    std::size_t messageBytes = 1 << 20;   // a longer message breaks the connection
    std::size_t waitingBytes = 4 << 20;   // unread by the client: it is cut off
    double bytesPerSecond = 1 << 20;      // above these two the connection is read more slowly
    double requestsPerSecond = 200;
    std::size_t linesOfPlayer = 10;       // at one time, including broken ones that were not noticed yet
    bool isText = false;                  // messages are UTF-8 text, others break the connection
};

}  // namespace services
