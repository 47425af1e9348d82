// Gets the relay's notices. Override what you need and call Listen(); the destructor ends it.
//
// Every call comes on the main thread at the start of a frame, after the link's own state has changed.
#pragma once
#include "online/RelayRoom.h"

namespace online {

class RelayLink;
ENUM(RelayState, Disconnected, Connecting, JoinedLobby, Joining, Joined, Leaving, CallingOff, Rejoining)
using RelayCause = wire::relay::Cause;

struct OperationResponse {
    wire::relay::Operation operation{};
    std::int32_t returnCode = 0;
    std::string text;
};

class RelayListener {
public:
    RelayListener() = default;
    RelayListener(const RelayListener&) = delete;
    RelayListener& operator=(const RelayListener&) = delete;
    virtual ~RelayListener() { Listen(nullptr); }
    void Listen(RelayLink*);

    virtual void OnConnected() {}
    virtual void OnConnectedToMaster() {}
    virtual void OnJoinedLobby() {}
    virtual void OnDisconnected(RelayCause) {}
    virtual void OnStatusChanged(RelayState) {}

    virtual void OnCreatedRoom() {}
    virtual void OnCreateRoomFailed(const OperationResponse&) {}
    virtual void OnJoinedRoom() {}
    virtual void OnLeftRoom() {}
    virtual void OnOperationResponse(const OperationResponse&) {}
    static constexpr int lineBrokeInRoom = 251;  // the relay holds the seat
    virtual void OnEvent(int /*code*/, const std::string& /*text*/) {}

    virtual void OnPlayerEnteredRoom(const RelayPlayerPtr&) {}
    virtual void OnPlayerLeftRoom(const RelayPlayerPtr&) {}
    virtual void OnRoomPropertiesUpdate(const Changes&) {}
    virtual void OnPlayerPropertiesUpdate(const RelayPlayerPtr&, const Changes&) {}
    virtual void OnCall(const std::string& /*name*/, const std::string& /*text*/) {}

private:
    friend class RelayLink;
    RelayLink* link = nullptr;
};

}  // namespace online
