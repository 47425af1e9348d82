// Where a server is: "host:port" on this machine, "host:port#fingerprint" anywhere else.
//
// The fingerprint is the SHA-256 of the server's certificate in hex; the line that ./serve prints holds it. Without one the
// connection is not encrypted, and never leaves the machine.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace online {

struct ServerAddress {
    std::string host;
    std::uint16_t port = 0;
    std::string fingerprint;  // small letters, no colons; empty for an unencrypted connection

    static std::optional<ServerAddress> Parse(std::string_view);
    bool operator==(const ServerAddress&) const = default;
};

}  // namespace online
