// Players with real connections to a real server program on this machine.
#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/Frame.h"
#include "online/ServerLines.h"
#include "services/Clock.h"
#include "services/Host.h"
#include "services/Operators.h"

namespace online {

// Runs a host in a folder of its own. Accounts and saves lie in that folder, so they outlast Stop
// and Start and go with the object. Do and Address are meant for the time while the host runs.
class Server {
public:
    explicit Server(services::Settings s = Generous()) : settings(s) { Start(); }
    ~Server() {
        // The host must end first, as it works in the folder that is removed next.
        host.reset();
        std::filesystem::remove_all(folder);
    }
    static services::Settings Generous() {
        services::Settings s;
        // Tests sign in many players and call often from one machine, which ordinary limits would
        // refuse.
        s.newAccountsPerHour = s.callsPerMinute = 1'000'000;
        return s;
    }
    void Start() {
        host.emplace(folder, settings);
        settings.port = host->Port();  // a restart keeps it
    }
    void Stop() { host.reset(); }
    std::string Do(const std::vector<std::string>& words) { return services::Operators::Ask(folder, words).text; }
    ServerAddress Address() const { return *ServerAddress::Parse(host->Address()); }

    // Process id and counter keep servers apart, both within one test program and between programs
    // running at once: the third server of process 812 gets "players-812-3".
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("players-" + std::to_string(::getpid()) + "-" + std::to_string(++count));
    services::Settings settings;
    std::optional<services::Host> host;

private:
    static inline int count = 0;
};

// Must stay where it was built: its handlers hold this, and calls and socket refer to its own
// lines.
struct Player {
    explicit Player(const Server& server, std::string device) : device(std::move(device)), lines(server.Address()) {
        socket.onNotification = [this](const wire::game::Notification& n) { heard.push_back(n.subject); };
        socket.onParty = [this](const wire::game::Party& p) { party = p; };
        socket.onPartyPresence = [this](const wire::game::PartyPresence& p) {
            for (const auto& j : p.joins) heard.push_back("join " + j.userId);
            for (const auto& l : p.leaves) heard.push_back("leave " + l.userId);
        };
        socket.onPartyTicket = [this](const wire::game::PartyTicket& t) { ticket = t.ticket; };
        socket.onMatched = [this](const wire::game::Matched& m) { matched = m.users; };
    }

    // Flush comes last, so that whatever the callbacks wrote during this frame still goes out with
    // it.
    void Frame() {
        engine::RunPosted();
        lines.Receive(std::chrono::steady_clock::now() + ahead);
        lines.Flush();
    }
    // Turns a frame before each test and gives up after 10,000 turns, at least ten seconds.
    template <class Test> bool Until(Test&& test) {
        for (int i = 0; i < 10'000; ++i) {
            Frame();
            if (test()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    // Makes a call and waits for its outcome.
    template <class T, class Call> Outcome<T> Wait(Call&& call) {
        std::optional<Outcome<T>> outcome;
        call(Done<T>([&](const Outcome<T>& o) { outcome = o; }));
        EXPECT_TRUE(Until([&] { return outcome.has_value(); }));
        return outcome.value_or(Outcome<T>{});
    }
    Outcome<Session> SignIn() {
        // The id depends on the device name alone, so a second sign-in is the same guest.
        return Wait<Session>([&](auto done) { calls.SignIn({.kind = AccountLink::guest, .id = device + "-0123456789abcdef"}, done); });
    }
    void Join() {
        ASSERT_TRUE(SignIn());
        socket.Open();
        // Returns only once the socket is open, so that events sent afterwards find the player
        // there.
        ASSERT_TRUE(Until([&] { return socket.IsOpen(); }));
    }

    const std::string device;
    ServerLines lines;
    // Has to be declared after lines, which must exist before these references are bound.
    GameCalls& calls = lines.game;
    GameSocket& socket = lines.socket;
    std::chrono::milliseconds ahead{};  // how far this player's clock is ahead, to skip long waits
    std::vector<std::string> heard;
    std::optional<wire::game::Party> party;
    std::string ticket;
    std::vector<wire::game::Presence> matched;
};

}  // namespace online
