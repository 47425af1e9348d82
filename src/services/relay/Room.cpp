/*
 * Holds one room: its seats, properties, flags and the choice of the master client. The hall moves
 * lines in and out with Enter, Return, Break and Leave, and passes on what a seated player writes;
 * the room changes its state and tells the connected players through their lines. Seats stand in
 * the order of entering, with numbers that only grow. A seat and its line point to each other, and
 * both pointers are cleared when they part. An emptied room stays until the hall removes it.
 */
#include "services/relay/Room.h"

#include <algorithm>
#include <unordered_set>

#include "wire/RoomValues.h"

namespace services::relay {

using namespace wire::relay;

static constexpr std::chrono::seconds longestSilence{30};  // an honest game has set its id by then
static constexpr std::chrono::seconds longestLead{40};     // an honest host has a match ready in some 20
static constexpr std::chrono::seconds longestStart{55};    // once closed: games wait 45 for a player's island, and give up after 65
static constexpr int mostTimesLeft = 3;

Room::Room(std::int64_t id, RoomOptions options)
    : id(id), name(std::move(options.name)), maxPlayers(options.maxPlayers), lobby(options.lobby),
      flags{options.isOpen, options.isVisible, options.holdMs}, listed(std::move(options.listed)),
      guestKeys(std::move(options.guestKeys)) {
    for (const wire::Change& c : options.properties) properties.Set(c);
}

Seat* Room::Find(std::int32_t number) const {
    for (const auto& s : seats)
        if (s->number == number) return s.get();
    return nullptr;
}

Seat* Room::FindUser(std::string_view userId) const {
    for (const auto& s : seats)
        if (s->userId == userId) return s.get();
    return nullptr;
}

const wire::Value* Room::Column(std::string_view column) const {
    // An unlisted property looks missing to a filter, even if the room has it.
    return std::find(listed.begin(), listed.end(), column) == listed.end() ? nullptr : properties.Find(column);
}

bool Room::HasPlaceFor(const std::vector<std::string>& userIds, Time now) const {
    const auto isComing = [&](const std::string& user) {
        return !FindUser(user) && std::find(userIds.begin(), userIds.end(), user) != userIds.end();
    };
    const auto isKept = [&](const auto& place) { return place.second.until > now && !FindUser(place.first) && !isComing(place.first); };
    // Seats taken, plus newcomers, plus unexpired places kept for others who aren't here yet. With
    // 4 places, 3 seats taken and a place kept for A, B is refused (3 + 1 + 1 = 5) but A gets in
    // (3 + 1 + 0 = 4).
    return std::ptrdiff_t(seats.size()) + std::count_if(userIds.begin(), userIds.end(), isComing) +
               std::count_if(keptPlaces.begin(), keptPlaces.end(), isKept) <=
           maxPlayers;
}

void Room::KeepPlaces(const std::vector<std::string>& userIds, std::int32_t forSeat, Time until) {
    for (const std::string& user : userIds) keptPlaces[user] = {forSeat, until};
}

void Room::TellAll(const Notice& notice, const Line* except) {
    std::string packed;
    wire::Pack(packed, notice);
    for (const auto& s : seats)
        if (s->line && s->line != except) s->line->Tell(packed);
}

void Room::TellState(Line& line, bool isCreated) {
    Joined joined{.isCreated = isCreated,
                  .seat = line.seat,
                  .room = {.id = id, .name = name, .maxPlayers = maxPlayers, .master = master, .flags = flags}};
    for (const auto& s : seats) joined.room.players.push_back({s->number, s->userId, s->properties.All(), s->view, !s->line});
    joined.room.properties = properties.All();
    line.Tell(joined);
}

// The connected player who has been here longest; the present master client if nobody is connected.
std::int32_t Room::NextMaster() const {
    for (const auto& s : seats)
        if (s->line) return s->number;
    return master;
}

void Room::Enter(Line& line, bool isCreated, Time now) {
    auto seat = std::make_unique<Seat>();
    seat->number = ++lastNumber;
    seat->userId = line.userId;
    seat->line = &line;
    seat->since = now;
    line.room = this;
    line.seat = seat->number;
    if (const wire::Value* kind = properties.Find(matchKind)) isRanked = kind->text == ranked;  // read now, since it may be rewritten
    // Before the seat is added, so that the newcomer isn't told of their own entry.
    TellAll(PlayerEntered{{.number = seat->number, .userId = seat->userId}});
    seats.push_back(std::move(seat));
    // True for the first player, and when the master client is away. It is settled before
    // TellState, whose Joined names the master client; hence the newcomer needs no MasterChanged.
    if (const Seat* m = Find(master); !m || !m->line) {
        master = NextMaster();
        TellAll(MasterChanged{master}, &line);
    }
    TellState(line, isCreated);
}

void Room::Return(Line& line, Seat& seat) {
    seat.line = &line;
    line.room = this;
    line.seat = seat.number;
    if (const Seat* m = Find(master); !m || !m->line) {
        master = NextMaster();
        TellAll(MasterChanged{master}, &line);
    }
    // A seat taken over from a living connection isn't being held, so the others hear nothing.
    if (std::exchange(seat.heldUntil, {}) != Time()) TellAll(PlayerAway{seat.number, false}, &line);
    TellState(line, false);
}

void Room::Leave(Seat& seat) {
    // The seat is destroyed below, so its number is copied and its user id counted first.
    const std::int32_t number = seat.number;
    ++timesLeft[seat.userId];
    if (seat.line) seat.line->room = nullptr;
    std::erase_if(seats, [&](const auto& s) { return s->number == number; });
    std::erase_if(keptPlaces, [&](const auto& place) { return place.second.forSeat == number; });
    if (master == number) master = NextMaster();
    // If seat 1 led and only the held seats 2 and 3 remain, NextMaster gives 1 again, and seat 2
    // gets the role here.
    if (!Find(master) && !seats.empty()) master = seats.front()->number;  // nobody is connected: it changes when one returns
    TellAll(PlayerLeft{number, master});
}

bool Room::IsRemoved(std::string_view userId) const {
    const wire::Value* ids = properties.Find(removedPlayers);
    // The commas at both ends make only whole ids match: "12" isn't found in "112,13".
    return ids && (',' + ids->text + ',').find(',' + std::string(userId) + ',') != std::string::npos;
}

bool Room::HasHadEnoughOf(const std::string& userId) const {
    const auto left = timesLeft.find(userId);
    return left != timesLeft.end() && left->second >= mostTimesLeft;
}

void Room::SendRemovedAway() {
    // Backwards, since SendAway erases the seat at i.
    for (std::size_t i = seats.size(); i-- > 0;)
        if (seats[i]->number != master && IsRemoved(seats[i]->userId)) SendAway(*seats[i]);
}

void Room::SendAway(Seat& seat) {
    // Leave parts the line from the seat and destroys the seat, so the notice must come first.
    if (seat.line) seat.line->Tell(Left{seat.number});
    Leave(seat);
}

void Room::Break(Seat& seat, Time now) {
    if (!flags.holdMs) return Leave(seat);
    seat.line->room = nullptr;
    seat.line = nullptr;
    seat.heldUntil = now + std::chrono::milliseconds(flags.holdMs);
    TellAll(PlayerAway{seat.number, true});
    // With nobody else connected, NextMaster returns the present master client, who keeps the role
    // while away.
    if (const std::int32_t next = NextMaster(); seat.number == master && next != master) {
        master = next;
        TellAll(MasterChanged{master});
    }
}

void Room::GiveUpOverdue(Time now) {
    std::erase_if(keptPlaces, [&](const auto& place) { return place.second.until <= now; });
    for (std::size_t i = seats.size(); i-- > 0;) {
        Seat& seat = *seats[i];
        // Where guests are restricted, a player who hasn't set their own id within 30 s of
        // entering goes, connected or not.
        const bool isSilent = !guestKeys.empty() && !seat.properties.Find(ownId) && seat.since + longestSilence <= now;
        if (isSilent || (!seat.line && seat.heldUntil <= now)) SendAway(seat);
    }
}

// A host who doesn't begin a ranked match in time loses the role to the next player.
void Room::LetTheNextLead(Time now) {
    const std::pair leadsNow{master, flags.isOpen};
    // The clock starts again whenever the master client changes or the room opens or closes.
    if (std::exchange(lead, leadsNow) != leadsNow) leadsSince = now;
    if (!isRanked || properties.Find(matchBegan)) return;
    const Seat* next = nullptr;
    // Goes round in a circle: the nearest higher number, or the lowest if none is higher. With
    // seats 1 to 4 connected and 2 leading, 1 is picked first, then replaced by 3, and 4 changes
    // nothing; with 4 leading, 1 stays.
    for (const auto& s : seats)
        if (s->line && s->number != master && (!next || (next->number < master && s->number > master))) next = s.get();
    // The next player must also have been here that long: one who enters 30 s into an open room's
    // lead takes over at 70 s at the earliest.
    if (!next || std::max(leadsSince, next->since) + (flags.isOpen ? longestLead : longestStart) > now) return;
    master = next->number;
    TellAll(MasterChanged{master});
}

bool Room::MayWrite(const Seat& seat, std::string_view key) const {
    if (guestKeys.empty() || seat.number == master) return true;
    const wire::Value* own = seat.properties.Find(ownId);
    return std::ranges::any_of(guestKeys, [&](std::string_view allowed) {
        if (!allowed.ends_with('*')) return key == allowed;
        allowed.remove_suffix(1);
        // For "hp*", a guest whose id is "7" may write "hp7", but neither "hp8" nor "hp".
        return own && !own->text.empty() && key.starts_with(allowed) && key.substr(allowed.size()) == own->text;
    });
}

bool Room::MayTakeId(const Seat& seat, const wire::Changes& changes) const {
    return guestKeys.empty() || std::ranges::none_of(changes, [&](const wire::Change& c) {
               if (c.key != ownId) return false;
               return std::ranges::any_of(seats, [&](const auto& other) {
                   const wire::Value* id = other->properties.Find(ownId);
                   // A seat that has an id may only repeat it, and no seat may take another's: if
                   // seat 1 holds "5", it can't change to "6", and seat 2 can't take "5".
                   return id && (other->number == seat.number) != (*id == c.value);
               });
           });
}

// The answer to the writer: that the change took effect, or why not and which values hold instead.
static Echo Judge(const wire::Properties& properties, const wire::Changes& changes, std::string_view refusal) {
    Echo echo{.refusal = std::string(refusal)};
    if (echo.refusal.empty()) return echo;
    std::unordered_set<std::string_view> seen;
    for (const wire::Change& c : changes) {
        if (!seen.insert(c.key).second) continue;
        if (const wire::Value* held = properties.Find(c.key)) echo.kept.push_back({c.key, *held});
        else echo.missing.push_back(c.key);
    }
    return echo;
}

void Room::Write(Line& line, const wire::Changes& changes) {
    const Seat& seat = *Find(line.seat);
    std::string_view refusal = properties.Refusal(changes, wire::roomLimits);
    // After every event all clients write mostly the same values, so only new ones are sent on.
    wire::Changes news;
    // A refusal by the limits stops the whole batch, but a key the guest may not write is just
    // left out: the others still take effect.
    if (refusal.empty()) {
        for (const wire::Change& c : changes) {
            const wire::Value* held = properties.Find(c.key);
            if (!MayWrite(seat, c.key)) {
                refusal = "only the master client writes this";
            } else if (!held || *held != c.value) {
                properties.Set(c);
                news.push_back(c);
            }
        }
    }
    // Counted now, since news is moved away in the next line.
    const bool isRemoving = std::ranges::count(news, removedPlayers, &wire::Change::key) > 0;
    if (!news.empty()) TellAll(RoomWritten{std::move(news)}, &line);
    // After the changes, so that a refusal shows the values that hold now.
    line.Tell(Judge(properties, changes, refusal));
    if (isRemoving && line.seat == master && !flags.holdMs) SendRemovedAway();  // nobody is removed from a running match
}

void Room::WritePlayer(Line& line, const wire::Changes& changes) {
    const Seat& seat = *Find(line.seat);
    wire::Properties& own = Find(line.seat)->properties;
    const std::string_view refusal = own.Refusal(changes, wire::playerLimits);
    // Here the changes apply together or not at all, so the answer can be judged before they are
    // made.
    const Echo echo =
        Judge(own, changes, refusal.empty() && !MayTakeId(seat, changes) ? "this id is taken, or replaces another" : refusal);
    if (echo.refusal.empty()) {
        for (const wire::Change& c : changes) own.Set(c);
        TellAll(PlayerWritten{line.seat, changes}, &line);
    }
    line.Tell(echo);
}

// Only the master client opens, closes, shows and hides a room: a slow guest's request could undo the master's. From the
// start of a match, seats are held: the master client asks for it, or anybody in a closed room, in case the master client fails to.
void Room::WriteFlags(Line& line, const wire::relay::WriteFlags& wanted) {
    RoomFlags next = flags;
    if (line.seat == master) {
        next.isOpen = wanted.isOpen.value_or(flags.isOpen);
        next.isVisible = wanted.isVisible.value_or(flags.isVisible);
    }
    if (line.seat == master || (!flags.isOpen && !flags.holdMs))
        next.holdMs = std::clamp(wanted.holdMs.value_or(flags.holdMs), 0, maxHoldMs);
    if (next != flags) {
        flags = next;
        TellAll(FlagsWritten{flags});
    }
    // The answer carries no refusal even if a guest's wish was ignored.
    line.Tell(Echo{});
}

void Room::Call(Line& line, wire::relay::Call&& call) {
    TellAll(Called{line.seat, std::move(call.name), std::move(call.text)}, call.isForSender ? nullptr : &line);
}

void Room::AddView(Line& line, const View& view) {
    // Kept so that TellState can show it to those who enter later.
    Find(line.seat)->view = view;
    TellAll(ViewAdded{line.seat, view}, &line);
}

}  // namespace services::relay
