// The room this client is in, as the relay reports it: players, master client, flags and properties.
#pragma once
#include <memory>

#include "online/SharedProperties.h"
#include "wire/Relay.h"

namespace online {

// Stays readable after the player has left. When this client rejoins its room, all players keep their objects.
struct RelayPlayer {
    std::int32_t number = 0;
    std::string userId;
    bool isMine = false;
    bool isAway = false;  // the connection is broken, and the seat is held
    SharedProperties properties;
};
using RelayPlayerPtr = std::shared_ptr<RelayPlayer>;

class RelayRoom {
public:
    std::int64_t id = 0;
    std::string name;
    std::int32_t maxPlayers = 0;
    wire::relay::RoomFlags flags;
    std::vector<RelayPlayerPtr> players;  // in the order in which they joined
    SharedProperties properties;
    std::int32_t master = 0;

    RelayPlayerPtr Find(std::int32_t number) const {
        for (const RelayPlayerPtr& p : players)
            if (p->number == number) return p;
        return nullptr;
    }
};

}  // namespace online
