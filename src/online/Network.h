// The thread that handles the game's connections to its servers, so that a long frame breaks none of them.
#pragma once
#include <chrono>
#include <memory>

#include "online/Line.h"
#include "online/ServerAddress.h"

namespace boost::asio {
class io_context;
namespace ssl {
class context;
}
}  // namespace boost::asio

namespace online {

struct LineSettings {
    std::string path;   // "/relay"
    std::string token;  // identifies the caller
    bool isText = false;
    std::size_t maxMessageBytes = 1 << 20;
    // Both sides send something every beat; after that much silence the connection counts as broken.
    std::chrono::milliseconds beat{2000}, silence{6000};
    // A game that hangs sends no more beats after this long without a frame, so that the server gives its duties to others.
    std::chrono::milliseconds longestFrame{10'000};
};

class Network {
public:
    Network();
    ~Network();  // destroy it after its lines; what was written to them is still sent, for a second at most
    Network(const Network&) = delete;

    std::unique_ptr<Line> OpenSocket(const ServerAddress&, LineSettings);
    boost::asio::io_context& Context();

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

}  // namespace online
