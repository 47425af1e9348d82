/*
 * Reads an operator's order for a fault, checks it and carries it out. ReadOrder() and Check()
 * turn bad words down before anything changes; then a player's name becomes a user id at the Desk,
 * where the database fault is also set, and Carry() does the rest afterwards on the network
 * thread. Faults in game calls are queued in server.faults, while the others act on connections or
 * set a switch at once.
 */
#include "services/game/operators/FaultCommand.h"

#include <algorithm>

#include "services/game/operators/OperatorWork.h"
#include "services/relay/Relay.h"

namespace services::game {

namespace {

struct Order {
    std::string what, call, service, player, room;
    std::int32_t milliseconds = 0, times = 1;
    std::vector<std::string> users;  // the players concerned; empty: all

    bool IsFor(std::string_view s) const { return service.empty() || service == s; }
    bool IsOneOf(std::initializer_list<std::string_view> names) const { return std::ranges::find(names, what) != names.end(); }
};

Order ReadOrder(const Words& words) {
    if (words.empty()) Wrong("which fault?");
    Order order{.what = words[0]};
    const std::pair<std::string_view, std::string*> parts[] = {
        {"call=", &order.call}, {"service=", &order.service}, {"user=", &order.player}, {"room=", &order.room}};
    // A word without a key is the time for a delay and the player for other faults, so a delay
    // needs user= to name a player. Values are clamped: times=0 becomes 1, and 90000 milliseconds
    // become 60000.
    for (auto word = words.begin() + 1; word != words.end(); ++word) {
        const auto part = std::ranges::find_if(parts, [&](const auto& p) { return word->starts_with(p.first); });
        if (part != std::end(parts)) *part->second = word->substr(part->first.size());
        else if (word->starts_with("times="))
            order.times = std::int32_t(std::clamp<std::int64_t>(ReadNumber(word->substr(6)), 1, 1'000'000));
        else if (order.what == "delay") order.milliseconds = std::int32_t(std::clamp<std::int64_t>(ReadNumber(*word), 0, 60'000));
        else order.player = *word;
    }
    if (!order.IsFor("relay") && !order.IsFor("game")) Wrong(order.service + ": expected service=relay or service=game");
    return order;
}

std::vector<std::string> PlayersIn(const relay::Relay& relay, const std::string& name) {
    std::vector<std::string> players;
    for (const auto& [id, room] : relay.hall.Rooms())
        if (room->name == name)
            for (const auto& seat : room->Seats()) players.push_back(seat->userId);
    if (players.empty()) Wrong("there is no room " + name);
    return players;
}

// Has to undo each lasting fault that Carry() can start; a full disk is ended at the Desk instead.
void EndAll(GameServer& server, relay::Relay& relay) {
    server.faults.Clear();
    server.Sockets().isFull = relay.isFull = false;
    server.Sockets().HoldSilent({}, false);
    relay.hall.HoldSilent({}, false);
    relay.EndDelays();
}

void Break(const Order& order, GameServer& server, relay::Relay& relay, Steady now) {
    for (const std::string& user : order.users) {
        if (order.IsFor("game")) server.Sockets().BreakLines(user);
        if (order.IsFor("relay")) relay.hall.BreakLines(user, now);
    }
}

void HoldSilent(const Order& order, GameServer& server, relay::Relay& relay) {
    // The word heard takes the same way with false and so ends silent.
    for (const std::string& user : order.users) {
        if (order.IsFor("game")) server.Sockets().HoldSilent(user, order.what == "silent");
        if (order.IsFor("relay")) relay.hall.HoldSilent(user, order.what == "silent");
    }
}

void SetFull(const Order& order, GameServer& server, relay::Relay& relay) {
    // With |= an order for one service leaves the other's state as it is; none sets both back.
    server.Sockets().isFull |= order.IsFor("game");
    relay.isFull |= order.IsFor("relay");
}

void OrderForCalls(const Order& order, GameServer& server) {
    // Only delay, refuse and loseAnswer get this far, by Check() and the branches of Carry(), and
    // each has its FaultKind. A new fault of this sort needs an entry in both places.
    const FaultKind kind = *core::ValueOf<FaultKind>(order.what);
    // Each player gets an entry of their own: times=3 for a room of four means three calls for
    // each. The empty name stands for anyone.
    for (const std::string& user : order.users.empty() ? std::vector<std::string>{""} : order.users)
        server.faults.Order({kind, order.call, user, order.milliseconds, order.times});
}

// On the network thread, where the connections are.
void Carry(const Order& order, GameServer& server, relay::Relay& relay, Steady now) {
    // The relay's delay must be caught before the last branch, which queues faults for game calls;
    // a delay without a service therefore goes to the game alone. Nothing is left to do here for
    // diskFull.
    if (order.what == "none") EndAll(server, relay);
    else if (order.what == "break") Break(order, server, relay, now);
    else if (order.IsOneOf({"silent", "heard"})) HoldSilent(order, server, relay);
    else if (order.what == "serverFull") SetFull(order, server, relay);
    else if (order.what == "delay" && order.service == "relay") relay.Delay(order.users, std::chrono::milliseconds(order.milliseconds));
    else if (order.what != "diskFull") OrderForCalls(order, server);
}

void Check(const Order& order) {
    const bool isOfCalls = order.IsOneOf({"delay", "refuse", "loseAnswer"}), isOfLines = order.IsOneOf({"break", "silent", "heard"});
    if (!isOfCalls && !isOfLines && !order.IsOneOf({"diskFull", "serverFull", "none"})) Wrong(order.what + ": there is no such fault");
    if (order.what == "delay" && !order.milliseconds) Wrong("by how many milliseconds?");
    // An empty list of users means everyone elsewhere, so faults in connections must name
    // somebody.
    if (isOfLines && order.player.empty() && order.room.empty()) Wrong("whose connection?");
    if (order.service == "relay" && order.IsOneOf({"refuse", "loseAnswer", "diskFull"})) Wrong("the relay cannot have this fault");
}

}  // namespace

void AddFaultCommand(Operators& operators, GameServer& server, relay::Relay& relay, const Clock& clock) {
    const std::string usage =
        "delay MS | refuse | loseAnswer [call=NAME] [user=PLAYER] [times=N]\n"
        "        delay MS service=relay [user=PLAYER | room=NAME]\n"
        "        break | silent | heard PLAYER | room=NAME [service=relay|game]\n"
        "        serverFull [service=relay|game] | diskFull | none";
    operators.Add("fault", usage, [&](const Words& words, const Operators::Answer& answer) {
        Order order = ReadOrder(words);
        Check(order);
        if (!order.room.empty()) order.users = PlayersIn(relay, order.room);
        // The work may run after this handler has returned, so order is copied; what is captured
        // by reference must outlive the command.
        Do(server, answer, [&, order](Desk& desk, std::string& said) mutable {
            // A player given along with a room replaces the room's players.
            if (!order.player.empty()) order.users = {FindPlayer(desk, order.player)};
            if (order.IsOneOf({"diskFull", "none"})) desk.db.SetFull(order.what == "diskFull");
            desk.after([&, order] { Carry(order, server, relay, clock.SteadyNow()); });
            said = order.what == "none" ? "all faults have ended" : "done";
        });
    });
}

}  // namespace services::game
