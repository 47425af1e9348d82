// The object server: who gets in, whose objects are whose, and what strangers may do with them.
#include "services/objects/ObjectServer.h"

#include <gmock/gmock.h>

#include "core/Digest.h"
#include "core/Files.h"
#include "services/DamagedFile.h"
#include "services/TestHost.h"

namespace services {
namespace {

using core::Json, testing::ElementsAre, testing::UnorderedElementsAre;

const std::string digest(64, 'a');
// Derived("guest") is "guest.", 64 times the letter a, and "@" with the mail domain. Tests for bad
// names pass something else in place of the digest.
std::string Derived(const std::string& kind, const std::string& of = digest) {
    return kind + '.' + of + '@' + std::string(wire::objects::mailDomain);
}

class ObjectServerTest : public testing::Test {
protected:
    // The setting is one half of the switch. The other is objects::Start, which the server gets as
    // an argument.
    static Settings On() {
        Settings settings = TestHost::Generous();
        settings.objectServer = true;
        return settings;
    }
    struct Somebody {
        std::string token, player, profile;
    };
    // Asks for the port anew each time, because a test may have replaced or restarted the server.
    Json Ask(const std::string& name, const Json& body, const std::string& token = {}, const std::string& request = {}) {
        return Post(server->host->Port(), "/parse/" + name, core::ToJson(body), token, request);
    }
    static Json Object(std::initializer_list<std::pair<const char*, Json>> members) {
        Json object = Json::Object();
        for (const auto& [key, value] : members) object.Set(key, value);
        return object;
    }
    static Json List(std::initializer_list<Json> items) {
        Json list = Json::List();
        for (const Json& item : items) list.Add(item);
        return list;
    }
    Json SignUp(const std::string& name, const std::string& password = "correct horse") {
        return Ask("signUp", Object({{"username", name}, {"password", password}}));
    }
    // Gives an empty id when the server refuses, so callers that depend on success have to check
    // it.
    std::string Create(const std::string& token, const char* className) {
        return Ask("create", Object({{"class", className}}), token)["objects"][std::size_t(0)]["id"].Text();
    }
    // Hashing the name gives each player a digest of the right form and a different one for each
    // name. The order in the braces matters: a list in braces is evaluated from left to right, and
    // a profile can't be made before the player's data.
    Somebody Enter(const std::string& name) {
        const std::string token = SignUp(Derived("guest", core::Hex(core::Sha256(name))))["token"].Text();
        return {token, Create(token, "PlayerData"), Create(token, "Profile")};
    }
    // The fields in set are replaced and those in add are incremented. A save that succeeds has no
    // reason in its answer, which is what the tests look for.
    Json Save(const std::string& token, const char* className, const std::string& id, const Json& set, const Json& add = Json::Object()) {
        return Ask("save", Object({{"class", className}, {"id", id}, {"set", set}, {"add", add}}), token);
    }
    // Returns what the owner of this token may see, so the same record can have fewer fields for a
    // stranger.
    Json Fields(const std::string& token, const char* className, const std::string& id) {
        const Json found = Ask("find", Object({{"class", className}, {"values", List({id})}}), token);
        return found["objects"][std::size_t(0)]["fields"];
    }

    // An optional, so that a test can stop this server or put one with other settings in its
    // place.
    std::optional<TestHost> server{std::in_place, On(), objects::Start};
};

TEST_F(ObjectServerTest, ChecksEverySignIn) {
    server.reset();
    Settings strict = On();
    // With this off, nobody gets in with an id that can't be checked. The fixture's own settings
    // let the steam name in, which the test of links relies on.
    strict.uncheckedSignIn = false;
    server.emplace(strict, objects::Start);
    const std::string good = "correct horse";
    // The rows share one server and build on each other: anna has to exist before she signs up
    // again. ANNA with another password gets wrongLogin and no account of her own, so case doesn't
    // tell names apart.
    const struct {
        const char* call;
        std::string name, password, outcome;
    } cases[] = {
        {"signUp", "anna", "short", "refused"},
        {"signUp", "anna", good, "done"},
        {"signUp", "anna", good, "done"},  // once more, since the answer may have been lost
        {"signUp", "ANNA", "another password", "wrongLogin"},
        {"login", "anna", "another password", "wrongLogin"},
        {"signUp", "anna@forest.org", good, "done"},
        {"login", "anna@forest.org", good, "done"},
        {"signUp", Derived("guest"), good, "done"},
        {"signUp", Derived("guest", "of a device"), good, "badInput"},
        {"signUp", Derived("owl"), good, "badInput"},
        {"signUp", Derived("steam"), good, "refused"},  // nobody checks whose id that is
        {"login", Derived("facebook"), good, "refused"},
    };
    // A success carries no reason, so the default "done" stands for it in the table.
    for (const auto& c : cases)
        EXPECT_EQ(Ask(c.call, Object({{"username", c.name}, {"password", c.password}}))["reason"].Text("done"), c.outcome)
            << c.call << ' ' << c.name;
}

TEST_F(ObjectServerTest, RecordsAreMadeOnceAndShowWhatIsNew) {
    const Somebody fox = Enter("fox");
    // Making a record again returns the first one, so a client that lost the answer can simply
    // repeat the request.
    EXPECT_EQ(Create(fox.token, "PlayerData"), fox.player);
    EXPECT_EQ(Create(fox.token, "Profile"), fox.profile);
    EXPECT_EQ(Ask("user", Json::Object(), fox.token)["objects"][std::size_t(0)]["fields"]["playerDataId"].Text(), fox.player);
    const Json data = Fields(fox.token, "PlayerData", fox.player), profile = Fields(fox.token, "Profile", fox.profile);
    // The two records point at each other, although the data was made before its profile existed.
    EXPECT_EQ(data["profileId"].Text(), fox.profile);
    EXPECT_EQ(data["gameData"], Json(""));
    EXPECT_TRUE(data["mailsBox"].IsObject() && data["friends"].IsList());
    EXPECT_EQ(profile["playerDataId"].Text(), fox.player);
    EXPECT_EQ(profile["vote"], Json(0));
    // Find() tells a field that isn't there from one with a value. The vote above is there from
    // the start with 0, while exp is left out.
    EXPECT_EQ(profile.Find("exp"), nullptr);
    // A player without data has no profile either.
    EXPECT_EQ(Ask("create", Object({{"class", "Profile"}}), SignUp(Derived("guest"))["token"].Text())["reason"].Text(), "notFound");
}

// The stranger tries to read, set and increment every field.
TEST_F(ObjectServerTest, AStrangerGetsAndChangesOnlyWhatIsOpen) {
    const Somebody fox = Enter("fox"), wolf = Enter("wolf");
    std::vector<std::string> read, set, added;
    for (const auto& [className, id] : {std::pair{"PlayerData", fox.player}, {"Profile", fox.profile}}) {
        // The list of fields comes from what the owner sees, so a new field is tried without a
        // change to this test.
        const Json before = Fields(fox.token, className, id);
        // With few or no fields the loop would try next to nothing and still pass.
        ASSERT_GT(before.Size(), 5u);
        for (const std::string& key : before.keys) {
            if (Fields(wolf.token, className, id).Find(key)) read.push_back(key);
            // Values of several kinds, because a field may be refused for its type rather than for
            // its owner. A field is listed once for each value that is accepted, so a single
            // "invite" below means that one of the five got through.
            for (const Json& value : {Json(R"({"room":"ABCD"})"), Json(digest), Json(7), Json::Object(), Json::List()})
                if (Save(wolf.token, className, id, Object({{key.c_str(), value}}))["reason"].IsNull()) set.push_back(key);
            for (const int amount : {-1, 2, 1})
                if (Save(wolf.token, className, id, Json::Object(), Object({{key.c_str(), amount}}))["reason"].IsNull())
                    added.push_back(key + std::to_string(amount));
        }
    }
    // Both records together. Whoever adds a field that strangers may read has to add it here.
    EXPECT_THAT(read, UnorderedElementsAre("gameData", "profileId", "displayName", "imageUrl", "lastUpdate", "report", "vote", "rank",
                                           "killCount", "winCount", "playerDataId"));
    EXPECT_THAT(set, ElementsAre("invite"));
    // The amount is part of the name: "report1" and "vote1" mean that adding 1 worked, while 2 and
    // -1 were refused for every field.
    EXPECT_THAT(added, UnorderedElementsAre("report1", "vote1"));
    const Json after = Fields(fox.token, "Profile", fox.profile);
    EXPECT_EQ(after["vote"], Json(1));
    // The server doesn't keep the invite as it was sent: only the room was given, and a name came
    // with it.
    EXPECT_EQ(after["invite"].Text(), R"({"room":"ABCD","name":""})");
    // Players can't vote for themselves, and a save changes only the fields that it sets.
    EXPECT_EQ(Save(fox.token, "Profile", fox.profile, Object({{"vote", 99}}))["reason"].Text(), "refused");
    // Their own votes are closed to players both ways, by setting and by adding.
    EXPECT_EQ(Save(fox.token, "Profile", fox.profile, Json::Object(), Object({{"vote", 1}}))["reason"].Text(), "refused");
    EXPECT_TRUE(Save(fox.token, "Profile", fox.profile, Object({{"rank", 5}}))["reason"].IsNull());
    EXPECT_EQ(Fields(wolf.token, "Profile", fox.profile)["vote"], Json(1));
    // The two back ends don't know each other's players.
    EXPECT_EQ(server->ReasonOf("account", "{}", fox.token), "signedOut");
    EXPECT_EQ(Ask("user", Json::Object(), server->SignIn("fox").token)["reason"].Text(), "signedOut");
}

TEST_F(ObjectServerTest, ADisplayNameBelongsToOnePlayer) {
    const Somebody fox = Enter("fox"), owl = Enter("owl");
    EXPECT_TRUE(Save(fox.token, "Profile", fox.profile, Object({{"displayName", "MOCHI"}}))["reason"].IsNull());
    // Upper and lower case and the space at the end don't make another name.
    EXPECT_EQ(Save(owl.token, "Profile", owl.profile, Object({{"displayName", "Mochi "}, {"rank", 3}}))["reason"].Text(), "taken");
    // The rank came in the same save as the taken name, so it must not be stored either.
    EXPECT_EQ(Fields(owl.token, "Profile", owl.profile)["rank"], Json(0)) << "all or nothing";
    // A new name sets the old one free, which is why the owl can take MOCHI in the next step.
    EXPECT_TRUE(Save(fox.token, "Profile", fox.profile, Object({{"displayName", "SUSHI"}}))["reason"].IsNull());
    EXPECT_TRUE(Save(owl.token, "Profile", owl.profile, Object({{"displayName", "MOCHI"}, {"rank", 3}}))["reason"].IsNull());
    // Puts SUSHI at rank 4 above MOCHI at 3, for the search by highest rank below.
    Save(fox.token, "Profile", fox.profile, Object({{"rank", 4}}));

    // Returns the names in the order of the answer, and ElementsAre checks that order too.
    const auto find = [&](const Json& query) {
        const Json found = Ask("find", query, fox.token)["objects"];
        std::vector<std::string> names;
        for (const Json& object : found.items) names.push_back(object["fields"]["displayName"].Text());
        return names;
    };
    const auto by = [&](const char* key, const char* match, const Json& values) {
        return Object({{"class", "Profile"}, {"key", key}, {"match", match}, {"values", values}});
    };
    EXPECT_THAT(find(by("displayName", "equal", List({"MOCHI"}))), ElementsAre("MOCHI"));
    EXPECT_THAT(find(by("displayName", "begins", List({"SU"}))), ElementsAre("SUSHI"));
    // The same kind of beginning that finds SUSHI above finds nothing here, as "equal" wants the
    // whole name.
    EXPECT_THAT(find(by("displayName", "equal", List({"M"}))), ElementsAre());
    EXPECT_THAT(find(by("rank", "highest", Json::List())), ElementsAre("SUSHI", "MOCHI"));
    // The answer follows the order of the ids in the question: the owl was asked for first, though
    // the fox signed up first.
    EXPECT_THAT(find(by("playerDataId", "equal", List({owl.player, fox.player}))), ElementsAre("MOCHI", "SUSHI"));
    // A field that strangers can't read can't be searched either, or a search would tell them
    // whose it is.
    EXPECT_EQ(Ask("find", by("currentIdentity", "equal", List({digest})), owl.token)["reason"].Text(), "refused");
}

TEST_F(ObjectServerTest, ALinkSharesThePlayerOrChangesNothing) {
    const Somebody fox = Enter("fox"), owl = Enter("owl");
    const Json link = Object({{"username", Derived("steam")}, {"password", "correct horse"}});
    const Json identity = Object({{"steamId", digest}});
    // The id can be set only after the link has shown that the player can sign in with it. The
    // same save succeeds below, once the link is made.
    EXPECT_EQ(Save(fox.token, "Profile", fox.profile, identity)["reason"].Text(), "refused") << "anybody may know this id";
    const std::string linked = Ask("link", link, fox.token)["id"].Text();
    EXPECT_FALSE(linked.empty());
    EXPECT_EQ(Ask("link", link, fox.token)["id"].Text(), linked) << "the answer may have been lost";
    EXPECT_EQ(Ask("link", link, owl.token)["reason"].Text(), "taken");
    EXPECT_TRUE(Save(fox.token, "Profile", fox.profile, identity)["reason"].IsNull());
    // Still refused after the fox has linked it: a link opens the id to its own player only.
    EXPECT_EQ(Save(owl.token, "Profile", owl.profile, identity)["reason"].Text(), "refused");
    // Signing in under the linked name leads to the fox's data and not to a new record. What one
    // token saves, the other reads.
    const std::string token = SignUp(Derived("steam"))["token"].Text();
    EXPECT_EQ(Create(token, "PlayerData"), fox.player);
    EXPECT_TRUE(Save(token, "PlayerData", fox.player, Object({{"gameData", "777"}}))["reason"].IsNull());
    EXPECT_EQ(Fields(fox.token, "PlayerData", fox.player)["gameData"].Text(), "777");
}

// A copy from elsewhere, or half of one: the file is named, and the others stay as they are.
TEST_F(ObjectServerTest, DoesNotStartWithAForeignOrDamagedDatabase) {
    TestHost other(On(), objects::Start);
    // Stopped before its database is read, so that nothing writes to the file meanwhile.
    other.host.reset();
    const std::string foreign = core::ReadFile(other.folder / "objects.db").value_or("");
    for (const std::string& bytes : {foreign, std::string(5000, 'x')}) {
        server->host.reset();
        // The database is more than its main file, which comes first. All of them go, so that the
        // foreign one doesn't meet leftovers of the old.
        const auto files = game::Database::FilesOf(server->folder / "objects.db");
        for (const auto& file : files) std::filesystem::remove(file);
        core::WriteFile(files.front(), bytes);
        try {
            server->Start();
            ADD_FAILURE() << "started";
        } catch (const DamagedFile& e) {
            // The error lists all files of the database, so whoever follows it doesn't leave one
            // behind.
            EXPECT_EQ(e.files, files);
        }
        for (const auto& file : files) std::filesystem::remove(file);
        server->Start();
        // Without the files the server starts with a new database. A profile at the end shows that
        // sign-up and both records work in it.
        EXPECT_FALSE(Enter("fox").profile.empty());
    }
}

// As with the game's own servers, which don't contain it, or ./serve without the setting.
TEST_F(ObjectServerTest, LeavesNothingWhereItIsSwitchedOff) {
    // Linux lists each thread of the process as an entry in this folder.
    const auto threads = [] {
        return std::distance(std::filesystem::directory_iterator("/proc/self/task"), std::filesystem::directory_iterator());
    };
    // Stops the fixture's server first, as its threads would be counted too.
    server.reset();
    const TestHost plain;
    // The test's own thread and those of one plain server. If that makes 9, another server may
    // bring 8, hence the "- 1" below.
    const auto usual = threads();
    // Each case has one half of the switch: the code without the setting, then the setting without
    // the code. Neither may start anything.
    for (const auto& [isWanted, brought] : {std::pair<bool, StartMore>{false, objects::Start}, {true, nullptr}}) {
        Settings settings = TestHost::Generous();
        settings.objectServer = isWanted;
        const auto before = threads();
        const TestHost other(settings, brought);
        EXPECT_EQ(threads() - before, usual - 1);
        EXPECT_FALSE(std::filesystem::exists(other.folder / "objects.db"));
        EXPECT_THAT(Exchange(other.host->Port(), "POST /parse/login HTTP/1.1\r\nConnection: close\r\nContent-Length: 2\r\n\r\n{}"),
                    testing::StartsWith("HTTP/1.1 404"));
    }
}

}  // namespace
}  // namespace services
