// Access to the room's shared values while the game is connected to the relay. Offline there is none, and values stay local.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "online/RelayRoom.h"

enum class GetStyle { Diff, RealTime, Stock };  // the newer copy; the room's; this client's

struct RoomLine {
    virtual ~RoomLine() = default;
    virtual bool InRoom() const = 0;
    virtual bool IsHost() const = 0;
    virtual std::int32_t MasterNumber() const = 0;  // of the player who hosts
    virtual online::RelayPlayerPtr Me() const = 0;
    virtual std::vector<online::RelayPlayerPtr> Players() const = 0;
    std::int32_t PlayerCount() const { return std::int32_t(Players().size()); }
    virtual std::int64_t Time() const { return 0; }  // seconds by the room's clock, which is the same for everybody
    virtual void SetVisible(bool) {}  // in the list of open rooms
    virtual void TellPlayerID(const std::string&) = 0;  // the name under which this player's values are stored in the room
    static std::string PlayerIDOf(const online::RelayPlayerPtr& p) {
        const online::Value* id = p->properties.Find("playerID");
        return id ? id->text : std::string();
    }
    virtual const online::Value* Read(std::string_view key, GetStyle) const = 0;  // null when there is none
    virtual void Write(std::string_view key, const online::Value&) = 0;           // for everybody
    virtual void Show(std::string_view key, const online::Value&) = 0;            // only in this client's copy

    // What the others have written so far, and taking it over where this client has worked out something else.
    using Values = std::map<std::string, online::Value, std::less<>>;
    virtual Values Written() const = 0;
    virtual bool TakeOver(const Values&) = 0;  // true: there was a difference
};
