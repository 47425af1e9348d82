// A room: its seats in the order in which they were taken, its master client, its properties.
//
// Every change is announced at once, so that all players see events in one order. The hall decides who may enter.
#pragma once
#include <map>
#include <memory>

#include "services/relay/Line.h"

namespace services::relay {

struct Seat {
    std::int32_t number = 0;
    std::string userId;
    wire::Properties properties;
    wire::relay::View view;
    Line* line = nullptr;  // none while the seat is held for a player whose connection broke
    Time heldUntil, since;
};

class Room {
public:
    Room(std::int64_t id, wire::relay::RoomOptions);

    const std::int64_t id;
    const std::string name;
    const std::int32_t maxPlayers;
    const wire::relay::Lobby lobby;

    const wire::relay::RoomFlags& Flags() const { return flags; }
    const std::vector<std::unique_ptr<Seat>>& Seats() const { return seats; }
    std::int32_t Master() const { return master; }
    // Whether all of these who are not in yet find a place, beside the places kept for others.
    bool HasPlaceFor(const std::vector<std::string>& userIds, Time now) const;
    Seat* Find(std::int32_t number) const;
    Seat* FindUser(std::string_view userId) const;
    const wire::Value* Column(std::string_view name) const;  // none when the lobby does not list it

    // Coming and going.
    void Enter(Line&, bool isCreated, Time now);
    // Only while the player who expects them is in the room.
    void KeepPlaces(const std::vector<std::string>& userIds, std::int32_t forSeat, Time until);
    void Return(Line&, Seat&);
    void Leave(Seat&);            // gives the seat up
    bool IsRemoved(std::string_view userId) const;
    bool HasHadEnoughOf(const std::string& userId) const;  // a player who keeps leaving stops others' matches from beginning
    void Break(Seat&, Time now);  // holds it, if the room holds seats
    void GiveUpOverdue(Time now);  // also seats of players who never set their id
    void LetTheNextLead(Time now);

    // What a player does. Each is answered with an echo.
    void Write(Line&, const wire::Changes&);
    void WritePlayer(Line&, const wire::Changes&);
    void WriteFlags(Line&, const wire::relay::WriteFlags&);
    void Call(Line&, wire::relay::Call&&);
    void AddView(Line&, const wire::relay::View&);

private:
    void TellAll(const wire::relay::Notice&, const Line* except = nullptr);
    void TellState(Line&, bool isCreated);
    void SendAway(Seat&);
    void SendRemovedAway();
    std::int32_t NextMaster() const;
    bool MayWrite(const Seat&, std::string_view key) const;
    bool MayTakeId(const Seat&, const wire::Changes&) const;

    wire::relay::RoomFlags flags;
    wire::Properties properties;
    std::vector<std::string> listed, guestKeys;
    std::vector<std::unique_ptr<Seat>> seats;
    struct KeptPlace {
        std::int32_t forSeat = 0;
        Time until;
    };
    std::map<std::string, KeptPlace> keptPlaces;  // by the user id that each is kept for
    std::map<std::string, int> timesLeft;         // how often each user has left, by user id
    std::int32_t master = 0, lastNumber = 0;
    std::pair<std::int32_t, bool> lead;  // at the last check: the master client, and whether the room was open
    Time leadsSince;
    bool isRanked = false;
};

}  // namespace services::relay
