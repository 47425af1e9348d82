/*
 * Passes the sockets' events to the hall and the hall's packets back to the sockets, matched by
 * the socket's id through `doors`. A timer steps the hall and sends packets that an operator's
 * delay has kept back.
 */
#include "services/relay/Relay.h"

#include "services/Clock.h"
#include "services/Front.h"
#include "services/Log.h"

namespace services::relay {

static constexpr double requestsAtOnce = 50;

Relay::Relay(const Clock& clock, Log& log, HallLimits hallLimits) : hall(*this, hallLimits), clock(clock) {
    hall.log = [&log](std::string_view userId, std::string_view operation, std::string_view outcome) {
        log.Write("relay", userId, operation, outcome);
    };
}

void Relay::AddTo(Front& front, SocketLimits limits) {
    // A player who enters a full room is sent all of it at once, on top of what may wait anyway.
    limits.messageBytes = wire::relay::maxPacketBytes;
    limits.waitingBytes = (4 << 20) + wire::relay::maxPacketBytes;
    front.AddSocket("/relay", *this, limits);
    // Often, so that thousands of signs of life never leave in one burst that events would wait behind.
    front.Every(std::chrono::milliseconds(40), [this] {
        hall.Step(clock.SteadyNow());
        if (!std::exchange(isAnyLate, false)) return;
        for (auto& [id, door] : doors) {
            SendDue(door);
            isAnyLate |= !door.late.empty();
        }
    });
}

std::string Relay::Refusal(const Caller&) { return isFull ? "full" : ""; }

void Relay::Opened(Socket& socket) {
    // The door comes first: a full hall sends its goodbye from within Open.
    doors[socket.id].socket = &socket;
    hall.Open(socket.id, socket.caller.userId, clock.SteadyNow());
}

Taken Relay::Received(Socket& socket, std::string_view message) {
    return hall.Receive(socket.id, message, clock.SteadyNow(), requestsAtOnce);
}

void Relay::Closed(Socket& socket) {
    doors.erase(socket.id);
    hall.Lost(socket.id, clock.SteadyNow());
}

void Relay::Send(LineId id, std::string packet) {
    const auto door = doors.find(id);
    if (door == doors.end()) return;
    // While older packets wait, new ones queue behind them even if no delay is set any more, so
    // the order stays.
    if (delays.empty() && door->second.late.empty()) return door->second.socket->Send(std::move(packet));
    auto delay = delays.find(door->second.socket->caller.userId);
    if (delay == delays.end()) delay = delays.find({});
    door->second.late.emplace_back(clock.SteadyNow() + (delay == delays.end() ? std::chrono::milliseconds() : delay->second),
                                   std::move(packet));
    isAnyLate = true;
    SendDue(door->second);
}

void Relay::SendDue(Door& door) {
    // Stops at the first packet that isn't due, so one with a shorter delay waits behind it:
    // queued at 0 ms for 500 and at 100 ms for none, neither leaves before 500.
    for (const Time now = clock.SteadyNow(); !door.late.empty() && door.late.front().first <= now; door.late.pop_front())
        door.socket->Send(std::move(door.late.front().second));
}

void Relay::Close(LineId id) {
    if (const auto door = doors.find(id); door != doors.end()) door->second.socket->Close();
}

void Relay::Delay(const std::vector<std::string>& userIds, std::chrono::milliseconds delay) {
    if (userIds.empty()) delays[{}] = delay;
    // A delay of zero is still a player's own, so the one for everybody else doesn't apply.
    for (const std::string& user : userIds) delays[user] = delay;
}

}  // namespace services::relay
