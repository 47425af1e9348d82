#include "services/relay/Relay.h"

#include "services/Clock.h"
#include "services/Front.h"
#include "services/Log.h"

namespace services::relay {

Relay::Relay(const Clock& clock, Log& log, HallLimits hallLimits) : hall(*this, hallLimits), clock(clock) {
    hall.log = [&log](std::string_view userId, std::string_view operation, std::string_view outcome) { log.Write("relay", userId, operation, outcome); };
}

void Relay::AddTo(Front& front, SocketLimits limits) {
    // Whoever enters a full room is sent all of it at once, on top of what may wait anyway.
    limits.messageBytes = wire::relay::maxPacketBytes;
    limits.waitingBytes = (4 << 20) + wire::relay::maxPacketBytes;
    front.AddSocket("/relay", *this, limits);
    // Often, so that thousands of signs of life never leave in one burst that events would wait behind.
    front.Every(std::chrono::milliseconds(40), [this] { hall.Step(clock.SteadyNow()); });
}

std::string Relay::Refusal(const Caller&) { return isFull ? "full" : ""; }

void Relay::Opened(Socket& socket) {
    sockets[socket.id] = &socket;
    hall.Open(socket.id, socket.caller.userId, clock.SteadyNow());
}

void Relay::Received(Socket& socket, std::string_view message) { hall.Receive(socket.id, message, clock.SteadyNow()); }

void Relay::Closed(Socket& socket) {
    sockets.erase(socket.id);
    hall.Lost(socket.id, clock.SteadyNow());
}

void Relay::Send(LineId id, std::string packet) {
    if (const auto socket = sockets.find(id); socket != sockets.end()) socket->second->Send(std::move(packet));
}

void Relay::Close(LineId id) {
    if (const auto socket = sockets.find(id); socket != sockets.end()) socket->second->Close();
}

}  // namespace services::relay
