// The shared values of a room and the events of its match, on their way to everybody.
//
// Before the first turn of a match both are collected and leave together every 0.05 s, values first: a client that receives an
// event has all values that were written before it. From the first turn on everything leaves at once.
//
// Values that every client works out itself are only set in its own copy; the host sends them. A client that becomes the host
// sends those it has.
#pragma once
#include <optional>
#include <set>

#include "foundation/time/Time.h"
#include "match/room/RoomLine.h"
#include "online/RelayLink.h"

class RoomQueue : public RoomLine {
public:
    explicit RoomQueue(online::RelayLink& l) : link(l) {}

    Service::Time::TimeServer roomTime;  // the room's own clock: tells newer values from older ones

    // The room as the match sees it: it stays readable during a reconnect.
    bool InRoom() const override { return Place(); }
    bool IsHost() const override { return link.IsMaster(); }
    std::int32_t MasterNumber() const override { return link.Room() ? link.Room()->master : 0; }
    online::RelayPlayerPtr Me() const override;
    std::vector<online::RelayPlayerPtr> Players() const override;
    std::int64_t Time() const override { return roomTime.UnixTime(); }
    void SetVisible(bool isVisible) override { link.SetVisible(isVisible); }
    void TellPlayerID(const std::string&) override;

    const online::Value* Read(std::string_view key, GetStyle) const override;
    void Write(std::string_view key, const online::Value&) override;
    void Show(std::string_view key, const online::Value&) override;

    void AddRPCQueue(const std::string& name, const std::string& text);

    void SetRealtime();
    void Step(double seconds);               // every frame
    void SendHandle();                       // all that waits
    void CleanCustomPropertiesHandle();      // the room was left
    void OnReturn();                         // back in the room, which has values of its own
    void Remember(const online::RelayRoom& room) { left = room; }  // the player has left it, and can still read its values
    void Forget() { left.reset(); }

    void OnRoomPropertiesUpdate(const online::Changes&);
    Values Written() const override { return written; }
    bool TakeOver(const Values&) override;

private:
    const online::RelayRoom* Place() const {
        return link.Room() ? link.Room() : link.HeldRoom() ? link.HeldRoom() : left ? &*left : nullptr;
    }
    const online::Value* RoomCopy(std::string_view key) const { return InRoom() ? Place()->properties.Find(key) : nullptr; }
    void ShowHere(const online::Change&);  // in this client's copy
    void Send(const online::Changes&);
    void SendWhatIsShown();
    void NoteHost();

    online::RelayLink& link;
    std::optional<online::RelayRoom> left;
    wire::Properties batch, stock;  // what waits; everything this client wrote in this room
    std::int64_t stockTime = 0;               // of its last write
    std::set<std::string, std::less<>> shown;  // worked out here, and not sent
    std::vector<std::string> calls;
    double sinceFlush = 0;
    bool isRealtime = false, wasHost = false;
    Values written;  // the room as the relay has it, whatever is shown here
};
