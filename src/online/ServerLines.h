// All connections of the game to its servers, wired together: signing in or out applies to each of them.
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

    // Call these at the start and at the end of each frame: the first applies and announces all that came, the second sends.
    void Receive(std::chrono::steady_clock::time_point now = std::chrono::steady_clock::now());
    void Flush();

    // The token or account has changed, and all connections use the new one.
    std::function<void()> onSessionChanged;

private:
    Network network;

public:
    GameCalls game;
    GameSocket socket;  // open it after signing in; it closes with the session
    RelayLink relay;
};

}  // namespace online
