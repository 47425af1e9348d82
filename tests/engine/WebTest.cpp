/*
 * Checks which addresses a call may reach, how each way a call can end shows in its WebAnswer, and
 * who still hears of it after a cancel. The first two tests call SetWebSender({}) after making the
 * Bench and then talk over real sockets to OneAnswer, a server on its own thread that takes a
 * single call. The last one keeps the sender of the Bench and hands out the answers itself. In
 * both cases answers arrive only while frames run, so a test must run frames before it looks.
 */
#include "engine/Web.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/PublicAddress.h"
#include "engine/Scene.h"

namespace {

using namespace engine;

// Answers one call on this machine with the bytes it was given, and never answers if they are empty.
class OneAnswer {
public:
    explicit OneAnswer(std::string answer) : listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port is still 0 here, so the system picks a free one, and getsockname reads it back.
        // Listening starts before the thread does, so a caller can connect as soon as the
        // constructor returns.
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 1);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        thread = std::thread([this, answer = std::move(answer)] {
            const int line = accept(listener, nullptr, nullptr);
            std::array<char, 4096> bytes{};
            // The question is stored before the answer is written, so whoever has received an
            // answer finds it complete.
            if (const auto got = read(line, bytes.data(), bytes.size()); got > 0) question.assign(bytes.data(), std::size_t(got));
            if (answer.empty()) (void)!read(line, bytes.data(), bytes.size());  // until the caller gives up
            else (void)!write(line, answer.data(), answer.size());
            close(line);
        });
    }
    ~OneAnswer() {
        // If nobody has called, the thread still waits in accept and join would never return. The
        // shutdown wakes it: accept gives -1, the read fails and question stays empty. The
        // listener is closed only after the join, while no thread uses it any more.
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }
    std::string GetAddress() const { return "http://127.0.0.1:" + std::to_string(port); }
    std::string question;

private:
    int listener, port = 0;
    std::thread thread;
};

// Over a real connection, so the frames follow real time.
const WebAnswer& WaitFor(const WebCall& call) {
    // Each round advances the frames by 1 ms and sleeps as long, so the test gives up after five
    // seconds at the earliest.
    for (int i = 0; i < 5000 && !call.IsDone(); ++i) {
        RunFrame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(call.IsDone());
    return call.GetAnswer();
}

TEST(Web, AddressesFromStrangersReachOnlyThePublicInternet) {
    const std::pair<const char*, bool> addresses[] = {
        {"8.8.4.4", true},         {"172.32.0.1", true},   {"10.1.2.3", false},         {"127.0.0.1", false},
        {"100.64.0.1", false},     {"172.31.9.9", false},  {"192.168.1.1", false},      {"169.254.169.254", false},
        {"0.0.0.0", false},        {"224.0.0.1", false},   {"255.255.255.255", false},  {"2600::1", true},
        {"::1", false},            {"::", false},          {"fe80::1", false},          {"fd00::1", false},
        {"::ffff:10.0.0.1", false}, {"::ffff:8.8.4.4", true}, {"64:ff9b::192.168.1.1", false}, {"64:ff9b::8.8.4.4", true}};
    for (const auto& [text, isPublic] : addresses) {
        sockaddr_in6 six{};
        sockaddr_in four{};
        six.sin6_family = AF_INET6;
        four.sin_family = AF_INET;
        const bool isFour = inet_pton(AF_INET, text, &four.sin_addr) == 1;
        ASSERT_TRUE(isFour || inet_pton(AF_INET6, text, &six.sin6_addr) == 1) << text;
        EXPECT_EQ(IsPublicAddress(isFour ? reinterpret_cast<const sockaddr&>(four) : reinterpret_cast<const sockaddr&>(six)), isPublic)
            << text;
    }

    Bench bench;
    SetWebSender({});
    for (const char* scheme : {"http", "https"}) {
        OneAnswer router("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
        // The first four characters, "http", are replaced by the scheme. The router would answer
        // well, so a failure together with an empty question shows that the call was refused
        // before any byte was sent.
        const WebCall call = SendWeb({.address = scheme + router.GetAddress().substr(4), .isStrangers = true});
        EXPECT_FALSE(WaitFor(call).IsOk()) << scheme;
        EXPECT_EQ(router.question, "") << "nobody called";
    }
}

TEST(Web, EveryOutcomeOfACallIsAnAnswer) {
    Bench bench;
    SetWebSender({});
    struct Case {
        // A "*" as error accepts any failure whatever its wording, and as bytes any content.
        std::string answer, error;
        int status;
        std::string bytes;
    };
    // The third server promises 50 bytes and sends 5, so 45 are missing, yet the 5 are kept. The
    // fourth sends 9000 where 5000 are allowed. The fifth redirects to a file, which must not be
    // followed, so the status stays 302.
    for (const Case& c :
         {Case{"HTTP/1.1 200 OK\r\nContent-Length: 5\r\nX-Kind: tea\r\n\r\nhello", "", 200, "hello"},                                   //
          Case{"HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", "404", 404, "gone"},                                          //
          Case{"HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhello", "transfer closed with 45 bytes remaining to read", 200, "hello"},  //
          Case{"HTTP/1.1 200 OK\r\nContent-Length: 9000\r\n\r\n" + std::string(9000, 'x'), "the answer is too long", 200, "*"},         //
          Case{"HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n", "*", 302, ""},                        //
          Case{"", "the server has been silent for too long", 0, ""}}) {
        OneAnswer server(c.answer);
        // The silent server gets a patience of only 0.1 seconds, so that its case ends soon.
        const WebCall call = SendWeb({.address = server.GetAddress() + "/list",
                                      .method = "POST",
                                      .headers = {{"X-Who", "fox"}},
                                      .body = "{}",
                                      .silence = c.answer.empty() ? 0.1 : 30,
                                      .maxBytes = 5000});
        EXPECT_FALSE(call.IsDone());
        const WebAnswer& answer = WaitFor(call);
        EXPECT_EQ(answer.status, c.status) << answer.error;
        EXPECT_EQ(c.error == "*" && !answer.IsOk() ? "*" : answer.error, c.error);
        EXPECT_TRUE(c.bytes == "*" || c.bytes == answer.bytes) << answer.bytes;
        // Only the first case gets here. Its header was sent as X-Kind, so the lookup must ignore
        // case.
        if (answer.IsOk()) {
            EXPECT_EQ(answer.GetHeader("x-kind"), "tea");
            EXPECT_EQ(call.GetLength(), 5);
            EXPECT_THAT(server.question, testing::AllOf(testing::StartsWith("POST /list HTTP/1.1\r\n"),
                                                        testing::HasSubstr("X-Who: fox\r\n"), testing::EndsWith("\r\n\r\n{}")));
        }
    }
    for (const char* address : {"http://127.0.0.1:1/", "file:///etc/passwd", "no address at all"}) {
        const WebCall call = SendWeb({.address = address});
        EXPECT_FALSE(WaitFor(call).IsOk()) << address;
    }
}

TEST(Web, CancelledCallsAndDestroyedCallersGetNoAnswer) {
    struct Caller : Behaviour {
        int answers = 0;
    };
    Bench bench;
    int answers = 0;
    const auto count = [&](const WebAnswer&) { ++answers; };
    auto* caller = CreateNode("caller")->Add<Caller>();
    SendWeb({.address = "a"}, count);
    WebCall cancelled = SendWeb({.address = "b"}, count);
    SendWeb({.address = "c"}, Bound(caller, count));
    EXPECT_TRUE(bench.Answer("a", {.status = 200}));
    EXPECT_TRUE(bench.Answer("b", {.status = 200}));
    EXPECT_TRUE(bench.Answer("c", {.status = 200}));
    EXPECT_EQ(answers, 0) << "never inside the call";
    // All three answers are in but not yet delivered. Cancelling b and destroying the caller to
    // which c is bound must still stop them, so the next frame counts only a.
    cancelled.Cancel();
    Destroy(caller->GetNode());
    bench.Frame();
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(cancelled.GetAnswer().error, "cancelled");
}

}  // namespace
