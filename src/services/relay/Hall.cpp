/*
 * Keeps the connected players and their rooms, and turns packets into notices. Receive reads one
 * request after another and hands each to the Handle overload for its type. That one decides
 * whether the request is allowed and calls the room, which writes notices into the outgoing text
 * of the lines concerned. Flush sends these at the end of an entry point, so the effects of one
 * packet leave together, and then closes lines that are ending. Callers pass in the time, which
 * the private methods read from `now`. Step finds silent lines through a queue of due checks and
 * sweeps the rooms.
 */
#include "services/relay/Hall.h"

#include <algorithm>

#include "core/Utf8.h"
#include "services/relay/Filter.h"

namespace services::relay {

using namespace wire::relay;

namespace {

constexpr std::chrono::seconds placesKept{30}, longestStep{1};
constexpr std::chrono::milliseconds betweenSweeps{200};
constexpr double guestBytesOfRequest = 256;
constexpr std::size_t maxNameLetters = 64, maxListed = 64, maxCallName = 64;

// A request for a room searches all of them, and a player who enters one is sent everything in it.
double CostOf(const Request& r, std::size_t bytesTold) {
    const bool isSearch =
        std::holds_alternative<CreateRoom>(r) || std::holds_alternative<JoinRoom>(r) || std::holds_alternative<JoinRandomRoom>(r);
    // A join that brings 128 KiB of notices costs 20 + 2 = 22, a small write about 1.
    return (isSearch ? 20 : 1) + double(bytesTold) / (64 << 10);
}

std::size_t CountLetters(std::string_view utf8) {
    // Bytes of the form 10xxxxxx continue a character in UTF-8, so "é" with its two bytes counts
    // once. Broken UTF-8 isn't noticed here, which is why MistakeIn also asks IsUtf8.
    return std::size_t(std::count_if(utf8.begin(), utf8.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}

std::string_view MistakeIn(const RoomOptions& o) {
    if (o.name.empty() || CountLetters(o.name) > maxNameLetters || !core::IsUtf8(o.name)) return "a room's name has 1 to 64 characters";
    if (o.maxPlayers < 1 || o.maxPlayers > maxPlayers) return "a room has 1 to 16 players";
    if (o.holdMs < 0 || o.holdMs > maxHoldMs) return "a seat is held for 5 minutes at most";
    if (o.listed.size() > maxListed) return "too many listed properties";
    if (o.guestKeys.size() > maxListed) return "too many keys for guests";
    // The room doesn't exist yet, so its first properties are judged as changes to an empty set.
    // An empty result means no mistake.
    return wire::Properties().Refusal(o.properties, wire::roomLimits);
}

}  // namespace

// ---- Connections ----

void Hall::Open(LineId id, std::string userId, Time at) {
    now = at;
    auto& line = open[id] = std::make_unique<Line>();
    line->id = id;
    line->userId = std::move(userId);
    // The key is a view into line->userId: that text must be in place first and stay unchanged
    // until Erase has taken the entry out.
    linesOf.emplace(line->userId, line.get());
    line->heard = line->told = now;
    line->due = &due;
    looks.emplace(now + beat, id);
    // The new line counts already: with a limit of 10,000 the 10,001st gets a goodbye, which Flush
    // sends before it closes the line.
    if (open.size() > limits.lines) Dismiss(*line, Cause::serverFull);
    Flush();
}

Taken Hall::Receive(LineId id, std::string_view packet, Time at, double share) {
    now = at;
    const auto found = open.find(id);
    // A line held silent isn't marked as heard, so Step loses it once the silence has lasted too
    // long. Its packets are swallowed whole.
    if (found == open.end() || found->second->isSilent) return {packet.size()};
    Line& line = *found->second;
    line.heard = now;
    Taken taken{.requests = packet.empty() ? 1.0 : 0.0};
    wire::BinaryReader reader(packet);
    std::size_t left = packet.size();
    try {
        // The share is checked before each request, so the last one may exceed it: with 45 of 50
        // used, a join for 20 still runs whole. What is left unread is for the caller to hand in
        // again.
        while (!reader.IsAtEnd() && !line.isEnding && taken.requests < share) {
            Request request;
            reader.Read(request);
            // Equal means either a second hello, or another request before the first one.
            if (line.isGreeted == std::holds_alternative<Hello>(request)) throw wire::Malformed("a line begins with one hello");
            // Handlers only append to outgoing, and Flush comes after the loop, so the growth
            // measured below is what this request brought the player.
            const std::size_t toldBefore = line.outgoing.size(), leftBefore = left;
            left = reader.Left();
            std::visit([&](auto& r) { Handle(line, std::move(r)); }, request);
            taken.requests += CostOf(request, line.outgoing.size() - toldBefore);
            // What a guest sends goes to all others, whose connections may be slow.
            if (line.room && line.room->Master() != line.seat) taken.requests += double(leftBefore - left) / guestBytesOfRequest;
        }
    } catch (const wire::Malformed& e) {
        Log(line, "read", e.what());
        Dismiss(line, Cause::malformed);
    }
    // Must be worked out before Flush, which may destroy the line. The rest of an ending line's
    // packet counts as taken, so that nobody hands it in again.
    taken.bytes = line.isEnding ? packet.size() : packet.size() - reader.Left();
    Flush();
    return taken;
}

void Hall::Lost(LineId id, Time at) {
    now = at;
    const auto found = open.find(id);
    if (found == open.end()) return;
    Log(*found->second, "line", "lost");
    Forget(*found->second);
    // Flush would otherwise follow a pointer to a destroyed line.
    std::erase(due, found->second.get());
    Erase(id);
    Flush();
}

void Hall::Step(Time at) {
    // The first call has no predecessor and counts as no pause. After a stop of 10 s, without the
    // correction below, each line would seem silent beyond the 6 s allowed.
    const auto pause = stepped == Time() ? Time::duration() : at - stepped;
    stepped = now = at;
    // The server itself stood still, in a debugger say: what players sent meanwhile is still unread.
    if (pause > longestStep)
        for (auto& [id, line] : open) line->heard += pause;

    std::vector<LineId> silent;
    // Each open line has one entry here, put back after its check; the entry of a closed line is
    // dropped when its time comes.
    while (!looks.empty() && looks.top().first <= now) {
        const LineId id = looks.top().second;
        looks.pop();
        const auto found = open.find(id);
        if (found == open.end()) continue;
        Line& line = *found->second;
        if (now - line.heard > silence) {
            silent.push_back(id);
            continue;
        }
        // Notices sent by Flush count as a sign of life too, so an empty packet goes only to lines
        // that were told nothing for a beat.
        if (now - line.told >= beat && !line.isSilent) {
            line.told = now;
            out.Send(id, {});
        }
        // The next look is at whichever comes first, the next beat or the first tick at which the
        // silence is too long: for a line heard and told at 0 s, that is 2 s. A silent line's
        // `told` may stand still, so it counts from now; otherwise the entry could be due again at
        // once and the loop wouldn't end.
        looks.emplace(std::min((line.isSilent ? now : line.told) + beat, line.heard + silence + Time::duration(1)), id);
    }
    for (const LineId id : silent) {
        Lost(id, now);
        out.Close(id);
    }
    if (now - sweptRooms >= betweenSweeps) SweepRooms();
    Flush();
}

void Hall::SweepRooms() {
    sweptRooms = now;
    std::vector<Room*> empty;
    for (auto& [id, room] : rooms) {
        room->GiveUpOverdue(now);
        room->LetTheNextLead(now);
        if (room->Seats().empty()) empty.push_back(room.get());
    }
    // Only now, since this erases from the map that the loop above walks through.
    for (Room* room : empty) EndIfEmpty(*room);
    std::erase_if(heldFor, [&](const auto& held) {
        const auto room = rooms.find(held.second);
        const Seat* seat = room == rooms.end() ? nullptr : room->second->FindUser(held.first);
        return !seat || seat->line;
    });
    std::erase_if(wrongNames,
                  [&](const auto& tries) { return tries.second.empty() || tries.second.back() + std::chrono::minutes(1) <= now; });
}

// Says goodbye once and parts the line from its room, but leaves it in `open` until the next
// Flush. Callers can therefore go on looping over `open` or `linesOf`.
void Hall::Dismiss(Line& line, Cause cause) {
    if (line.isEnding) return;
    Log(line, "dismiss", core::NameOf(cause));
    line.Tell(Goodbye{cause});
    line.isEnding = true;
    Forget(line);
}

void Hall::Dismiss(std::string_view userId, Cause cause, Time at) {
    now = at;
    // Unlike DismissAll, this gives up the player's seats at once, even where the room would hold
    // them.
    EndLines(userId, cause);
    Flush();
}

void Hall::DismissAll(Cause cause, Time at) {
    now = at;
    for (auto& [id, line] : open) Dismiss(*line, cause);
    Flush();
}

void Hall::BreakLines(std::string_view userId, Time at) {
    std::vector<LineId> broken;
    const auto [first, last] = linesOf.equal_range(userId);
    // Lost erases from linesOf, so the ids are copied before the first one goes.
    std::for_each(first, last, [&](const auto& entry) { broken.push_back(entry.second->id); });
    for (const LineId id : broken) {
        Lost(id, at);
        out.Close(id);
    }
}

void Hall::HoldSilent(std::string_view userId, bool isSilent) {
    for (auto& [id, line] : open)
        if (userId.empty() || line->userId == userId) line->isSilent = isSilent;
}

// The room goes on without this line; its seat may be held.
void Hall::Forget(Line& line) {
    // Kept in a local since Break clears line.room. EndIfEmpty must come last, as it may destroy
    // the room.
    Room* room = line.room;
    if (!room) return;
    room->Break(*room->Find(line.seat), now);
    if (room->Flags().holdMs) heldFor.emplace(line.userId, room->id);
    line.room = nullptr;
    EndIfEmpty(*room);
}

void Hall::Erase(LineId id) {
    const auto found = open.find(id);
    const auto [first, last] = linesOf.equal_range(found->second->userId);
    // The entry's key points into the line, so it goes before the line does. The id must be open.
    linesOf.erase(std::find_if(first, last, [&](const auto& entry) { return entry.second == found->second.get(); }));
    open.erase(found);
}

void Hall::EndIfEmpty(Room& room) {
    if (room.Seats().empty()) rooms.erase(room.id);
}

void Hall::Flush() {
    std::vector<Line*> lines;
    // Tell lists a line only when its outgoing text is empty, so list and text are both emptied
    // here; otherwise a later Tell would not list the line again.
    lines.swap(due);
    for (Line* line : lines) {
        line->told = now;
        std::string packet;
        packet.swap(line->outgoing);
        if (!line->isSilent) out.Send(line->id, std::move(packet));
        // Whatever sets isEnding also tells the line something, so an ending line is in the list
        // and is closed here.
        if (line->isEnding) {
            const LineId id = line->id;
            Erase(id);
            out.Close(id);
        }
    }
}

void Hall::Log(const Line& line, std::string_view operation, std::string_view outcome) const {
    if (log) log(line.userId, operation, outcome);
}

void Hall::Handle(Line& line, Hello&& hello) {
    if (hello.version != wire::relay::version) throw wire::Malformed("another version of the game");
    line.isGreeted = true;
    Log(line, "line", "open");
    line.Tell(Welcome{line.userId});
    // An account has one connection: the newest.
    if (!hello.room || Return(line, hello)) return EndLines(line.userId, Cause::takenOver, &line);
    Report(line, Operation::rejoin, {Code::noSuchRoom, "the seat is no longer held"});
    line.isEnding = true;
}

// Gives the player the seat back, even if the old connection has not been found dead yet.
bool Hall::Return(Line& line, const Hello& hello) {
    const auto room = rooms.find(hello.room);
    Seat* seat = room == rooms.end() ? nullptr : room->second->Find(hello.seat);
    if (!seat || seat->userId != line.userId) return false;
    if (Line* old = seat->line) {
        // Cut apart first, so that Dismiss finds no room to leave and the seat passes on unbroken.
        old->room = nullptr;
        seat->line = nullptr;
        Dismiss(*old, Cause::takenOver);
    }
    room->second->Return(line, *seat);
    Log(line, "rejoin", "done");
    return true;
}

void Hall::EndLines(std::string_view userId, Cause cause, const Line* except) {
    const auto [first, last] = linesOf.equal_range(userId);
    for (auto entry = first; entry != last; ++entry) {
        Line& line = *entry->second;
        if (&line == except) continue;
        if (Room* room = line.room) {
            // Leaving before Dismiss gives up the seat even in a room that holds seats. Leave also
            // clears line.room, so Forget has nothing left to do.
            room->Leave(*room->Find(line.seat));
            EndIfEmpty(*room);
        }
        Dismiss(line, cause);
    }
    const auto [firstHeld, lastHeld] = heldFor.equal_range(std::string(userId));
    for (auto held = firstHeld; held != lastHeld; ++held) {
        const auto room = rooms.find(held->second);
        Seat* seat = room == rooms.end() ? nullptr : room->second->FindUser(userId);
        // After Return the seat has the new line, and the player keeps it.
        if (!seat || seat->line) continue;
        room->second->Leave(*seat);
        EndIfEmpty(*room->second);
    }
    heldFor.erase(firstHeld, lastHeld);
}

// ---- Entering and leaving rooms ----

void Hall::Report(Line& line, Operation operation, const Answer& answer) {
    Log(line, core::NameOf(operation), answer.first == Code::done ? "done" : answer.second);
    // Success needs no notice here: Room::TellState has sent Joined by then.
    if (answer.first != Code::done) line.Tell(Refused{operation, answer.first, answer.second});
}

void Hall::Handle(Line& line, CreateRoom&& request) {
    const Operation operation = request.orJoin ? Operation::joinOrCreate : Operation::create;
    if (HasTriedTooOften(line.userId)) return Report(line, operation, {Code::tooMuch, "too many names, wait a minute"});
    wrongNames[line.userId].push_back(now);  // making a room tells whether the name was taken
    Room* standing = FindByName(request.options.name, true);
    if (standing && request.orJoin) return Report(line, operation, EnterExisting(line, standing));
    if (standing) return Report(line, operation, {Code::nameTaken, "a room of this name exists"});
    Report(line, operation, Create(line, std::move(request.options)));
}

void Hall::Handle(Line& line, JoinRoom&& request) {
    if (HasTriedTooOften(line.userId)) return Report(line, Operation::join, {Code::tooMuch, "too many wrong names, wait a minute"});
    Room* room = FindByName(request.name, true);
    if (!room && FindByName(request.name, false)) return Report(line, Operation::join, {Code::closed, "the room is closed"});
    if (room) return Report(line, Operation::join, EnterExisting(line, room));
    // Only a name that no room has counts as a try; a closed or full room doesn't.
    wrongNames[line.userId].push_back(now);
    Report(line, Operation::join, {Code::noSuchRoom, "no room of this name"});
}

void Hall::Handle(Line& line, JoinRandomRoom&& request) {
    try {
        const Filter filter(request.filter);
        std::vector<std::string> group = std::move(request.expectedUsers);
        if (group.size() > std::size_t(maxPlayers)) throw std::invalid_argument("too many expected players");
        std::erase(group, line.userId);
        // The player comes last, so that pop_back below leaves just the others, for whom places
        // are kept. Until then the whole group counts: a room with 4 places and 2 seats taken
        // isn't offered to a group of 3.
        group.push_back(line.userId);
        Room* best = nullptr;
        for (auto& [id, room] : rooms) {
            const bool isOffered = room->Flags().isOpen && room->Flags().isVisible && room->lobby == request.lobby &&
                                   room->maxPlayers == request.maxPlayers && room->HasPlaceFor(group, now);
            if (!isOffered || room->IsRemoved(line.userId) || room->HasHadEnoughOf(line.userId)) continue;
            if (!filter.Matches([&](std::string_view c) { return room->Column(c); })) continue;
            // The fullest first, then the oldest.
            const auto rank = [](const Room& r) { return std::pair(r.Seats().size(), -r.id); };
            // Ids count up, so the negated one favours the older: of two rooms with 3 seats each,
            // (3, -7) beats (3, -9).
            if (!best || rank(*room) > rank(*best)) best = room.get();
        }
        if (!best && request.orCreate) return Handle(line, CreateRoom{.options = std::move(*request.orCreate)});
        if (!best) return Report(line, Operation::joinRandom, {Code::noneFound, "no room fits"});
        const Answer answer = EnterExisting(line, best);
        group.pop_back();
        if (answer.first == Code::done) best->KeepPlaces(group, line.seat, now + placesKept);
        Report(line, Operation::joinRandom, answer);
    } catch (const std::invalid_argument& e) {
        Report(line, Operation::joinRandom, {Code::notAllowed, e.what()});
    }
}

void Hall::Handle(Line& line, LeaveRoom&& request) {
    // Copied for the answer, which is sent even to a player who is in no room.
    const std::int32_t seat = line.seat;
    if (Room* room = line.room) {
        room->Leave(*room->Find(seat));
        EndIfEmpty(*room);
    }
    line.seat = 0;
    Log(line, request.isCalledOff ? "callOff" : "leave", "done");
    line.Tell(Left{seat});
}

// A name is taken until its room is closed, since friends find each other by it.
Room* Hall::FindByName(std::string_view name, bool isOpen) const {
    // At most one open room has a given name: Create is reached only if there is none, and a
    // closed room can't reopen beside an open namesake.
    for (auto& [id, room] : rooms)
        if (room->name == name && room->Flags().isOpen == isOpen) return room.get();
    return nullptr;
}

Hall::Answer Hall::EnterExisting(Line& line, Room* room) {
    if (line.room) return {Code::notAllowed, "already in a room"};
    if (!room->Flags().isOpen || room->IsRemoved(line.userId)) return {Code::closed, "the room is closed"};
    if (!room->HasPlaceFor({line.userId}, now)) return {Code::full, "the room is full"};
    room->Enter(line, false, now);
    return {};
}

Hall::Answer Hall::Create(Line& line, RoomOptions&& options) {
    if (line.room) return {Code::notAllowed, "already in a room"};
    if (const std::string_view mistake = MistakeIn(options); !mistake.empty()) return {Code::notAllowed, std::string(mistake)};
    if (rooms.size() >= limits.rooms) return {Code::tooMuch, "the server is full"};
    const std::int64_t id = ++lastRoom;
    (rooms[id] = std::make_unique<Room>(id, std::move(options)))->Enter(line, true, now);
    return {};
}

bool Hall::HasTriedTooOften(std::string_view userId) {
    const auto tries = wrongNames.find(std::string(userId));
    if (tries == wrongNames.end()) return false;
    std::erase_if(tries->second, [&](Time t) { return t + std::chrono::minutes(1) <= now; });
    // With a limit of 20, the 21st try within a minute is refused. An entry left empty goes in
    // SweepRooms.
    return tries->second.size() >= limits.wrongNames;
}

// ---- Inside a room ----

static Echo NotInRoom(const wire::Changes& changes) {
    Echo echo{.refusal = "not in a room"};
    for (const wire::Change& c : changes) echo.missing.push_back(c.key);
    return echo;
}

void Hall::Handle(Line& line, WriteRoom&& request) {
    if (line.room) line.room->Write(line, request.changes);
    else line.Tell(NotInRoom(request.changes));
}

void Hall::Handle(Line& line, WritePlayer&& request) {
    if (line.room) line.room->WritePlayer(line, request.changes);
    else line.Tell(NotInRoom(request.changes));
}

void Hall::Handle(Line& line, WriteFlags&& request) {
    if (!line.room) return line.Tell(NotInRoom({}));
    // Only the wish to open is dropped; the other flags are still passed on.
    if (!line.room->Flags().isOpen && FindByName(line.room->name, true)) request.isOpen.reset();  // another has its name by now
    line.room->WriteFlags(line, request);
}

void Hall::Handle(Line& line, Call&& request) {
    if (!line.room) return Log(line, "call", "not in a room");
    if (request.name.size() > maxCallName || request.text.size() > maxCallBytes) return Log(line, "call", "too long");
    if (!core::IsUtf8(request.name) || !core::IsUtf8(request.text)) return Log(line, "call", "no UTF-8");
    line.room->Call(line, std::move(request));
}

void Hall::Handle(Line& line, AddView&& request) {
    if (!line.room) return Log(line, "view", "not in a room");
    // Seat n owns the ids from n * viewsPerPlayer up to, but not including, (n + 1) *
    // viewsPerPlayer.
    if (request.view.id / viewsPerPlayer != line.seat || request.view.templateIndex < 0)
        return Log(line, "view", "not the player's own id");
    line.room->AddView(line, request.view);
}

}  // namespace services::relay
