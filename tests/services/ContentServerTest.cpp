// What games and publishers get from the content service, and how operators switch it.
#include "services/content/ContentServer.h"

#include <gmock/gmock.h>

#include <thread>

#include "core/Digest.h"
#include "core/Files.h"
#include "services/TestHost.h"

namespace services {
namespace {

using testing::HasSubstr;

// Both members are built in the order written, so built has to stay above server, whose
// initializer fills that folder.
struct ContentServerTest : testing::Test {
    const std::filesystem::path built = NewFolder();
    // The lambda runs while the fixture is still being built and calls Build, which works because
    // Build touches nothing but built. A use of server in there would reach a member that doesn't
    // exist yet.
    TestHost server{[this] {
        core::WriteFile(built / "service/configurations.json",
                        R"([{"id":1,"configName":"computers","enable":true,"serverAvailable":true,"platform":"StandaloneWindows"}])");
        Build("database", "all tables");
        Build("maps", std::string(400'000, 'm'));
        Settings s = TestHost::Generous();
        s.content = built;
        return s;
    }()};
    ~ContentServerTest() override { std::filesystem::remove_all(built); }

    void Build(const std::string& name, const std::string& bytes) const {
        core::WriteFile(built / "AssetsBundle" / name, bytes);
        core::WriteFile(built / "AssetsBundle" / (name + ".sha256"), core::Hex(core::Sha256(bytes)));
    }
    // Returns the answer with its head; Body takes off the head where a test wants the content. An
    // empty token still sends the Authorization line, with nothing after Bearer.
    std::string Ask(const std::string& method, const std::string& path, const std::string& body = {}, const std::string& token = {},
                    const std::string& type = "application/json") {
        return Exchange(server.host->Port(), method + " /config/" + path + " HTTP/1.1\r\nConnection: close\r\nAuthorization: Bearer " +
                                                 token + "\r\nContent-Type: " + type +
                                                 "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
    }
    // Asks anew at each call, so it shows the switches as they are now. With an empty list the
    // first element is missing and the result is null, which the test of the entries switch relies
    // on.
    core::Json Config() { return core::Json::Parse(Body(Ask("GET", "configurations")))[std::size_t(0)]; }
    std::string Do(const std::vector<std::string>& words) { return Operators::Ask(server.folder, words).text; }
};

TEST_F(ContentServerTest, ListsThePackagesWithTheirDigestsAndSendsThem) {
    const core::Json files = Config()["files"];
    ASSERT_EQ(files.Size(), 2u);
    EXPECT_EQ(files[std::size_t(0)]["name"].Text(), "database");
    EXPECT_EQ(files[std::size_t(0)]["hash"].Text(), core::Hex(core::Sha256("all tables")));
    // substr drops the first character of the url, as Ask already puts /config/ in front.
    const std::string answer = Ask("GET", files[std::size_t(0)]["url"].Text().substr(1));
    EXPECT_THAT(answer, HasSubstr("Content-Length: 10\r\n"));
    EXPECT_EQ(Body(answer), "all tables");
    // configurations.json exists at that place in the content folder, so 404 means that the path
    // isn't followed out of uploads.
    EXPECT_THAT(Ask("GET", "uploads/../service/configurations.json"), HasSubstr(" 404 "));

    // A rebuilt package gets another time, the others keep theirs.
    std::filesystem::last_write_time(built / "AssetsBundle/maps", std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    const core::Json later = Config()["files"];
    EXPECT_EQ(later[std::size_t(0)], files[std::size_t(0)]);
    EXPECT_NE(later[std::size_t(1)]["updated_at"], files[std::size_t(1)]["updated_at"]);
}

TEST_F(ContentServerTest, OperatorsSwitchWhatGamesAreTold) {
    Do({"content", "maintenance", "on"});
    Do({"content", "servers", "off"});
    Do({"content", "versions", "2.0.0"});
    // Restarting before the check shows that the switches outlast the server that took them.
    server.Restart();
    const core::Json config = Config();
    EXPECT_TRUE(config["maintenance"].Flag());
    EXPECT_FALSE(config["serverAvailable"].Flag(true));
    EXPECT_EQ(config["minVersion"].Text(), "2.0.0");
    Do({"content", "builds", "off"});
    EXPECT_FALSE(Config()["enable"].Flag(true));
    Do({"content", "entries", "off"});
    EXPECT_TRUE(Config().IsNull());
    EXPECT_THAT(Do({"content", "maintenance", "perhaps"}), HasSubstr("expected on or off"));

    // The url comes from the answer fetched before entries was switched off: the package can still
    // be loaded although the list is empty now.
    const std::string maps = config["files"][std::size_t(1)]["url"].Text().substr(1);
    // Cutting holds for one download: the first answer ends early, the second brings 400,000 bytes
    // again.
    Do({"content", "cut", "maps"});
    const std::string half = Body(Ask("GET", maps));
    EXPECT_GT(half.size(), 0u);
    EXPECT_LT(half.size(), 400'000u);
    EXPECT_EQ(Body(Ask("GET", maps)).size(), 400'000u);
    EXPECT_EQ(Body(Ask("GET", "uploads/2")).size(), 400'000u) << "as older configurations know it";
}

TEST_F(ContentServerTest, OnlyAPublisherBringsNewPackages) {
    const auto signIn = [&](const std::string& password) {
        return core::Json::Parse(Body(Ask("POST", "auth/local", R"({"identifier":"publisher","password":")" + password + "\"}")))["jwt"]
            .Text();
    };
    const std::string bytes(9 << 20, 'n');  // longer than other callers may send
    // The digest travels as the Content-Type of the part. The line break before the closing --x--
    // belongs to the boundary and not to the package, which the comparison with bytes further down
    // would notice.
    const auto upload = [&](const std::string& token, const std::string& digest) {
        return Ask("POST", "upload",
                   "--x\r\nContent-Disposition: form-data; name=\"files\"; filename=\"maps-all-1\"\r\nContent-Type: " + digest +
                       "\r\n\r\n" + bytes + "\r\n--x--\r\n",
                   token, "multipart/form-data; boundary=x");
    };
    EXPECT_EQ(signIn(""), "");
    const std::string said = Do({"publisher"});
    const std::string password = said.substr(said.find("password ") + 9, 32);
    const std::string token = signIn(password);
    ASSERT_NE(token, "");
    EXPECT_THAT(upload("wrong", core::Md5(bytes)), HasSubstr(" 401 "));
    EXPECT_THAT(Ask("PUT", "configurations/1", R"({"files":[]})", "wrong"), HasSubstr(" 401 "));
    EXPECT_THAT(upload(token, core::Md5("other")), HasSubstr(" 400 "));

    const core::Json file = core::Json::Parse(Body(upload(token, core::Md5(bytes))))[std::size_t(0)];
    EXPECT_EQ(file["name"].Text(), "maps-all-1");
    const auto isOver = [&] { return Do({"show"}).starts_with("connections   0\n"); };
    // The server may count the connection a moment longer, so this waits up to 500 times 10 ms,
    // five seconds.
    for (int tries = 0; tries < 500 && !isOver(); ++tries) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_TRUE(isOver()) << "it keeps its line";
    EXPECT_EQ(file["hash"].Text(), core::Hex(core::Sha256(bytes)));
    const std::string id = std::to_string(file["id"].Whole());
    const core::Json database = Config()["files"][std::size_t(0)];
    EXPECT_THAT(Ask("PUT", "configurations/1", R"({"files":[77]})", token), HasSubstr("there is no file 77"));
    Ask("PUT", "configurations/1", R"({"files":[)" + std::to_string(database["id"].Whole()) + "," + id + "]}", token);
    server.Restart();
    // animals would come first by name. The configuration now names its files, so the new package
    // stays out and the ids of the others don't move.
    Build("animals", "a package that comes before the others");
    ASSERT_EQ(Config()["files"].Size(), 2u);
    EXPECT_EQ(Config()["files"][std::size_t(0)], database);
    EXPECT_EQ(Config()["files"][std::size_t(1)], file);
    EXPECT_EQ(Body(Ask("GET", "uploads/" + id)), bytes);
    EXPECT_THAT(Ask("DELETE", "upload/files/" + id, {}, token), HasSubstr(" 401 "));  // tokens end when the servers restart
    // The password still holds after the restart, so a new token can be had. Deleting the file
    // also takes it out of the configuration, which leaves database alone.
    Ask("DELETE", "upload/files/" + id, {}, signIn(password));
    EXPECT_EQ(Config()["files"].Size(), 1u);
}

}  // namespace
}  // namespace services
