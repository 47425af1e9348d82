/*
 * Ties the connections to the session that `game` holds: the socket asks it for the token, and
 * each change of session is passed on to the relay.
 */
#include "online/ServerLines.h"

namespace online {

ServerLines::ServerLines(ServerAddress address)
    : game(address),
      socket(network, address, [this] { return game.Token(); }),
      relay([this, address](const std::string& to, const std::string& token) -> std::unique_ptr<Line> {
          const bool isSame = to == address.host + ':' + std::to_string(address.port);  // its fingerprint is known
          const auto server = isSame ? std::optional(address) : ServerAddress::Parse(to);
          return server ? network.OpenSocket(*server, {.path = "/relay", .token = token, .maxMessageBytes = wire::relay::maxPacketBytes})
                        : nullptr;
      }) {
    game.onSessionChanged = [this, last = std::string()]() mutable {
        // A refreshed token also leads here, so the user ID decides: the same user keeps the
        // socket open.
        if (game.UserId() != std::exchange(last, game.UserId())) socket.Close();
        relay.SetAccount(game.UserId(), game.Token());
        if (onSessionChanged) onSessionChanged();
    };
}

void ServerLines::Receive(std::chrono::steady_clock::time_point now) {
    // Goes first, so that a session change is applied before the other two handle their messages.
    game.Receive(now);
    socket.Receive(now);
    relay.Receive(now);
}

void ServerLines::Flush() {
    socket.Flush();
    relay.Flush();
}

}  // namespace online
