// The relay's part of the server program: connects the sockets of "/relay" to the hall of rooms.
#pragma once
#include "services/Socket.h"
#include "services/relay/Hall.h"

namespace services {
class Clock;
class Front;
class Log;
}  // namespace services

namespace services::relay {

class Relay : public SocketHandler, private Lines {
public:
    Relay(const Clock&, Log&, HallLimits = {});

    void AddTo(Front&, SocketLimits rates = {});  // before it starts

    // For operators. On the front's network thread only, as everything here.
    Hall hall;
    bool isFull = false;  // refuses everybody, to test how the game reacts
    // Delays all that is sent to these players; without ids, to everybody who has no delay of their own.
    void Delay(const std::vector<std::string>& userIds, std::chrono::milliseconds);
    void EndDelays() { delays.clear(); }

private:
    std::string Refusal(const Caller&) override;
    void Opened(Socket&) override;
    Taken Received(Socket&, std::string_view message) override;
    void Closed(Socket&) override;

    void Send(LineId, std::string packet) override;
    void Close(LineId) override;

    struct Door {
        Socket* socket = nullptr;
        std::deque<std::pair<Time, std::string>> late;  // packets, and when they are due
    };
    void SendDue(Door&);
    bool isAnyLate = false;

    const Clock& clock;
    std::unordered_map<LineId, Door> doors;
    std::map<std::string, std::chrono::milliseconds> delays;  // by user id; an empty one stands for everybody else
};

}  // namespace services::relay
