#include "online/ServerLines.h"

namespace online {

ServerLines::ServerLines(ServerAddress address)
    : game(address),
      socket(network, address, [this] { return game.Token(); }),
      relay([this, address](const std::string& to, const std::string& token) -> std::unique_ptr<Line> {
          auto server = ServerAddress::Parse(to);
          if (server && server->host == address.host && server->port == address.port) server = address;  // its fingerprint is known
          return server ? network.OpenSocket(*server, {.path = "/relay", .token = token, .maxMessageBytes = wire::relay::maxPacketBytes})
                        : nullptr;
      }) {
    game.onSessionChanged = [this, last = std::string()]() mutable {
        if (game.UserId() != std::exchange(last, game.UserId())) socket.Close();
        relay.SetAccount(game.UserId(), game.Token());
        if (onSessionChanged) onSessionChanged();
    };
}

void ServerLines::Receive(std::chrono::steady_clock::time_point now) {
    game.Receive(now);
    socket.Receive(now);
    relay.Receive(now);
}

void ServerLines::Flush() {
    socket.Flush();
    relay.Flush();
}

}  // namespace online
