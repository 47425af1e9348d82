/*
 * Drives the HTTP front over real connections: routing, files, limits, stopping and WebSockets,
 * and at the end the files of the log. A test adds its routes or sockets, calls Start, and then
 * talks to the port as a client would. Handlers run on the front's side while the test goes on, so
 * shared counters are atomic and tests wait for them in yielding loops. A log and a socket handler
 * are declared before the front that refers to them, so that they outlive it.
 */
#include "services/Front.h"

#include <fstream>
#include <thread>

#include "services/Log.h"
#include "services/TestHost.h"

namespace services {
namespace {

std::string Get(std::uint16_t port, const std::string& target) {
    return Exchange(port, "GET " + target + " HTTP/1.1\r\nHost: x\r\nConnection: close\r\n\r\n");
}

TEST(Front, RoutesByTheLongestPrefix) {
    Log log;
    Front front({}, log);
    // The handler gets the path behind its prefix, decoded: /game/users%20x arrives as "users x".
    // /game/do/it fits both routes and goes to the longer one as "it". /games merely begins with
    // the same letters and belongs to neither.
    front.AddRoute("/game", [](Request r, Reply reply) { reply({.body = "game:" + r.path}); });
    front.AddRoute("/game/do", [](Request r, Reply reply) { reply({.body = "do:" + r.path + "?" + r.query}); });
    front.Start();
    EXPECT_EQ(Body(Get(front.Port(), "/game/users%20x")), "game:users x");
    EXPECT_EQ(Body(Get(front.Port(), "/game/do/it?a=1")), "do:it?a=1");
    EXPECT_TRUE(Get(front.Port(), "/games").starts_with("HTTP/1.1 404"));
}

TEST(Front, OneFailureEndsNothingElse) {
    Log log;
    Front front({}, log);
    std::atomic<int> rounds = 0;
    front.AddRoute("/", [](Request, Reply reply) { reply({.body = "fine"}); });
    // The first two rounds throw, so reaching the fourth shows that a failing round doesn't end
    // the timer.
    front.Every(std::chrono::milliseconds(1), [&] {
        if (++rounds < 3) throw std::runtime_error("a round that fails");
    });
    front.Start();
    front.Post([] { throw std::runtime_error("work that fails"); });
    while (rounds < 4) std::this_thread::yield();
    EXPECT_EQ(Body(Get(front.Port(), "/")), "fine");
}

TEST(Front, SendsFilesWithTheirLength) {
    const std::string path = testing::TempDir() + "front-file";
    const std::string content(300'000, 'x');
    // The unnamed stream closes at the end of this statement, so the file is complete before it is
    // sent: 300,000 bytes and the three of "end".
    std::ofstream(path) << content << "end";
    Log log;
    Front front({}, log);
    front.AddRoute("/config", [&](Request r, Reply reply) {
        reply({.file = r.path == "gone" ? path + "?" : path, .fileFrom = r.path == "rest" ? 300'000u : 0u});
    });
    front.Start();
    const std::string answer = Get(front.Port(), "/config/file");
    EXPECT_NE(answer.find("Content-Length: 300003"), answer.npos);
    EXPECT_EQ(Body(answer), content + "end");
    EXPECT_EQ(Body(Get(front.Port(), "/config/rest")), "end");
    EXPECT_TRUE(Get(front.Port(), "/config/gone").starts_with("HTTP/1.1 404"));
}

TEST(Front, RefusesWhatIsTooLongAndWhatIsNoHttp) {
    Log log;
    Front front({.bodyBytes = 100}, log);
    front.AddRoute("/", [](Request, Reply reply) { reply({.body = "fine"}); });
    front.Start();
    EXPECT_TRUE(
        Exchange(front.Port(), "POST / HTTP/1.1\r\nContent-Length: 101\r\n\r\n" + std::string(101, 'x')).starts_with("HTTP/1.1 413"));
    EXPECT_TRUE(Exchange(front.Port(), "what is this?\r\n\r\n").starts_with("HTTP/1.1 400"));
    EXPECT_EQ(Body(Get(front.Port(), "/")), "fine");
}

TEST(Front, RefusesConnectionsAboveItsLimit) {
    Log log;
    Front front({.connections = 1}, log);
    front.AddRoute("/", [](Request, Reply reply) { reply({.body = "fine"}); });
    front.Start();
    // An unfinished request keeps its connection open and so fills the only place. The next caller
    // is refused until the front has noticed the close.
    const int first = SendTo(front.Port(), "GET");
    while (front.ConnectionCount() == 0) std::this_thread::yield();
    EXPECT_TRUE(Get(front.Port(), "/").starts_with("HTTP/1.1 503"));
    ::close(first);
    while (front.ConnectionCount() != 0) std::this_thread::yield();
    EXPECT_EQ(Body(Get(front.Port(), "/")), "fine");
}

TEST(Front, OneAddressTakesOnlyItsShare) {
    Log log;
    Front front({.connectionsOfAddress = 5, .bytesOfAddress = 1 << 20}, log);
    // The last function allows bodies of 8 MB on this route. The 3,000,000 bytes announced below
    // are thus short enough for the route, and the 503 comes from the share of 1 MB per address,
    // before any of the body is sent.
    front.AddRoute(
        "/", [](Request r, Reply reply) { reply({.body = std::string(r.path == "much" ? 2 << 20 : 5, 'x')}); },
        [](const std::string&) { return std::size_t(8 << 20); });
    front.Start();
    std::vector<int> slow;
    for (int i = 0; i < 50; ++i) slow.push_back(SendTo(front.Port(), "GET", "127.0.0.2"));
    while (front.ConnectionCount() < 5) std::this_thread::yield();
    EXPECT_LE(front.ConnectionCount(), 20u);
    EXPECT_EQ(Body(Get(front.Port(), "/")), "xxxxx");
    for (const int line : slow) ::close(line);

    EXPECT_TRUE(Exchange(front.Port(), "POST / HTTP/1.1\r\nContent-Length: 3000000\r\n\r\n").starts_with("HTTP/1.1 503"));
    // The answer of 2 MB is also above the share, and the caller gets nothing at all.
    EXPECT_EQ(Get(front.Port(), "/much"), "");
    EXPECT_EQ(Body(Get(front.Port(), "/")), "xxxxx");
}

TEST(Front, StopsOnlyAfterAnswersUnderWay) {
    Log log;
    Front front({}, log);
    Reply late;
    front.AddRoute("/", [&](Request, Reply reply) { late = std::move(reply); });
    front.Start();
    std::string answer;
    std::thread caller([&] { answer = Get(front.Port(), "/"); });
    while (front.ConnectionCount() == 0) std::this_thread::yield();
    std::thread stopper;
    // Waits until the handler has put its reply aside, then begins to stop and answers late. Stop
    // gets a thread of its own because it waits for the answer under way; begun keeps later rounds
    // from doing this again.
    front.Every(std::chrono::milliseconds(1), [&, begun = false]() mutable {
        if (!late || begun) return;
        begun = true;
        stopper = std::thread([&] { front.Stop(); });
        std::thread([late = late] { late({.body = "late"}); }).detach();
    });
    // stopper is set before the late answer is sent, so once the caller has it, there is a thread
    // to join.
    caller.join();
    EXPECT_EQ(Body(answer), "late");
    stopper.join();
}

// Sends more than the other side reads.
struct Chatterbox : SocketHandler {
    std::atomic<int> closed = 0;
    void Opened(Socket& s) override {
        for (int i = 0; i < 100; ++i) s.Send(std::string(100'000, 'x'));
    }
    Taken Received(Socket&, std::string_view message) override { return {message.size()}; }
    void Closed(Socket&) override { ++closed; }
};

std::string Upgrade(const std::string& path, const std::string& token) {
    return "GET " + path +
           " HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: "
           "dGhlIHNhbXBsZSBub25jZQ==\r\nAuthorization: Bearer " +
           token + "\r\n\r\n";
}

TEST(Front, SocketsNeedAKnownCallerWhoAlsoReads) {
    Log log;
    Chatterbox handler;
    Front front({}, log);
    front.AddSocket("/chat", handler);
    // Only the token fox is known. For wolf the upgrade ends with 401, and the handler hears
    // nothing of it.
    front.findCaller = [](std::string_view token) { return token == "fox" ? std::optional(Caller{"1", "2", "fox"}) : std::nullopt; };
    front.Start();
    EXPECT_TRUE(Exchange(front.Port(), Upgrade("/chat", "wolf")).starts_with("HTTP/1.1 401"));
    EXPECT_EQ(handler.closed, 0);
    // 10 MB at once are more than may be queued.
    EXPECT_TRUE(Exchange(front.Port(), Upgrade("/chat", "fox")).starts_with("HTTP/1.1 101"));
    while (!handler.closed) std::this_thread::yield();
    EXPECT_EQ(handler.closed, 1);
}

// Takes one byte at a time.
struct Listener : SocketHandler {
    std::atomic<int> heard = 0, closed = 0;
    void Opened(Socket&) override {}
    // What isn't taken is offered again, so one message of 120 bytes becomes 120 calls, and each
    // counts as a request.
    Taken Received(Socket&, std::string_view) override {
        ++heard;
        return {1};
    }
    void Closed(Socket&) override { ++closed; }
};

TEST(Front, SocketsLimitRequestsPerSecondAndConnectionsPerPlayer) {
    Log log;
    Listener handler;
    Front front({}, log);
    front.AddSocket("/talk", handler, {.requestsPerSecond = 50, .linesOfPlayer = 3, .isText = true});
    // The token becomes the caller's first field, so fox, owl and mole are different players to
    // the limits.
    front.findCaller = [](std::string_view token) { return Caller{std::string(token), "phone", "fox"}; };
    front.Start();
    // Builds a client's frame by hand: 0x81 is a whole text message, 0x82 a binary one. The second
    // byte holds the mask bit and the length, which fits up to 125. A mask of four zeros leaves
    // the text as it is.
    const auto frame = [](char first, const std::string& text) { return std::string{first, char(0x80 | text.size()), 0, 0, 0, 0} + text; };
    const auto talk = [&](const std::string& who, char kind, const std::string& text) {
        const int line = SendTo(front.Port(), Upgrade("/talk", who));
        EXPECT_TRUE(ReadHead(line).starts_with("HTTP/1.1 101"));
        Send(line, frame(kind, text));
        return line;
    };
    const int line = talk("fox", char(0x81), std::string(120, 'x'));
    while (handler.heard < 100) std::this_thread::yield();
    // At 50 a second, 100 requests pass at once and the other 20 need about 400 ms. Half of that
    // is asked for, to leave room for a slow start of the clock.
    const auto start = std::chrono::steady_clock::now();
    while (handler.heard < 120) std::this_thread::yield();
    EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(200)) << "two seconds' worth may come at once";
    ::close(line);

    // This socket takes text, so a binary message closes the line without reaching Received:
    // closed rises to two and heard stays at 120.
    const int binary = talk("owl", char(0x82), "x");
    while (handler.closed < 2) std::this_thread::yield();
    EXPECT_EQ(handler.heard, 120);
    ::close(binary);

    std::vector<int> lines;
    for (int i = 0; i < 3; ++i) lines.push_back(talk("mole", char(0x81), "x"));
    EXPECT_TRUE(Exchange(front.Port(), Upgrade("/talk", "mole")).starts_with("HTTP/1.1 503"));
    for (const int open : lines) ::close(open);
}

TEST(Log, StartsNewFilesAndKeepsFive) {
    const auto folder = NewFolder();
    std::filesystem::create_directories(folder);
    Clock clock;
    const std::string long_(190, 'x');
    // Opens the log 80 times and writes about 800 KB each time, so new files are begun across
    // restarts as well.
    for (int start = 0; start < 80; ++start) {
        Log log(clock, folder / "servers.log");
        for (std::size_t bytes = 0; bytes < (800 << 10); bytes += 220) log.Write("test", "fox", long_, "two\nlines");
    }
    std::size_t files = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        ++files;
        EXPECT_LE(file.file_size(), Log::maxFileBytes);
    }
    EXPECT_EQ(files, Log::filesKept);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace services
