/*
 * Checks the lowest layer: how a socket line reports its end, which server addresses can be
 * parsed, and that the relay link is given the fingerprint of its server. The line tests run
 * against a real server and use a signed-in Player just for a valid token.
 */
#include "online/Players.h"

namespace {

using namespace std::chrono_literals;

// Drops all other events and returns the first end. It empties the queue before each pause and
// gives up with an empty result after 30,000 pauses, at least 30 s.
std::optional<online::LineEnd> WaitForEnd(online::Line& line) {
    for (int i = 0; i < 30'000; ++i) {
        while (auto event = line.Take())
            if (event->end) return event->end;
        std::this_thread::sleep_for(1ms);
    }
    return {};
}

TEST(Line, ReportsWhyItEnds) {
    online::Server server;
    online::Network network;
    online::Player anna(server, "anna");
    ASSERT_TRUE(anna.SignIn());
    const auto open = [&](online::LineSettings s) { return network.OpenSocket(server.Address(), std::move(s)); };

    EXPECT_EQ(WaitForEnd(*open({.path = "/relay", .token = "stolen"})), online::LineEnd::refused);
    EXPECT_EQ(WaitForEnd(*open({.path = "/nowhere", .token = anna.calls.Token()})), online::LineEnd::refused);
    // The relay sends something every two seconds: with this short limit that counts as silence.
    EXPECT_EQ(WaitForEnd(*open({.path = "/relay", .token = anna.calls.Token(), .silence = 500ms})), online::LineEnd::silence);
    auto line = open({.path = "/relay", .token = anna.calls.Token()});
    line->Write("\xff");
    // Write alone does not send; the text leaves with Flush.
    line->Flush();
    EXPECT_EQ(WaitForEnd(*line), online::LineEnd::broken) << "the relay hangs up on nonsense";
    line = open({.path = "/relay", .token = anna.calls.Token()});
    server.Stop();
    const auto end = WaitForEnd(*line);
    // Stop may come before or after the connection is made, so either end is right.
    EXPECT_TRUE(end == online::LineEnd::broken || end == online::LineEnd::unreachable);
}

TEST(ServerAddress, ReadsWhatTheServersPrint) {
    const std::string print(64, 'A');
    const auto far = online::ServerAddress::Parse("192.168.1.5:7350#" + print);
    ASSERT_TRUE(far);
    EXPECT_EQ(far->host, "192.168.1.5");
    EXPECT_EQ(far->port, 7350);
    EXPECT_EQ(far->fingerprint, std::string(64, 'a'));
    // The brackets are taken off the host, and an address on this machine needs no fingerprint.
    EXPECT_EQ(online::ServerAddress::Parse("[::1]:80")->host, "::1");
    // In order: nothing, no port, no host, port zero, a port above 65535, text after the port, a
    // distant host without a fingerprint, and one whose fingerprint is too short.
    for (const char* text :
         {"", "localhost", ":80", "localhost:0", "localhost:99999", "localhost:80x", "192.168.1.5:7350", "192.168.1.5:7350#abc"})
        EXPECT_FALSE(online::ServerAddress::Parse(text)) << text;
}

TEST(ServerLines, TheRelayHasTheFingerprintOfItsServers) {
    // Connect is given an address without a fingerprint, which a distant host needs. It succeeds
    // because the lines add the one from their own address; nobody has to answer for that.
    online::ServerLines lines(*online::ServerAddress::Parse("203.0.113.5:7350#" + std::string(64, 'a')));
    EXPECT_TRUE(lines.relay.Connect("203.0.113.5:7350", "", "token"));
}

}  // namespace
