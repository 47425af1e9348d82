// A room: its seats in the order in which they were taken, its master client, its properties.
//
// Everything here tells the players at once, so that all of them see one order of events. Whether somebody may
// enter at all is the hall's to decide.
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
    Line* line = nullptr;  // none while the seat is held for a player whose line broke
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
    // Room for all of these who are not in yet, beside the places kept for others.
    bool HasPlaceFor(const std::vector<std::string>& userIds, Time now) const;
    Seat* Find(std::int32_t number) const;
    Seat* FindUser(std::string_view userId) const;
    const wire::Value* Column(std::string_view name) const;  // none when the lobby does not list it

    // Coming and going.
    void Enter(Line&, bool isCreated, Time now);
    // As long as the one who expects them is there.
    void KeepPlaces(const std::vector<std::string>& userIds, std::int32_t forSeat, Time until);
    void Return(Line&, Seat&);
    void Leave(Seat&);            // gives the seat up
    bool IsRemoved(std::string_view userId) const;
    bool HasHadEnoughOf(const std::string& userId) const;  // who comes and goes keeps strangers' matches from beginning
    void Break(Seat&, Time now);  // holds it, if the room holds seats
    void GiveUpOverdue(Time now);  // also whoever never says who he is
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
    bool MayCallHimself(const Seat&, const wire::Changes&) const;

    wire::relay::RoomFlags flags;
    wire::Properties properties;
    std::vector<std::string> listed, guestKeys;
    std::vector<std::unique_ptr<Seat>> seats;
    struct KeptPlace {
        std::int32_t forSeat = 0;
        Time until;
    };
    std::map<std::string, KeptPlace> keptPlaces;  // by whom they wait for
    std::map<std::string, int> timesLeft;         // by who has gone again
    std::int32_t master = 0, lastNumber = 0;
    std::pair<std::int32_t, bool> lead;  // at the last look: who was the master client, and whether the room was open
    Time leadsSince;
    bool isRanked = false;
};

}  // namespace services::relay
