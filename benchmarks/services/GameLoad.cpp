/*
 * Puts a game server in a process of its own and measures it from here, once under the load of
 * many players and once idle with default settings. ServerProcess runs a function that builds the
 * Host, and the text which that function returns comes back through Address(): the server's
 * address in one case, two measured numbers in the other. For the load, BringIn signs the players
 * in, then calls go out on a fixed timetable while Delays collects how long the answers take.
 * Answers need this thread to keep running posted work, so each wait is a loop around RunPosted.
 */
#include "services/GameLoad.h"

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Web.h"
#include "online/GameCalls.h"
#include "online/GameSocket.h"
#include "services/Host.h"
#include "services/ServerProcess.h"

namespace bench {
namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

constexpr std::size_t saveBytes = 100'000;

// The process number keeps runs that go on at the same time out of each other's folder.
std::filesystem::path NewFolder() { return std::filesystem::temp_directory_path() / ("services-bench-" + std::to_string(::getpid())); }

// Port 0 lets the system pick a free port, which the clients learn from the Host's address. The
// limits for accounts and calls are raised so far that the load isn't turned away.
services::Settings ForLoad() {
    services::Settings s = services::Settings::ForLocalNetwork();
    s.port = 0;
    s.newAccountsPerHour = s.callsPerMinute = 1'000'000;
    s.connectionsOfAddress = s.connections;  // all players of the load share this address
    return s;
}

// How long calls took, from the frame that makes them to the arrival of the answer.
class Delays {
public:
    // Counted when the call is made, so that Report can tell how many calls never got an answer.
    void Ask() { ++asked; }
    // Failed calls count in the times as well, so the percentages cover every answer.
    void Add(Clock::duration d, bool isDone) {
        const std::lock_guard lock(mutex);
        all.push_back(std::chrono::duration<float, std::milli>(d).count());
        failed += !isDone;
    }
    bool Report(const std::string& what, double target) {
        const std::lock_guard lock(mutex);
        // The indexes below need at least one time.
        if (all.empty()) {
            std::printf("  none of %zu %s got an answer\n", asked, what.c_str());
            return false;
        }
        std::sort(all.begin(), all.end());
        Print(what + ", half of them within", all[all.size() / 2], "ms");
        // The index stays below the size: with 1,000 times it is 990, which leaves nine slower
        // ones, and with 100 it is 99, the slowest.
        const bool isMet = Print(what + ", 99 % within", all[all.size() * 99 / 100], "ms", target);
        if (failed) std::printf("  %d of %zu failed\n", failed, all.size());
        if (all.size() < asked) std::printf("  %zu of %zu got no answer\n", asked - all.size(), asked);
        return isMet && failed == 0 && all.size() == asked;
    }

private:
    std::mutex mutex;
    std::vector<float> all;
    int failed = 0;
    std::size_t asked = 0;
};

struct Player {
    // The socket asks for the token through a function because there is none before the sign-in.
    // That function keeps this pointer, so a Player must stay where it was made. calls is declared
    // before socket and so outlives it.
    Player(online::Network& network, const online::ServerAddress& server)
        : calls(server), socket(network, server, [this] { return calls.Token(); }) {}
    online::GameCalls calls;
    online::GameSocket socket;
};

// Signs players in, a few at a time, and opens their sockets.
void BringIn(std::vector<std::unique_ptr<Player>>& players, online::Network& network, const online::ServerAddress& server, int count) {
    int begun = 0, in = 0;
    const auto begin = Clock::now();
    while (in < count && Clock::now() < begin + 60s) {
        // At most 100 sign-ins are under way: with 250 players in, it begins no more than the
        // 350th. A socket that closes lowers the count again.
        for (; begun < count && begun < in + 100; ++begun) {
            players.push_back(std::make_unique<Player>(network, server));
            Player& p = *players.back();
            p.socket.onLine = [&in](bool isOpen) { in += isOpen ? 1 : -1; };
            p.calls.SignIn({.kind = wire::game::AccountLink::guest, .id = "bench-player-" + std::to_string(1'000'000 + begun)},
                           [&p](const online::Outcome<wire::game::Session>& o) {
                               if (o) p.socket.Open();
                           });
        }
        engine::RunPosted();
        for (auto& p : players) {
            p->calls.Receive();
            p->socket.Receive();
        }
        std::this_thread::sleep_for(1ms);
    }
    std::printf("%d of %d players are in after %.1f s\n", in, count, std::chrono::duration<double>(Clock::now() - begin).count());
    // The handlers hold a reference to the local variable in, so they must be gone before this
    // function returns.
    for (auto& p : players) p->socket.onLine = {};
}

}  // namespace

// playerCount and savesPerSecond must be above 0, as both are divided by. If not all players get
// in within a minute, the load goes on all the same.
bool MeasureGameServer(int playerCount, int savesPerSecond, int seconds) {
    engine::SetLogEnabled(false);
    const auto folder = NewFolder();
    const ServerProcess server([&] {
        auto* host = new services::Host(folder, ForLoad());  // lives as long as the process
        return host->Address() + "#" + host->Fingerprint();
    });
    const auto address = *online::ServerAddress::Parse(server.Address());
    online::Network network;
    std::vector<std::unique_ptr<Player>> players;
    BringIn(players, network, address, playerCount);

    // A save as the game sends it after a match, and the requests of a screen.
    const std::string save =
        R"([{"collection":"saves","key":"uploadtoken","value":{"token":"x"},"read":2},)"
        R"({"collection":"saves","key":"gamedata","read":2,"value":{"x":")" +
        std::string(saveBytes, 'x') + "\"}}]";
    Delays saves, looks;
    const std::string place = "https://" + address.host + ':' + std::to_string(address.port) + "/game/";
    const auto post = [&](const Player& p, const char* name, const std::string& body, Delays& delays) {
        const auto from = Clock::now();
        delays.Ask();
        // The answer writes into delays by reference, so saves and looks have to outlive the
        // calls. Only status 200 counts as done.
        engine::SendWeb({.address = place + name,
                         .method = "POST",
                         .headers = {{"Authorization", "Bearer " + p.calls.Token()}},
                         .body = body,
                         .fingerprint = address.fingerprint},
                        [&delays, from](const engine::WebAnswer& a) { delays.Add(Clock::now() - from, a.status == 200); });
    };
    const double cpuBefore = server.CpuSeconds();
    const auto begin = Clock::now();
    // 500 saves a second give a step of 2 ms.
    const auto step = Clock::duration(1s) / savesPerSecond;
    int count = 0;
    const auto hearUntil = [](Clock::time_point end) {
        // Runs at least once even if the end has passed, so answers are still handled when the
        // load is behind its timetable.
        do {
            engine::RunPosted();
            std::this_thread::sleep_for(500us);
        } while (Clock::now() < end);
    };
    // next moves by fixed steps and not from the current time, so a late pass is caught up and the
    // rate holds.
    for (auto next = begin; next < begin + std::chrono::seconds(seconds); hearUntil(next += step), ++count) {
        // A stride of 7919 spreads the saves over the players. With 5,000 players it goes 0, 2919,
        // 838 and meets each of them once before it repeats, which at 500 saves a second is one
        // save per player every 10 s.
        const Player& p = *players[std::size_t(count) * 7919 % players.size()];
        post(p, "write", save, saves);
        post(p, count % 2 ? "friends" : "account", "{}", looks);
        // Reads the sockets of 16 players in turn: 0 to 15 at count 0, 16 to 31 at count 16.
        if (count % 16 == 0)  // heartbeats are sent automatically
            for (int i = 0; i < 16; ++i) players[std::size_t(count + i) % players.size()]->socket.Receive();
    }
    // Percent of one core, taken before the extra second below so that this isn't counted.
    const double cpu = (server.CpuSeconds() - cpuBefore) / seconds * 100;
    // Answers that come later than this second are reported as missing.
    hearUntil(Clock::now() + 1s);

    std::printf("game server: %d sockets, %d saves of %zu KB and as many other calls a second\n", playerCount, savesPerSecond,
                saveBytes / 1000);
    Print("CPU time", cpu, "%", 100);
    Print("memory at most", server.Megabytes(), "MB");
    // Both reports run before they are combined, so a miss in the first doesn't hide the second.
    const bool areSavesFast = saves.Report("saves", 20), areLooksFast = looks.Report("other calls", 20);
    players.clear();
    std::filesystem::remove_all(folder);
    return areSavesFast && areLooksFast;
}

bool MeasureEmbedded() {
    const auto folder = NewFolder();
    double before = 0;
    const auto residentMegabytes = [] {
        std::ifstream in("/proc/self/statm");
        long total = 0, resident = 0;
        in >> total >> resident;
        // The second number in statm counts resident pages: 5,120 pages of 4,096 bytes are 20 MB.
        return double(resident) * double(::sysconf(_SC_PAGESIZE)) / (1 << 20);
    };
    const ServerProcess server([&] {
        before = residentMegabytes();
        const auto begin = Clock::now();
        new services::Host(folder);
        const double ready = std::chrono::duration<double, std::milli>(Clock::now() - begin).count();
        // Both numbers travel as one text with a blank between them, in place of an address.
        return std::to_string(ready) + " " + std::to_string(residentMegabytes() - before);
    });
    // atof stops at the blank for the first number and skips it for the second: "31.5 12.25" gives
    // 31.5 and 12.25.
    const double ready = std::atof(server.Address().c_str()),
                 memory = std::atof(server.Address().substr(server.Address().find(' ')).c_str());
    const double cpuBefore = server.CpuSeconds();
    std::this_thread::sleep_for(5s);
    std::printf("servers inside a game\n");
    const bool isQuick = Print("ready after", ready, "ms", 50), isSmall = Print("memory", memory, "MB", 20);
    // 0.5 % of these 5 s is 25 ms of CPU time.
    const bool isIdle = Print("CPU time when idle", (server.CpuSeconds() - cpuBefore) / 5 * 100, "%", 0.5);
    std::filesystem::remove_all(folder);
    return isQuick && isSmall && isIdle;
}

}  // namespace bench
