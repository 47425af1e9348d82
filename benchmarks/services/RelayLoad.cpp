/*
 * Plays many matches at once on a relay in a process of its own, and measures how fast events
 * arrive, what the relay uses and whether the players of a room end with equal properties.
 * MeasureRelay starts the relay and some Load threads, each with its own network and rooms, and
 * each thread steps its players frame by frame. They talk through atomics: the threads report how
 * many players are in, MeasureRelay then sets start and end, and it may read a thread's plain
 * results only once isOver is true.
 */
#include "services/RelayLoad.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/Log.h"
#include "online/Network.h"
#include "online/RelayLink.h"
#include "services/Certificate.h"
#include "services/Clock.h"
#include "services/Front.h"
#include "services/Log.h"
#include "services/ServerProcess.h"
#include "services/relay/Relay.h"

namespace bench {
namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

// A match as players play it: all clients generate the board, then an event comes every 3.75 s, and after each one all
// clients write its results. Matches last five minutes, so in each minute a fifth of the rooms begins one.
constexpr int seats = 4, blocks = 150, batches = 10, eventBytes = 2000, writesMin = 10, writesMax = 40;
constexpr Clock::duration betweenEvents = 3750ms, betweenBatches = 50ms, frame = 16ms, tick = 1ms;
constexpr Clock::duration match = 300s;

// The time until the boards of all running matches are built.
Clock::duration WarmUp(int rooms) { return 2s + std::max(10, rooms / 100) * Clock::duration(1s); }

// Notes when packets arrived, on the network's thread, and counts the bytes.
class MeasuredLine : public online::Line {
public:
    MeasuredLine(std::unique_ptr<online::Line> line, Clock::time_point& arrived, std::uint64_t& bytes)
        : line(std::move(line)), arrived(arrived), bytes(bytes) {}
    // Counts the text as the link hands it over, before encryption.
    void Write(std::string_view text) override {
        line->Write(text);
        bytes += text.size();
    }
    void Flush() override { line->Flush(); }
    std::optional<online::LineEvent> Take() override {
        auto event = line->Take();
        if (event) {
            // OnCall takes this as the arrival time, so the wait for the player's next frame isn't
            // part of a delay.
            arrived = event->arrived;
            bytes += event->text.size();
        }
        return event;
    }

private:
    std::unique_ptr<online::Line> line;
    Clock::time_point& arrived;
    std::uint64_t& bytes;
};

class Player : public online::RelayListener {
public:
    // The link may call this function again after a lost connection, so it keeps its own copy of
    // server. The network is held by reference and must outlive the player.
    Player(online::Network& network, const online::ServerAddress& server, int room, int seat)
        : room(room), seat(seat), link([&, server](const std::string&, const std::string& token) {
              return std::make_unique<MeasuredLine>(
                  network.OpenSocket(server, {.path = "/relay", .token = token, .maxMessageBytes = 8 << 20}), arrived, bytes);
          }) {
        Listen(&link);
        link.callNames = {"Callback"};
    }
    ~Player() override { Listen(nullptr); }

    // Takes one step per frame: connect, then join, then play. A player who loses the connection
    // goes the same way again. The time passed to Play counts from the room's own beginning and is
    // computed only while isPlaying, when start has been set.
    void Frame(Clock::time_point now, Clock::time_point start, Clock::duration begin, bool isPlaying) {
        link.Receive(now);
        if (link.State() == online::RelayState::Disconnected) link.Connect("relay:1", "", "player" + std::to_string(room * seats + seat));
        else if (link.InLobby() && link.IsReady()) link.JoinOrCreateRoom({.name = "room" + std::to_string(room), .maxPlayers = seats});
        else if (isPlaying && link.InRoom()) Play(now - start - begin, now >= start);
        link.Flush();
    }
    bool IsIn() const { return link.InRoom(); }
    // False as well when either of the two is in no room.
    bool HoldsSameAs(const Player& other) const { return link.Room() && other.link.Room() && Sorted() == other.Sorted(); }

    std::vector<float> delays;  // of other players' events, in milliseconds
    std::uint64_t bytes = 0;

private:
    // Writes the board first, one batch per frame at most, and only then looks at events. In the
    // warm-up events pass without a call, but lastEvent moves on, so they aren't made up for
    // later. Event 0 is skipped because lastEvent begins at 0.
    void Play(Clock::duration time, bool isMeasured) {
        if (time < 0s) return;
        if (batch < batches && time >= batch * betweenBatches) return Generate(batch++);
        const int event = int(time / betweenEvents);
        if (event <= lastEvent) return;
        lastEvent = event;
        // The seats take turns: event 6 belongs to seat 2.
        if (event % seats == seat && isMeasured) Act(event);
    }
    // The board: three keys for each block, the same from every client.
    void Generate(int part) {
        // A part takes every tenth block, so part 3 writes blocks 3, 13 and so on to 143, which
        // makes 45 keys. Values depend on the block alone, so it doesn't matter which client
        // writes last.
        online::Changes keys;
        for (int block = part; block < blocks; block += batches)
            for (const char* field : {"_blockDataID", "_hight", "_environment"})
                keys.push_back({"room_status_blocks_" + std::to_string(block) + field, field + std::to_string(block % 7)});
        link.Write(keys);
    }
    void Act(int event) {
        // The text begins with the sending time and the event number, which OnCall reads back, and
        // is filled up to 2,000 bytes. Sender and receiver are in the same process, so their
        // steady clocks agree.
        std::string text = std::to_string(Clock::now().time_since_epoch().count()) + ' ' + std::to_string(event) + ' ';
        text.resize(eventBytes, 'x');
        link.Call("Callback", text);
        link.Flush();
    }
    void OnCall(const std::string&, const std::string& text) override {
        char* rest;
        const Clock::rep sent = std::strtoll(text.c_str(), &rest, 10);
        // strtoll leaves rest behind the time, at the event number.
        const int event = std::atoi(rest);
        // A player's own event doesn't count as a delay.
        if (link.Sender() != link.Player())
            delays.push_back(std::chrono::duration<float, std::milli>(arrived.time_since_epoch() - Clock::duration(sent)).count());
        // Between 10 and 39 writes, the same number at each client of the room: event 3 gives 10 +
        // 39 % 30 = 19. Keys and values are equal too, so the copies can be compared at the end.
        for (int i = 0, writes = writesMin + event * 13 % (writesMax - writesMin); i < writes; ++i)
            link.Write(
                {{"statedata-" + std::to_string(i / seats) + "-player" + std::to_string(room * seats + i % seats), event * 100 + i}});
    }
    std::vector<std::pair<std::string, std::string>> Sorted() const {
        // Sorted, so that the order in which a copy holds its keys makes no difference.
        std::vector<std::pair<std::string, std::string>> all;
        for (const online::Change& c : link.Room()->properties.All()) all.emplace_back(c.key, c.value.text + std::to_string(c.value.whole));
        std::sort(all.begin(), all.end());
        return all;
    }

    const int room, seat;
    int batch = 0, lastEvent = 0;
    Clock::time_point arrived;
    // Declared last and so destroyed first, because the lines it opens write to arrived and bytes.
    online::RelayLink link;
};

// One thread of the load, which plays in its own rooms.
class Load {
    // When a room begins its match, relative to the start of the measurement. Earlier ones generate their boards in the warm-up.
    Clock::duration BeginOf(int room) const {
        // Gives -240 s up to 60 s: room 0 gets -240 s, room 3 about 16 s. So four fifths of the
        // matches are running at the start and the rest begin in the first minute. The LL is
        // needed because the product leaves the range of int from room 3,475 on.
        const Clock::duration begin = match / 1'000'000 * (room * 618'034LL % 1'000'000) - (match - 60s);  // evenly spread
        // Squeezes the earlier beginnings into the warm-up and keeps their order. With 4,000 rooms
        // the warm-up is 42 s, and room 0 begins at -42 + 0.2 * 40 = -34 s. The last begin about 2
        // s before the start, which leaves time for the half second of batches.
        return begin >= 0s ? begin : -warmUp + (begin + match) / (match / 1s) * ((warmUp - 2s) / 1s);
    }

public:
    Load(const online::ServerAddress& server, int firstRoom, int endRoom, Clock::duration warmUp)
        : warmUp(warmUp), thread([=, this] { Run(server, firstRoom, endRoom); }) {}
    // Waits until the thread is through, about 3 s after end. If end is never set, this doesn't
    // return.
    ~Load() { thread.join(); }

    std::atomic<int> playersIn = 0;
    // The largest time means not set yet: nobody plays and the thread doesn't stop.
    std::atomic<Clock::time_point> start{Clock::time_point::max()}, end{Clock::time_point::max()};
    std::atomic<bool> isOver = false;
    std::vector<float> delays;
    std::uint64_t bytes = 0;
    int differentCopies = 0;

private:
    void Run(const online::ServerAddress& server, int firstRoom, int endRoom) {
        online::Network network;
        std::vector<std::unique_ptr<Player>> players;
        for (int room = firstRoom; room < endRoom; ++room)
            for (int seat = 0; seat < seats; ++seat) players.push_back(std::make_unique<Player>(network, server, room, seat));
        std::size_t awake = 0, turn = 0;
        // The 3 s after end let the last events and writes arrive before copies are compared. They
        // are taken from now, since adding them to the largest time would overflow.
        for (Clock::time_point next = Clock::now(); Clock::now() - 3s < end.load(); std::this_thread::sleep_until(next += tick)) {
            // One more player every 4 ms, or 250 a second for each thread.
            awake = std::min(players.size(), awake + (++turn % 4 == 0));  // players join one by one
            const Clock::time_point first = start.load(), now = Clock::now();
            const bool isPlaying = now + warmUp >= first && now < end.load();
            // Their frames are spread out, too.
            for (std::size_t i = turn % (frame / tick); i < awake; i += frame / tick)
                players[i]->Frame(Clock::now(), first, BeginOf(firstRoom + int(i) / seats), isPlaying);
            if (turn % 64 == 0) playersIn = int(std::count_if(players.begin(), players.end(), [](const auto& p) { return p->IsIn(); }));
        }
        for (std::size_t i = 0; i < players.size(); ++i) {
            delays.insert(delays.end(), players[i]->delays.begin(), players[i]->delays.end());
            bytes += players[i]->bytes;
            // Compares with seat 0 of the same room: player 6 with player 4. Seat 0 meets itself
            // and counts only if it is in no room.
            differentCopies += !players[i]->HoldsSameAs(*players[i - i % seats]);
        }
        // Must come last, as it tells MeasureRelay that the results above are complete.
        isOver = true;
    }

    const Clock::duration warmUp;
    // Declared last, so that the thread starts when all other members are ready.
    std::thread thread;
};

std::string ServeRelay() {
    const auto folder = std::filesystem::temp_directory_path() / ("relay-bench-" + std::to_string(::getpid()));
    std::filesystem::create_directories(folder);
    services::FrontSettings settings{.certificateFile = folder / "certificate.pem", .keyFile = folder / "key.pem"};
    settings.connectionsOfAddress = settings.connections;  // all players of the load share this address
    const std::string fingerprint = services::PrepareCertificate(settings.certificateFile, settings.keyFile);
    // These live as long as the process.
    auto* clock = new services::Clock;
    auto* log = new services::Log;
    auto* relay = new services::relay::Relay(*clock, *log, {.lines = settings.connections});
    auto* front = new services::Front(settings, *log);
    // The token itself stands for the caller, so the load needs no accounts.
    front->findCaller = [](std::string_view token) { return services::Caller{std::string(token), {}}; };
    relay->AddTo(*front);
    front->Start();
    // Only after Start, since the settings name the two files in this folder.
    std::filesystem::remove_all(folder);
    return "127.0.0.1:" + std::to_string(front->Port()) + "#" + fingerprint;
}

}  // namespace

bool MeasureRelay(int rooms, int seconds) {
    engine::SetLogEnabled(false);
    const ServerProcess server(ServeRelay);
    const auto address = online::ServerAddress::Parse(server.Address());
    // Leaves one core to the relay. There is at least one thread, even where the number of cores
    // is unknown and comes as 0, and no more threads than rooms, so rooms must be at least 1.
    const int threads = std::clamp(int(std::thread::hardware_concurrency()) - 1, 1, rooms);
    std::vector<std::unique_ptr<Load>> loads;
    const Clock::duration warmUp = WarmUp(rooms);
    // The ranges join without gaps: 100 rooms on 3 threads are 0 to 33, 33 to 66 and 66 to 100,
    // each without its end.
    for (int i = 0; i < threads; ++i)
        loads.push_back(std::make_unique<Load>(*address, rooms * i / threads, rooms * (i + 1) / threads, warmUp));

    const auto playersIn = [&] {
        int in = 0;
        for (const auto& load : loads) in += load->playersIn;
        return in;
    };
    const Clock::time_point begin = Clock::now();
    while (playersIn() < rooms * seats && Clock::now() < begin + 60s) std::this_thread::sleep_for(10ms);
    std::printf("%d of %d players are in after %.1f s\n", playersIn(), rooms * seats,
                std::chrono::duration<double>(Clock::now() - begin).count());

    // The start lies a whole warm-up ahead, so the boards are written before the CPU time is first
    // read.
    const Clock::time_point start = Clock::now() + warmUp, end = start + std::chrono::seconds(seconds);
    for (auto& load : loads) {
        load->start = start;
        load->end = end;
    }
    std::this_thread::sleep_until(start);
    const double cpuBefore = server.CpuSeconds(), waitedBefore = server.WaitedSeconds();
    std::this_thread::sleep_until(end);
    const double cpu = (server.CpuSeconds() - cpuBefore) / seconds * 100;
    const double waited = (server.WaitedSeconds() - waitedBefore) / seconds * 100;
    const double memory = server.Megabytes();

    std::vector<float> delays;
    std::uint64_t bytes = 0;
    int differentCopies = 0;
    for (auto& load : loads) {
        while (!load->isOver) std::this_thread::sleep_for(10ms);
        delays.insert(delays.end(), load->delays.begin(), load->delays.end());
        bytes += load->bytes;
        differentCopies += load->differentCopies;
    }
    // Without a single event there is nothing to index below.
    if (delays.empty()) return false;
    std::sort(delays.begin(), delays.end());

    std::printf("relay: %d rooms of %d players, %d s, encrypted\n", rooms, seats, seconds);
    bool isGood = Print("one core is busy", cpu, "%", 50);
    Print("and was taken by other programs", waited, "%");
    // &= still calls Print after a miss, so all figures are shown.
    isGood &= Print("99 % of events arrive within", delays[delays.size() * 99 / 100], "ms", 10);
    Print("half of them within", delays[delays.size() / 2], "ms");
    // 128 KB for each player: 4,000 rooms may take 2,048 MB.
    isGood &= Print("memory at most", memory, "MB", 0.128 * rooms * seats);
    Print("in and out for each room", double(bytes) / 1024 / rooms / seconds, "KB/s");
    Print("copies that differ at the end", differentCopies, "");
    return isGood && differentCopies == 0;
}

}  // namespace bench
