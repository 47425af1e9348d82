// What one connection uses of the server, counted together with all others from the same address, so that no single machine takes all
// connections or all memory. On the network thread.
#pragma once
#include <atomic>
#include <map>
#include <string>

namespace services {

struct Shares {
    struct Address {
        std::size_t connections = 0, bytes = 0;
    };
    const std::size_t connections, connectionsOfAddress, bytesOfAddress;  // the limits
    std::map<std::string, Address> addresses = {};
    std::atomic<std::size_t> count = 0;  // of all connections; read from other threads too
};

class Share {
public:
    Share(Shares&, const std::string& address);
    ~Share();
    Share(const Share&) = delete;

    // This connection is one more than the server or this address may have.
    const bool isTooMany;

    // Bytes that are being received or wait to be sent. False when the address holds too many already.
    bool Hold(std::size_t bytes);
    void Release(std::size_t bytes);

private:
    Shares& all;
    const std::map<std::string, Shares::Address>::iterator own;
    std::size_t held = 0;
};

}  // namespace services
