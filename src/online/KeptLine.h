// A realtime connection that is opened again whenever it breaks: after a second at first, then at growing intervals.
#pragma once
#include <functional>

#include "online/Network.h"

namespace online {

class KeptLine {
public:
    using Time = std::chrono::steady_clock::time_point;

    // Calls findSettings for each attempt.
    KeptLine(Network&, ServerAddress, std::function<LineSettings()> findSettings);

    void Open();   // a new one
    void Close();  // until the next Open()
    void Write(std::string_view bytes) { line->Write(bytes); }  // while it is open

    // Call both once a frame.
    void Receive(Time now);
    void Flush();

    std::function<void(const std::string&)> onMessage;
    std::function<void(LineEnd)> onBroken;

private:
    void Connect() { line = network.OpenSocket(address, findSettings()); }

    Network& network;
    const ServerAddress address;
    const std::function<LineSettings()> findSettings;
    std::unique_ptr<Line> line;
    bool isWanted = false;
    std::chrono::seconds pause{1};
    Time next;
};

}  // namespace online
