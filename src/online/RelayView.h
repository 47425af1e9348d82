// Marks the node that represents a player on every client in the room.
#pragma once
#include "engine/Scene.h"
#include "online/RelayRoom.h"

namespace online {

class RelayView : public engine::Behaviour {
public:
    std::int32_t Id() const { return id; }
    const RelayPlayerPtr& Owner() const { return owner; }
    bool IsMine() const { return owner && owner->isMine; }

private:
    friend class RelayLink;
    std::int32_t id = 0;
    RelayPlayerPtr owner;
};

}  // namespace online
