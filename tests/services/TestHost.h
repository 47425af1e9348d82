// A running server with its own folder, and a caller that speaks plain HTTP with it.
#pragma once
#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <optional>

#include "services/Clock.h"
#include "services/Host.h"
#include "wire/Game.h"

namespace services {

// The process id and the counter keep test runs and tests in one run apart. Leftovers under the
// same name are deleted, but the folder itself is not created.
inline std::filesystem::path NewFolder() {
    static int count = 0;
    const auto folder = std::filesystem::path(testing::TempDir()) / ("host-" + std::to_string(::getpid()) + '-' + std::to_string(++count));
    std::filesystem::remove_all(folder);
    return folder;
}

// send may take only a part, so the loop goes on from there. MSG_NOSIGNAL turns a closed
// connection into an error instead of a signal that would end the test program. Errors end the
// loop silently; the caller notices by the missing answer.
inline void Send(int line, const std::string& bytes) {
    for (std::size_t sent = 0; sent < bytes.size();) {
        const ssize_t n = ::send(line, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (n <= 0) return;
        sent += std::size_t(n);
    }
}

// Sends raw bytes to a port of this machine, from another of its addresses if need be; -1 if nothing listens there.
inline int SendTo(std::uint16_t port, const std::string& bytes, const char* from = "127.0.0.1") {
    const int line = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in to{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    sockaddr_in own{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {::inet_addr(from)}, .sin_zero = {}};
    // Binding is needed only for another sender's address. Port 0 leaves the choice of the port to
    // the system.
    if (own.sin_addr.s_addr != to.sin_addr.s_addr) ::bind(line, reinterpret_cast<sockaddr*>(&own), sizeof own);
    if (::connect(line, reinterpret_cast<sockaddr*>(&to), sizeof to) != 0) {
        ::close(line);
        return -1;
    }
    Send(line, bytes);
    // The socket now belongs to the caller, who has to close it.
    return line;
}

// The first part of the answer, up to the blank line after the head.
inline std::string ReadHead(int line) {
    std::string head;
    // Reads single bytes so that nothing of the body is taken from the socket. It also stops when
    // the connection ends, and then returns what came so far.
    for (char c = 0; !head.ends_with("\r\n\r\n") && ::recv(line, &c, 1, 0) > 0;) head += c;
    return head;
}

// The whole answer, until the server hangs up.
inline std::string Exchange(std::uint16_t port, const std::string& bytes) {
    const int line = SendTo(port, bytes);
    std::string answer;
    char piece[4096];
    // Reads until the other side closes, so the request should ask for "Connection: close", or
    // this waits as long as the server keeps the line open. Without a connection the answer is
    // empty.
    for (ssize_t n; line >= 0 && (n = ::recv(line, piece, sizeof piece, 0)) > 0;) answer.append(piece, std::size_t(n));
    if (line >= 0) ::close(line);
    return answer;
}

// Gives an empty string both for an answer without a body and for one that broke off inside the
// head.
inline std::string Body(const std::string& answer) {
    const std::size_t end = answer.find("\r\n\r\n");
    return end == answer.npos ? std::string() : answer.substr(end + 4);
}

// A call's answer as JSON; {reason, text} if it failed, null if the connection broke.
inline core::Json Post(std::uint16_t port, const std::string& path, const std::string& body, const std::string& token = {},
                       const std::string& requestId = {}) {
    const std::string answer =
        Exchange(port, "POST " + path + " HTTP/1.1\r\nConnection: close\r\nAuthorization: Bearer " + token +
                           "\r\nRequest-Id: " + requestId + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
    return Body(answer).empty() ? core::Json() : core::Json::Parse(Body(answer));
}
inline core::Json Call(std::uint16_t port, const std::string& name, const std::string& body, const std::string& token = {},
                       const std::string& requestId = {}) {
    return Post(port, "/game/" + name, body, token, requestId);
}

// Owns the folder, the settings and the server that uses them. The server lives in an optional so
// that a test can stop it, change the folder or the settings, and start it again on the same data.
class TestHost {
public:
    explicit TestHost(Settings settings = Generous(), StartMore objectServer = nullptr) : settings(settings), objectServer(objectServer) {
        Start();
    }
    ~TestHost() {
        // The server goes first, since it still works with files in the folder.
        host.reset();
        std::filesystem::remove_all(folder);
    }
    // Limits so high that tests with many calls don't run into them. The brake on wrong passwords
    // is not affected, as the sign-in tests show.
    static Settings Generous() {
        Settings s;
        s.newAccountsPerHour = s.callsPerMinute = 1'000'000;
        return s;
    }
    // Hands over the settings as they are now, so changes made by a test count from the next
    // start.
    void Start() { host.emplace(folder, settings, objectServer); }
    void Restart() {
        host.reset();
        Start();
    }

    core::Json Call(const std::string& name, const std::string& body, const std::string& token = {}, const std::string& requestId = {}) {
        // The full name is needed because the member Call hides the free function.
        return services::Call(host->Port(), name, body, token, requestId);
    }
    std::string ReasonOf(const std::string& name, const std::string& body, const std::string& token = {}) {
        // Only failures carry a reason, so a successful answer falls back to "done".
        return Call(name, body, token)["reason"].Text("done");
    }

    struct Player {
        std::string id, token, refresh;
    };
    Player SignIn(const std::string& device) {
        // The suffix brings even short names over the 16 characters that a guest id needs: "fox"
        // becomes fox-0123456789abcdef. The same name always means the same device.
        const core::Json s = Call("signIn", R"({"kind":"guest","id":")" + device + R"(-0123456789abcdef"})");
        // EXPECT and not ASSERT, because ASSERT can't be used in a function that returns a value.
        EXPECT_EQ(s["reason"].Text(), "") << s["text"].Text();
        return {s["userId"].Text(), s["token"].Text(), s["refresh"].Text()};
    }

    const std::filesystem::path folder = NewFolder();
    Settings settings;
    const StartMore objectServer;
    std::optional<Host> host;
};

}  // namespace services
