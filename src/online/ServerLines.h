// All lines of the game to its servers, wired together: who signs in or out does so on each of them.
//
//     ServerLines servers(address);        // what Host::Address() says, or another player's ./serve
//     engine::AddFrameWork(engine::Phase::sample, [&] { servers.Receive(); });
//     engine::AddFrameWork(engine::Phase::frameEnd, [&] { servers.Flush(); });
#pragma once
#include "online/GameCalls.h"
#include "online/GameSocket.h"
#include "online/RelayLink.h"

namespace online {

class ServerLines {
public:
    explicit ServerLines(ServerAddress);

    // The frame's first and last word: everything that came is applied and announced; what was written leaves.
    void Receive(std::chrono::steady_clock::time_point now = std::chrono::steady_clock::now());
    void Flush();

    // Another token or account, after the lines have taken it over.
    std::function<void()> onSessionChanged;

private:
    Network network;

public:
    GameCalls game;
    GameSocket socket;  // open it after signing in; it closes with the session
    RelayLink relay;
};

}  // namespace online
