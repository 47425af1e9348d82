// The client of the game server's realtime socket: notifications, the party, the matchmaker.
//
//     socket.onNotification = [](const wire::game::Notification& n) { ... };   // handlers are set once
//     socket.Open();                                                     // after signing in
//     socket.CreateParty({.max = 2}, {});                                // the party comes as an event
//
// Events are handed out inside Receive(), in order. A broken connection is reopened until Close(), and missed events follow. Calls
// without a connection fail.
#pragma once
#include <chrono>
#include <functional>
#include <map>

#include "online/KeptLine.h"
#include "wire/Realtime.h"

namespace online {

class GameSocket {
public:
    using Time = std::chrono::steady_clock::time_point;
    using Done = std::function<void(const wire::game::Failure*)>;  // null: nothing failed

    // Calls findToken for each new connection, since the token changes.
    GameSocket(Network&, ServerAddress, std::function<std::string()> findToken);

    void Open(bool appearOnline = false);
    void Close();
    bool IsOpen() const { return isOpen; }

    // Call both once a frame.
    void Receive(Time now = std::chrono::steady_clock::now());
    void Flush();

    std::function<void(bool isOpen)> onLine;
    std::function<void(const wire::game::Notification&)> onNotification;
    std::function<void(const wire::game::Party&)> onParty;
    std::function<void(const wire::game::PartyPresence&)> onPartyPresence;
    std::function<void(const wire::game::PartyTicket&)> onPartyTicket;
    std::function<void(const wire::game::PartyRequest&)> onPartyRequest;
    std::function<void(const wire::game::PartyData&)> onPartyData;
    std::function<void(const wire::game::Matched&)> onMatched;
    std::function<void(const wire::game::ChatRoom&)> onChatRoom;
    std::function<void(const wire::game::ChatPresence&)> onChatPresence;
    std::function<void(const wire::game::ChatMessage&)> onChatMessage;

    // The party. If it is not open, its creator has to accept each player who asks to join.
    void CreateParty(const wire::game::PartyCreate& in, Done done) { Call("partyCreate", core::ToJson(in), std::move(done)); }
    void JoinParty(const wire::game::PartyJoin& in, Done done) { Call("partyJoin", core::ToJson(in), std::move(done)); }
    void AcceptIntoParty(const wire::game::PartyAccept& in, Done done) { Call("partyAccept", core::ToJson(in), std::move(done)); }
    void SendToParty(const wire::game::PartySend& in, Done done) { Call("partySend", core::ToJson(in), std::move(done)); }
    void LeaveParty(Done done) { Call("partyLeave", "{}", std::move(done)); }

    // The matchmaker, for the whole party or alone.
    void EnterMatchmaker(const wire::game::MatchmakerEnter& in, Done done) { Call("matchmakerEnter", core::ToJson(in), std::move(done)); }
    void LeaveMatchmaker(Done done) { Call("matchmakerLeave", "{}", std::move(done)); }

    void JoinChat(const wire::game::ChatJoin& in, Done done) { Call("chatJoin", core::ToJson(in), std::move(done)); }
    void LeaveChat(const wire::game::ChatLeave& in, Done done) { Call("chatLeave", core::ToJson(in), std::move(done)); }
    void WriteChat(const wire::game::ChatSend& in, Done done) { Call("chatSend", core::ToJson(in), std::move(done)); }
    void SetStatus(const wire::game::Status& in, Done done) { Call("status", core::ToJson(in), std::move(done)); }

private:
    LineSettings FindSettings() const;
    void Lose();
    void Read(const std::string&);
    void Call(std::string name, std::string data, Done);
    void Take(const wire::game::SocketMessage&);
    template <class T> void HandOut(const wire::game::SocketMessage&, const std::function<void(const T&)>&);

    std::function<std::string()> findToken;
    KeptLine line;
    bool isOpen = false, isShown = false;
    std::int64_t lastCall = 0, lastEvent = 0;
    std::map<std::int64_t, Done> unanswered;
};

}  // namespace online
