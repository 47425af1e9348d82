// The game's access to the relay: one connection, at most one room.
//
//     RoomConnect::Connect([] { ... }, [] { ... });
//     RoomConnect::OnHandleJoinToRoom(ticket, [] { OpenWaitingRoom(); }, [] { BackToMenu(); }, [](const auto& refused) { ... });
//     RoomConnect::ExitLobby([] { ... });
//
// The values of the room are read through PlayingRoom, events go through PlayerEventManager; both pass through `queue`.
// Each callback slot holds one function. They are filled in the order of a match: by the connection, the attempt to enter a
// room, the waiting room, the arena. During a reconnect, Reconnect borrows two of them and gives them back.
#pragma once
#include <map>

#include "engine/Behaviour.h"
#include "match/player/PlayingCompact.h"
#include "match/relay/RoomQueue.h"

class RoomConnect : public engine::Behaviour, private online::RelayListener {
public:
    using callback = std::function<void()>;
    using callbackDis = std::function<void(const online::RelayPlayerPtr&)>;
    using callbackFail = std::function<void(const online::OperationResponse&)>;
    using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;

    // The connection to use from now on, and the token that signs the player in there.
    static void UseLink(std::shared_ptr<online::RelayLink>, std::function<std::string()> token);
    static void CloseLink();

    static bool isConnected() { return m && m->link->IsConnected(); }
    static bool isConnectedAndReady() { return m && m->link->IsReady(); }
    static bool isJoinedMaster() { return m && m->link->InLobby(); }
    static bool inRoom() { return m && m->link->InRoom(); }
    static bool isHost() { return m && m->link->IsMaster(); }
    static const online::RelayRoom* Room() { return m ? m->link->Room() : nullptr; }
    static online::RelayPlayerPtr player() { return m ? m->link->Player() : nullptr; }
    static std::vector<online::RelayPlayerPtr> players() { return Room() ? Room()->players : std::vector<online::RelayPlayerPtr>(); }
    static online::RelayLink& Link() { return *m->link; }
    static RoomQueue& queue() { return *m->m_queue; }

    // The connection. Room operations wait until it can take them.
    static void Connect(callback connected, callback failed);
    static void OnVerifyJointToMaster(callback);

    // One attempt at a match: `onfinish` in the room, `onexit` when it was given up, `onfail` when the relay refused.
    static void OnHandleJoinToRoom(const Ticket&, callback onfinish, callback onexit, callbackFail onfail);
    static void OnStopJoinToRoom();
    static void JoinSetup(callback joined, callback exit, callbackFail fail);
    static void JoinRandom(const Ticket&, const std::string& filter, bool isLastTry);  // on the last try, a new room opens if none fits
    static void Join(const std::string& roomname);
    static void CreatedRoom(const Ticket&);
    static bool CreatedOfflineRoom(const Ticket&);  // false if there is no such mode or map: then roomError was called
    static void ExitLobby(callback left);
    static void LeaveRunningMatch();  // the others go on without this player, who can read the room's last state until ExitLobby
    static void CloseAndPlay();  // closes the room to other players
    static void SetRealtime();   // from the first turn on, until the room is left
    static void Clean();         // empties the slots, except OnLeaveRoom

    // Calls back once everybody's copy holds all that was written before: the relay has answered.
    static void EavesdropUpdate(callback);
    static void EavesdropUpdate(const std::string& key, const online::Value&, callback);
    using PropertiesHandler = std::function<void(const online::Changes&)>;
    static void AddRoomPropertiesUpdate(const std::string& name, PropertiesHandler);
    static void RemoveRoomPropertiesUpdate(const std::string& name);

    static inline callback OnConnectToMasterFinish, OnConnectToMasterFailed, OnJoinedFinish, OnLeaveRoom;
    static inline callbackFail OnJoinFail;
    static inline callbackDis OnPlayerDisconnected, OnPlayerjoinroomCallback;
    static inline bool m_isJoinedRoom = false;  // until a player leaves or is disconnected; while true, a missing value is an error

    static void OnPhotonViewEnteredRoom(const online::RelayView&);

    void Step() override;
    void FocusChanged(bool hasFocus) override;
    void Removed() override;

private:
    void Begin(std::shared_ptr<online::RelayLink>, std::function<std::string()> token);
    engine::Routine WaitForMaster(callback);

    void OnJoinedLobby() override;
    void OnDisconnected(online::RelayCause) override;
    void OnJoinedRoom() override;
    void OnLeftRoom() override;
    void OnOperationResponse(const online::OperationResponse&) override;
    void OnEvent(int code, const std::string& text) override;
    void OnPlayerLeftRoom(const online::RelayPlayerPtr&) override;
    void OnRoomPropertiesUpdate(const online::Changes&) override;
    void OnCall(const std::string& name, const std::string& text) override;

    static inline engine::Ref<RoomConnect> m;
    std::shared_ptr<online::RelayLink> link;
    std::unique_ptr<RoomQueue> m_queue;
    std::function<std::string()> token;
    std::map<std::string, PropertiesHandler> m_callbackRoomPropertiesUpdate;
};
