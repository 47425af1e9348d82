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
    front.AddRoute("/game", [](Request r, Reply reply) { reply({.body = "game:" + r.path}); });
    front.AddRoute("/game/do", [](Request r, Reply reply) { reply({.body = "do:" + r.path + "?" + r.query}); });
    front.Start();
    EXPECT_EQ(Body(Get(front.Port(), "/game/users%20x")), "game:users x");
    EXPECT_EQ(Body(Get(front.Port(), "/game/do/it?a=1")), "do:it?a=1");
    EXPECT_TRUE(Get(front.Port(), "/games").starts_with("HTTP/1.1 404"));
}

TEST(Front, SendsFilesWithTheirLength) {
    const std::string path = testing::TempDir() + "front-file";
    const std::string content(300'000, 'x');
    std::ofstream(path) << content << "end";
    Log log;
    Front front({}, log);
    front.AddRoute("/config", [&](Request r, Reply reply) { reply({.file = r.path == "gone" ? path + "?" : path, .fileFrom = r.path == "rest" ? 300'000u : 0u}); });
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
    EXPECT_TRUE(Exchange(front.Port(), "POST / HTTP/1.1\r\nContent-Length: 101\r\n\r\n" + std::string(101, 'x')).starts_with("HTTP/1.1 413"));
    EXPECT_TRUE(Exchange(front.Port(), "what is this?\r\n\r\n").starts_with("HTTP/1.1 400"));
    EXPECT_EQ(Body(Get(front.Port(), "/")), "fine");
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
    front.Every(std::chrono::milliseconds(1), [&, begun = false]() mutable {
        if (!late || begun) return;
        begun = true;
        stopper = std::thread([&] { front.Stop(); });
        std::thread([late = late] { late({.body = "late"}); }).detach();
    });
    caller.join();
    EXPECT_EQ(Body(answer), "late");
    stopper.join();
}

}  // namespace
}  // namespace services
