// A match over the relay: a client in a process of its own for each player, and a conductor who holds the relay and steps
// all their frames together.
//
//     OnlineMatch match({.clients = 3, .seats = 4, .delay = 0.08});
//     match.at(40, [&] { match.Cut(1, 12); });          // the second player's line is away for 12 s
//     match.Play();
//     EXPECT_EQ(match.difference, "");
//
// As each client starts a turn it notes the whole match. All notes of a turn have to be the same.
#pragma once
#include <sys/wait.h>

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <set>

#include "Packets.h"
#include "services/relay/Hall.h"

class OnlineMatch : private services::relay::Lines {
public:
    struct Options {
        std::int32_t clients = 2, seats = 4;
        double delay = 0;  // seconds from one player to another
        std::string mode = "mode_ffa";
        std::uint64_t seed = 1;
        std::string hero = {};     // of everybody
        bool isSeen = false;       // pictures take their time, on each client another
        bool isEveryCard = false;  // can be found, tricks of heroes too
        std::int32_t mole = -1;    // who sends whatever he likes; nobody asks how his match looks
        bool isMoleUnready = false;  // he only never says that his board is built
        std::string island = {};   // "traps" or "weather": see BusyIsland; "drawn" by the host
        bool isFirstSeatFree = false;  // who was dealt it left before the match
    };
    explicit OnlineMatch(const Options&);

    // What the client of this number shows, for tests that know how: set before main, as each client is this program again.
    static inline std::function<void(std::int32_t client)> dress = [](auto) {};

    ~OnlineMatch() override;

    void at(double seconds, std::function<void()> what) { plan.emplace(seconds, std::move(what)); }
    void Cut(std::size_t client, double seconds);  // he can't reach the relay for so long
    void Slow(std::size_t client, double seconds, double apart);  // for so long all he says and hears goes by in bursts
    void Freeze(std::size_t client, double seconds);  // his game stands still, and its line with it
    void Kill(std::size_t client);
    void Quit(std::size_t client);  // he leaves the match, and looks at its last pages

    // Runs as this event is said for the n-th time: before the relay hears it, or before anybody else does. It is told who says it.
    enum class Moment { said, heard };
    void as(std::string event, int count, Moment moment, std::function<void(std::size_t client)> what) {
        moments.push_back({'"' + std::move(event) + '"', count, moment, std::move(what)});
    }

    bool Play(double limit = 3600);  // false: it hangs

    double time = 0;
    std::int32_t turn = 0;      // that somebody has begun
    std::string difference;     // the first, with the last events before it
    std::set<std::int32_t> winners;
    std::int32_t comparedTurns = 0;
    double longestWait = 0;     // without a new turn, while somebody was there
    std::string takenOver;      // what a client had otherwise than the host, between two turns

private:
    using LineId = services::relay::LineId;
    using Time = services::relay::Time;
    struct Client {
        std::unique_ptr<Pipe> pipe;
        pid_t process = 0;
        bool isOver = false, isGone = false;
        double cutUntil = -1, strangeUntil = 0;  // away; back, but not yet through a whole turn
        std::int32_t awaySince = -1;
        double frozenSince = -1, frozenUntil = -1;
        double slowUntil = -1, apart = 0, up = 0, down = 0;  // the last burst each way
        std::vector<LineId> lines;
    };
    struct Parcel {
        LineId line;
        bool isUp, isEnd = false;
        std::string text;
    };

    void Send(LineId line, std::string packet) override { Post({line, false, false, std::move(packet)}); }
    void Close(LineId line) override {
        if (Client* c = Owner(line); c && std::erase(c->lines, line)) c->awaySince = turn, c->strangeUntil = 0;
        Post({line, false, true, {}});
    }
    void Post(Parcel);
    void Deliver();
    void Frame();
    void Hear(std::size_t client);
    void Compare(std::size_t client, std::int32_t turn, const std::string& note);
    Time Now() const {
        return Time(std::chrono::hours(1)) + std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(time));
    }
    Client* Owner(LineId line) {
        const auto found = owners.find(line);
        return found == owners.end() ? nullptr : &clients[found->second];
    }

    static constexpr double step = 0.05;
    Options options;
    std::vector<Client> clients;
    std::map<LineId, std::size_t> owners;
    std::multimap<double, Parcel> underWay;
    std::multimap<double, std::function<void()>> plan;
    struct Said {
        std::string event;
        int count;
        Moment moment;
        std::function<void(std::size_t)> what;
    };
    std::vector<Said> moments;
    void Notice(const Parcel&, Moment);
    double waiting = -20;  // the island takes its time
    std::int32_t begun = -1;
    std::map<std::int32_t, std::pair<std::size_t, std::string>> notes;  // of a turn: the first who wrote it
    services::relay::Hall hall{*this};
    LineId last = 0;
    std::string heard;
};
