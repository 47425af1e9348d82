// A match over the relay: a client in its own process for each player, and a conductor that holds the relay and steps
// all their frames together.
//
//     OnlineMatch match({.clients = 3, .seats = 4, .delay = 0.08});
//     match.at(40, [&] { match.Cut(1, 12); });          // the second player is disconnected for 12 s
//     match.Play();
//     EXPECT_EQ(match.difference, "");
//
// As each client starts a turn it notes the whole match. All notes of a turn have to be equal.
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
        std::string hero = {};     // for everybody
        bool isSeen = false;       // animations take their time, different on each client
        bool isEveryCard = false;  // every card can be found, and heroes' own actions, too
        std::int32_t mole = -1;    // a client that sends anything at all; how its match looks is not checked
        bool isMoleUnready = false;  // the mole only never reports that its board is built
        std::string island = {};   // "traps" or "weather": see BusyIsland; "drawn" by the host
        bool isFirstSeatFree = false;  // its player left before the match
    };
    explicit OnlineMatch(const Options&);

    // Adds views to the client of this number. Has to be set before main(), since each client is another run of this program.
    static inline std::function<void(std::int32_t client)> dress = [](auto) {};

    ~OnlineMatch() override;

    void at(double seconds, std::function<void()> what) { plan.emplace(seconds, std::move(what)); }
    void Cut(std::size_t client, double seconds);  // it can't reach the relay for this long
    void Slow(std::size_t client, double seconds, double apart);  // for this long everything it sends and receives comes in bursts
    void Freeze(std::size_t client, double seconds);  // its game stands still, and its connection with it
    void Kill(std::size_t client);
    void Quit(std::size_t client);  // it leaves the match, and looks at the last pages

    // Runs when this event is sent for the n-th time: before the relay receives it, or before any client does. It gets the sender.
    enum class Moment { said, heard };
    void as(std::string event, int count, Moment moment, std::function<void(std::size_t client)> what) {
        moments.push_back({'"' + std::move(event) + '"', count, moment, std::move(what)});
    }

    bool Play(double limit = 3600);  // false: it hangs

    double time = 0;
    std::int32_t turn = 0;      // the last one that any client has begun
    std::string difference;     // the first, with the last events before it
    std::set<std::int32_t> winners;
    std::int32_t comparedTurns = 0;
    double longestWait = 0;     // without a new turn, while a client was connected
    std::string takenOver;      // what a client had differently from the host, between two turns

private:
    using LineId = services::relay::LineId;
    using Time = services::relay::Time;
    struct Client {
        std::unique_ptr<Pipe> pipe;
        pid_t process = 0;
        bool isOver = false, isGone = false;
        double cutUntil = -1, strangeUntil = 0;  // disconnected; back, but not yet through a whole turn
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
        if (Client* c = Owner(line); c && std::erase(c->lines, line)) {
            c->awaySince = turn;
            c->strangeUntil = 0;
        }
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
    double waiting = -20;  // building the island takes time
    std::int32_t begun = -1;
    std::map<std::int32_t, std::pair<std::size_t, std::string>> notes;  // by turn: the first client that wrote one
    services::relay::Hall hall{*this};
    LineId last = 0;
    std::string heard;
};
