// The client of the relay: one connection and at most one room.
//
//     link.Connect("192.168.1.5:7350", "asia", token);    // then OnConnected, OnConnectedToMaster, OnJoinedLobby
//     link.CreateRoom({.name = "ABCD12", .maxPlayers = 6});
//     link.Write({{"turn", 3}});                          // everybody's copy, this one's at once
//     link.Call("Say", text);                             // runs here inside the call, elsewhere on arrival
//
// Receive() at the start of a frame applies and announces what has come, strictly in order; Flush() at its end sends
// what the frame wrote. Requests return false when they cannot even start; their outcome comes as a notice.
#pragma once
#include <chrono>
#include <deque>
#include <functional>

#include "online/Line.h"
#include "online/RelayListener.h"
#include "online/RelayView.h"

namespace online {

using RoomOptions = wire::relay::RoomOptions;
using RandomJoin = wire::relay::JoinRandomRoom;

class RelayLink {
public:
    using Time = std::chrono::steady_clock::time_point;
    using OpenLine = std::function<std::unique_ptr<Line>(const std::string& address, const std::string& token)>;

    explicit RelayLink(OpenLine);
    ~RelayLink();
    RelayLink(const RelayLink&) = delete;

    // Call both once a frame.
    void Receive(Time now = std::chrono::steady_clock::now());
    void Flush();

    // The connection. An address is "host:port", or the id of an app that the build's settings know.
    bool Connect(const std::string& address, std::string region, std::string token);
    bool Reconnect();         // to the master server, as before
    bool ReconnectAndRejoin();  // into the seat that is still held; an attempt under way goes on
    void Disconnect();        // silently
    // Call this after each sign-in, refresh and sign-out. Another account closes the link silently.
    void SetAccount(const std::string& userId, const std::string& token);
    std::function<std::string(const std::string& appId)> findApp;

    bool IsConnected() const;
    bool IsReady() const;  // room operations may start
    bool InLobby() const { return state == RelayState::JoinedLobby; }
    bool InRoom() const { return room != nullptr; }
    bool IsOnMaster() const { return IsConnected() && !InRoom(); }  // else on the game server
    RelayState State() const { return state; }
    std::string_view StateName() const { return core::NameOf(state); }
    RelayCause LastCause() const { return lastCause; }
    const std::string& Region() const { return region; }

    // Entering and leaving rooms, one operation at a time.
    bool CreateRoom(RoomOptions);
    bool JoinOrCreateRoom(RoomOptions);
    bool JoinRoom(std::string name);
    bool JoinRandomRoom(RandomJoin);
    // False when there is no room to leave: no notice follows, and a join under way is called off.
    bool LeaveRoom();

    // The room. Outside one, Room(), Player() and Master() are null.
    const RelayRoom* Room() const { return room.get(); }
    const RelayRoom* HeldRoom() const { return heldRoom.get(); }  // as it was when the connection broke
    bool IsSeatLost() const { return isSeatLost; }  // the relay has said so: no further attempt can succeed
    RelayPlayerPtr Player() const { return room ? me : nullptr; }
    RelayPlayerPtr Master() const { return room ? room->Find(room->master) : nullptr; }
    bool IsMaster() const { return room && room->master == me->number; }

    // What a client does in its room. False when it is not in one, or the change is too large.
    bool Write(const Changes&);
    void Show(const Change&);  // in this client's copy, ahead of the Write() that is to follow
    bool WritePlayer(const RelayPlayerPtr&, const Changes&);  // only this player's own; for others, true only if nothing would change
    bool SetOpen(bool);
    bool SetVisible(bool);
    bool SetHold(std::chrono::milliseconds);

    // Calls with other names are dropped.
    std::vector<std::string> callNames;
    bool Call(const std::string& name, const std::string& text);
    bool CallInOrder(const std::string& name,
                     const std::string& text);        // runs here on arrival too: all clients get these in one order
    RelayPlayerPtr Sender() const { return sender; }  // of the call being delivered

    // Views: one node for each player, made from the same list of templates on every client.
    using MakeView = std::function<engine::Node*()>;
    void AddViewTemplate(std::string name, MakeView);
    RelayView* CreateView(std::string_view templateName);
    RelayView* FindView(std::int32_t playerNumber) const;

private:
    friend class RelayListener;
    using Request = wire::relay::Request;
    using Operation = wire::relay::Operation;
    struct Sent {
        enum class Is { room, player, flags } is;
        Changes changes;
    };

    void Tell(const Request&);
    bool Start(Operation, const Request&);
    bool Open(RelayState, wire::relay::Hello);
    bool SendFlags(const wire::relay::WriteFlags&);
    bool SendCall(const wire::relay::Call&);

    void Read(std::string_view packet);
    void Take(wire::relay::Welcome&&);
    void Take(wire::relay::Goodbye&&);
    void Take(wire::relay::Refused&&);
    void Take(wire::relay::Joined&&);
    void Take(wire::relay::Left&&);
    void Take(wire::relay::Echo&&);
    void Take(wire::relay::RoomWritten&&);
    void Take(wire::relay::PlayerWritten&&);
    void Take(wire::relay::FlagsWritten&&);
    void Take(wire::relay::PlayerEntered&&);
    void Take(wire::relay::PlayerLeft&&);
    void Take(wire::relay::MasterChanged&&);
    void Take(wire::relay::PlayerAway&&);
    void Take(wire::relay::Called&&);
    void Take(wire::relay::ViewAdded&&);

    bool IsWaiting() const;
    void Break(RelayCause);
    void DropLine();
    void DropRoom();  // the held one too, and all views
    void EnterLobby();
    void SetState(RelayState);
    void Deliver(const RelayPlayerPtr& from, const std::string& name, const std::string& text);
    RelayView* PlaceView(const RelayPlayerPtr& owner, wire::relay::View);
    void RemoveView(std::int32_t playerNumber);
    template <class... P, class... A> void Announce(void (RelayListener::*notice)(P...), const A&... arguments);

    OpenLine openLine;
    std::unique_ptr<Line> line;
    int linesDropped = 0;
    std::string address, region, token, account;
    RelayState state = RelayState::Disconnected;
    RelayCause lastCause = RelayCause::none;
    bool isAnnouncing = false;  // still calling the listeners; the link is ready afterwards
    Operation operation{};
    std::optional<Time> waitingSince;  // for the answer to what is under way

    std::unique_ptr<RelayRoom> room;
    std::unique_ptr<RelayRoom> heldRoom;  // its seat waits for this client's return
    bool isSeatLost = false;
    RelayPlayerPtr me, sender;
    std::deque<Sent> underWay;  // writes that the relay has not confirmed, oldest first
    int flagWrites = 0;
    wire::relay::RoomFlags relayFlags;

    std::vector<std::pair<std::string, MakeView>> viewTemplates;
    std::vector<std::pair<std::int32_t, engine::Ref<RelayView>>> views;  // by player number
    std::int32_t viewsMade = 0;

    std::vector<RelayListener*> listeners;
};

}  // namespace online
