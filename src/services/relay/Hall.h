// The hall of rooms: who is connected, which rooms there are, who may enter which.
//
// It uses no sockets and no clock. The owner of the connections hands in packets as they come and calls Step() a few times a second;
// answers go out through Lines. One thread at a time.
//
//     hall.Open(7, userId, now);           // the token has been checked
//     hall.Receive(7, packet, now);
//     hall.Lost(7, now);                   // the connection broke
#pragma once
#include <deque>
#include <functional>
#include <queue>
#include <random>
#include <unordered_map>

#include "services/Taken.h"
#include "services/relay/Room.h"

namespace services::relay {

struct HallLimits {
    std::size_t lines = 10'000, rooms = 10'000;
    std::size_t wrongNames = 20;  // that one player may try in a minute, to enter or to make a room: room codes are short
};

class Lines {
public:
    virtual ~Lines() = default;
    virtual void Send(LineId, std::string packet) = 0;
    // Sends what is under way and closes; the hall has forgotten the line already.
    virtual void Close(LineId) = 0;
};

class Hall {
public:
    explicit Hall(Lines& lines, HallLimits limits = {}) : out(lines), limits(limits) {}

    // Both sides send something every beat; a line that is silent for longer than `silence` is lost.
    static constexpr std::chrono::seconds beat{2}, silence{6};

    void Open(LineId, std::string userId, Time now);
    // Handles a packet, or as much of it as one player may ask for while others wait. Hand in the rest later.
    Taken Receive(LineId, std::string_view packet, Time now, double share = 1e9);
    void Lost(LineId, Time now);
    void Step(Time now);

    // For operators. A line held silent stays open but sends and receives nothing.
    std::size_t LineCount() const { return open.size(); }
    const std::unordered_map<std::int64_t, std::unique_ptr<Room>>& Rooms() const { return rooms; }
    void Dismiss(std::string_view userId, wire::relay::Cause, Time now);
    void DismissAll(wire::relay::Cause, Time now);
    void BreakLines(std::string_view userId, Time now);
    void HoldSilent(std::string_view userId, bool isSilent);  // an empty id: all players

    // Hears every operation and refusal: user id, operation, outcome.
    std::function<void(std::string_view userId, std::string_view operation, std::string_view outcome)> log;

private:
    using Answer = std::pair<wire::relay::Code, std::string>;

    void Handle(Line&, wire::relay::Hello&&);
    void Handle(Line&, wire::relay::CreateRoom&&);
    void Handle(Line&, wire::relay::JoinRoom&&);
    void Handle(Line&, wire::relay::JoinRandomRoom&&);
    void Handle(Line&, wire::relay::LeaveRoom&&);
    void Handle(Line&, wire::relay::WriteRoom&&);
    void Handle(Line&, wire::relay::WritePlayer&&);
    void Handle(Line&, wire::relay::WriteFlags&&);
    void Handle(Line&, wire::relay::Call&&);
    void Handle(Line&, wire::relay::AddView&&);

    Room* FindByName(std::string_view name, bool isOpen) const;
    Answer EnterExisting(Line&, Room*);
    Answer Create(Line&, wire::relay::RoomOptions&&);
    void Report(Line&, wire::relay::Operation, const Answer&);
    bool Return(Line&, const wire::relay::Hello&);
    void EndLines(std::string_view userId, wire::relay::Cause, const Line* except = nullptr);  // gives up all of the player's seats too
    bool HasTriedTooOften(std::string_view userId);

    void Dismiss(Line&, wire::relay::Cause);
    void Forget(Line&);
    void Erase(LineId);
    void EndIfEmpty(Room&);
    void Flush();
    void SweepRooms();  // gives up seats whose time is over, and ends empty rooms
    void Log(const Line&, std::string_view operation, std::string_view outcome) const;

    Lines& out;
    HallLimits limits;
    Time now, stepped, sweptRooms;
    std::unordered_map<LineId, std::unique_ptr<Line>> open;
    std::unordered_multimap<std::string_view, Line*> linesOf;    // by user id
    std::unordered_multimap<std::string, std::int64_t> heldFor;  // the rooms in which a seat is or was held, by user id
    // When each line has to be checked next: thousands of them are quiet for seconds.
    std::priority_queue<std::pair<Time, LineId>, std::vector<std::pair<Time, LineId>>, std::greater<>> looks;
    std::unordered_map<std::int64_t, std::unique_ptr<Room>> rooms;
    std::unordered_map<std::string, std::deque<Time>> wrongNames;  // tried in the last minute, by user id
    std::vector<Line*> due;
    std::int64_t lastRoom = std::random_device{}();  // after a restart nobody returns into a stranger's room
};

}  // namespace services::relay
