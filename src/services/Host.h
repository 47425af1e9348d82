// The server program: content, game server and relay on one port, inside the game or by itself.
//
//     services::Host host(folder);               // runs from here on, unless the folder's servers run already
//     Connect(host.Address());                   // "127.0.0.1:41234"
//     host.Stop();                               // or its destructor: open calls are answered first
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "services/Settings.h"

namespace services {

class Clock;
class DataFolder;
class Front;
class Log;

// Starts an optional server on the same port; it runs for as long as the returned object exists.
using StartMore = std::shared_ptr<void> (*)(const DataFolder&, Clock&, const Settings&, Log&, Front&);

class Host {
public:
    // "servers.conf" in the folder overrides the settings. Throws std::runtime_error when it cannot start, and a DamagedFile when a
    // file in the folder is the reason.
    explicit Host(std::filesystem::path dataFolder, Settings = {}, StartMore objectServer = nullptr);
    ~Host();
    void Stop();

    // False when another program's servers are used. They may end before this game does.
    bool IsOurs() const;
    std::string Address() const;      // for games on this machine
    std::string Fingerprint() const;  // of the certificate that players elsewhere check; empty without one
    std::uint16_t Port() const;

    // For tests; only while the servers are ours.
    Clock& Time();

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

}  // namespace services
