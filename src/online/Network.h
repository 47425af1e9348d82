// The thread on which the game's lines to its servers read and write, so that a long frame breaks none of them.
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
    std::string token;  // who is calling
    bool isText = false;
    std::size_t maxMessageBytes = 1 << 20;
    // Both sides send something every beat; after that much silence the line counts as broken.
    std::chrono::milliseconds beat{2000}, silence{6000};
    // A game that hangs says nothing, so that the server gives its seat's duties to others: no beat after so long without a frame.
    std::chrono::milliseconds longestFrame{10'000};
};

class Network {
public:
    Network();
    ~Network();  // after its lines; what was written to them still leaves, for a second at most
    Network(const Network&) = delete;

    std::unique_ptr<Line> OpenSocket(const ServerAddress&, LineSettings);
    boost::asio::io_context& Context();

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

}  // namespace online
