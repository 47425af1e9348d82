/*
 * Connects the words that clients broadcast with calls on the waiting room. Listen() ties each
 * word to a handler, and the senders below use the same words, so a change of spelling has to be
 * made in both places. A sender changes nothing by itself: its own client acts when the message
 * comes back, like the others.
 */
#include "screens/lobby/room/RoomCall.h"

#include "foundation/scene/Manager.h"
#include "match/event/Broadcast.h"
#include "screens/lobby/party/NakamaMatchMakingHandle.h"
#include "screens/lobby/room/WaitingRoom.h"

namespace Broadcast = EventRenderManager::Broadcast;

namespace {

constexpr const char* playingID = "playingID";

// The state is checked when a word arrives, not when it is added. After StartArena() has set
// arenaloading, a late "lobby_refresh" or "kick" does nothing. The handler keeps a plain
// reference, so the room has to outlive it.
void Hear(WaitingRoom& room, const std::string& word, std::function<void(WaitingRoom&, const std::string& playingID)> act) {
    Broadcast::Add(word, &room, [&room, act = std::move(act)](const Service::Formula& f) {
        if (Manager::gameState == Manager::GameState::waitingroom && room.IsHere()) act(room, f[playingID].Text);
    });
}

}  // namespace

void RoomCall::Listen(WaitingRoom& room) {
    Hear(room, "already", [](WaitingRoom& r, auto&) { r.start.Already(); });
    Hear(room, "startarena", [](WaitingRoom& r, auto&) { r.start.StartArena(); });
    Hear(room, "lobby_refresh", [](WaitingRoom& r, auto&) {
        if (r.IsRush()) return;  // a party on its way waits for all by itself
        if (!NakamaMatchMakingHandle::Get().IsSearching()) r.start.ClearNotPlayerReady();  // its search ends when its members change
        r.lobbySeat->UpdateSeat();
    });
    Hear(room, "kick", [](WaitingRoom& r, const std::string& id) { r.Kick(id); });
    Hear(room, "updateSeat", [](WaitingRoom& r, const std::string& id) { r.lobbySeat->UpdateSeat(id); });
    // Once "already" has been handled, IsSearching() is false and a later cancel is dropped.
    // Otherwise the start is called off first, and then the update shows the interface again.
    Hear(room, "cancelmatching", [](WaitingRoom& r, auto&) {
        if (!r.start.IsSearching()) return;  // too late, or there is no such button
        if (r.roomEvent.OnStopMatchMaking) r.roomEvent.OnStopMatchMaking();
        r.start.ClearNotPlayerReady();
        r.start.OnReadyUpdate();
    });
    Hear(room, "updateroom", [](WaitingRoom& r, auto&) { r.RefreshHeaderBar(); });
}

void RoomCall::Already() { Broadcast::Call("already"); }
void RoomCall::StartArena() { Broadcast::Call("startarena"); }
// Other clients may call this freely, as they do at each registration; only the host's call sends
// anything.
void RoomCall::RefreshInterface() {
    if (WaitingRoom::IsHost()) Broadcast::Call("lobby_refresh");
}
void RoomCall::Kick(const std::string& id) { Broadcast::Call("kick", Service::Formula(playingID, id)); }
void RoomCall::UpdateSeat(const std::string& id) { Broadcast::Call("updateSeat", Service::Formula(playingID, id)); }
void RoomCall::CancelMatching() { Broadcast::Call("cancelmatching"); }
void RoomCall::UpdateRoom() { Broadcast::Call("updateroom"); }
