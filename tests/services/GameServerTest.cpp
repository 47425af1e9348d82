// What players may do to their own things, and what they may not do to others'.
#include <thread>

#include "core/Files.h"
#include "services/Operators.h"
#include "services/TestHost.h"

namespace services {
namespace {

// "read":2 lets everybody read the object; 1 keeps it to its owner.
std::string Save(int coins) {
    return R"([{"collection":"saves","key":"gamedata","value":{"coins":)" + std::to_string(coins) + R"(},"read":2}])";
}
std::string Read(const std::string& owner, const std::string& key = "gamedata") {
    return R"({"collection":"saves","key":")" + key + R"(","owner":")" + owner + "\"}";
}

TEST(Saves, EverybodyReadsOnlyTheOwnerWrites) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    EXPECT_EQ(server.ReasonOf("write", Save(5), fox.token), "done");
    EXPECT_EQ(server.Call("read", Read(fox.id), owl.token)["objects"][std::size_t(0)]["value"]["coins"].Whole(), 5);

    // FOX stands for an id that is known only at run time and is put in below. The others fail by
    // a key that players may not write, a key with capitals and a space, a value that is no
    // object, and a read level above 2.
    const struct {
        const char *what, *outcome;
    } refused[] = {
        {R"({"collection":"saves","key":"gamedata","value":{},"owner":"FOX"})", "refused"},
        {R"({"collection":"saves","key":"mailbox","value":{}})", "refused"},
        {R"({"collection":"saves","key":"Game Data","value":{}})", "badInput"},
        {R"({"collection":"saves","key":"gamedata","value":[1]})", "badInput"},
        {R"({"collection":"saves","key":"gamedata","value":{},"read":3})", "badInput"},
    };
    for (const auto& r : refused) {
        std::string object = r.what;
        if (const std::size_t at = object.find("FOX"); at != object.npos) object.replace(at, 3, fox.id);
        // Nothing of the call is stored, not even the valid object in front.
        EXPECT_EQ(server.ReasonOf("write", R"([{"collection":"saves","key":"other","value":{}},)" + object + "]", owl.token), r.outcome)
            << object;
    }
    // The owner's own list would also show private objects, so an empty one proves that "other"
    // wasn't stored.
    EXPECT_EQ(server.Call("list", R"({"collection":"saves"})", owl.token)["objects"].Size(), 0u);
    EXPECT_EQ(server.Call("read", Read(fox.id), owl.token)["objects"][std::size_t(0)]["value"]["coins"].Whole(), 5);
}

TEST(Saves, PrivateObjectsAreMissingForOthers) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    server.Call("write", R"([{"collection":"saves","key":"contacts","value":{"name":"Renard"},"read":1}])", fox.token);
    EXPECT_EQ(server.Call("list", R"({"collection":"saves"})", fox.token)["objects"].Size(), 1u);
    // Others get a shorter list instead of a refusal, so the answer doesn't tell them that
    // something is hidden.
    EXPECT_EQ(server.Call("list", R"({"collection":"saves","owner":")" + fox.id + "\"}", owl.token)["objects"].Size(), 0u);
}

TEST(Saves, HaveLimits) {
    TestHost server;
    const auto fox = server.SignIn("fox");
    const auto object = [](int number, std::size_t bytes) {
        return R"([{"collection":"saves","key":"part)" + std::to_string(number) + R"(","value":{"x":")" + std::string(bytes, 'x') + "\"}}]";
    };
    // A text of 1,048,576 bytes is too long for one object, while 1,000,000 still fit.
    EXPECT_EQ(server.ReasonOf("write", object(0, 1 << 20), fox.token), "tooBig");
    for (int i = 0; i < 4; ++i) EXPECT_EQ(server.ReasonOf("write", object(i, 1'000'000), fox.token), "done");
    // The fifth object is no larger than the others, but together they pass what one player may
    // store.
    EXPECT_EQ(server.ReasonOf("write", object(4, 1'000'000), fox.token), "tooBig");
    // Writing an existing key again counts the new size in place of the old one, so a full player
    // can still make an object smaller.
    EXPECT_EQ(server.ReasonOf("write", object(3, 1'000), fox.token), "done");
}

TEST(Votes, CountOnceThoughTheAnswerWasLost) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    // tragetId is spelled as the call expects it, so it has to stay this way.
    const std::string vote = R"({"leaderboardId":"vote","tragetId":")" + owl.id + R"(","score":1,"subscore":0})";
    // The same mark press-1 on all three calls makes them one press, so the vote below counts once
    // with one submission.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(server.Call("call/write_leaderboard", vote, fox.token, "press-1").Size(), 0u);
    const core::Json record =
        server.Call("boardAround", R"({"board":"vote","owner":")" + owl.id + "\"}", fox.token)["records"][std::size_t(0)];
    EXPECT_EQ(record["score"].Whole(), 1);
    EXPECT_EQ(record["submissions"].Whole(), 1);

    // A vote is refused for oneself, for another board than vote, and with a score other than the
    // usual 1.
    for (const std::string& wrong : {R"({"leaderboardId":"vote","tragetId":")" + fox.id + R"(","score":1,"subscore":0})",
                                     R"({"leaderboardId":"rank","tragetId":")" + owl.id + R"(","score":1,"subscore":0})",
                                     R"({"leaderboardId":"vote","tragetId":")" + owl.id + R"(","score":50,"subscore":0})"})
        EXPECT_EQ(server.ReasonOf("call/write_leaderboard", wrong, fox.token), "refused") << wrong;
}

TEST(Boards, KeepTheBestAndListTheEarlierFirst) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl"), mole = server.SignIn("mole");
    const auto write = [&](const TestHost::Player& p, int score) {
        // Ten minutes between two writes let the scores pass the limit on how fast wins may rise,
        // and give the entries different times.
        server.host->Time().Step(std::chrono::minutes(10));
        return server.ReasonOf("boardWrite", R"({"board":"winCount","score":)" + std::to_string(score) + "}", p.token);
    };
    write(fox, 9);
    write(owl, 9);
    write(mole, 12);
    // A lower score doesn't replace the 9, and the same score again doesn't make it later, so fox
    // stays in front of owl, who reached 9 after fox.
    write(fox, 3);
    write(fox, 9);
    EXPECT_EQ(write(mole, -1), "badInput");
    const core::Json records =
        server.Call("call/leaderboardRecords_list", R"({"leaderboardId":"winCount","limit":10})", fox.token)["records"];
    ASSERT_EQ(records.Size(), 3u);
    EXPECT_EQ(records[std::size_t(0)]["owner_id"].Text(), mole.id);
    EXPECT_EQ(records[std::size_t(1)]["owner_id"].Text(), fox.id);
    EXPECT_EQ(records[std::size_t(2)]["owner_id"].Text(), owl.id);
    // Votes have a call of their own that checks who votes for whom, so the general one doesn't
    // write to their board.
    EXPECT_EQ(server.ReasonOf("boardWrite", R"({"board":"vote","score":1})", fox.token), "refused");
    EXPECT_EQ(server.ReasonOf("boardWrite", R"({"board":"exp","score":1})", fox.token), "notFound");
}

TEST(Boards, ScoresRiseNoFasterThanPlayAllowsAndBannedPlayersAreHidden) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    const auto write = [&](const TestHost::Player& p, std::int64_t wins) {
        EXPECT_EQ(server.ReasonOf("boardWrite", R"({"board":"winCount","score":)" + std::to_string(wins) + "}", p.token), "done");
    };
    // Asks both calls that list the board and joins their scores, so each expected text holds the
    // same ranking twice and a difference between the calls would show.
    const auto list = [&] {
        std::string all;
        const std::pair<const char*, const char*> calls[] = {
            {"call/leaderboardRecords_list", R"({"leaderboardId":"winCount","limit":10})"}, {"boardList", R"({"board":"winCount"})"}};
        for (const auto& [name, wanted] : calls) {
            const core::Json records = server.Call(name, wanted, fox.token)["records"];
            for (std::size_t i = 0; i < records.Size(); ++i) all += std::to_string(records[i]["score"].Whole()) + ' ';
        }
        return all;
    };
    server.host->Time().Step(std::chrono::minutes(10));
    write(owl, 3);
    // The largest 32-bit number is cut to what the time allows: two wins a minute make 20 in ten
    // minutes. Asking three times doesn't add more.
    for (int i = 0; i < 3; ++i) write(fox, 2'147'483'647);
    EXPECT_EQ(list(), "20 3 20 3 ");
    // One more minute is worth two more wins, so fox gets from 20 to 22, while owl's 4 is within
    // the limit and is taken as sent.
    server.host->Time().Step(std::chrono::minutes(1));
    write(fox, 2'147'483'647);
    write(owl, 4);
    EXPECT_EQ(list(), "22 4 22 4 ");
    EXPECT_TRUE(Operators::Ask(server.folder, {"ban", fox.id}).isDone);
    // Of the two players on the board fox is banned, so owl's record alone is left.
    EXPECT_EQ(server.Call("boardList", R"({"board":"winCount"})", owl.token)["records"].Size(), 1u);
    server.host->Time().Step(std::chrono::hours(24));
    const auto nextDay = server.SignIn("owl");
    write(nextDay, 2'147'483'647);
    const core::Json records = server.Call("boardList", R"({"board":"winCount"})", nextDay.token)["records"];
    // owl had 4 and gets 120 more for the whole day, as much as two a minute give in one hour, and
    // not the 2880 of 24 hours.
    EXPECT_EQ(records[std::size_t(0)]["score"].Whole(), 124) << "nobody plays all day";
}

TEST(Profiles, NamesAreTakenAsPlayersReadThem) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    EXPECT_EQ(server.ReasonOf("updateAccount", R"({"displayName":"Café Fox","avatarUrl":"a1"})", fox.token), "done");
    // Spaces around the name, capitals, an accent sent as a character of its own and a full-width
    // letter all make the same name.
    for (const char* same : {" café fox ", "CAFE\u0301 FOX", "Ｃafé Fox"})
        EXPECT_EQ(server.ReasonOf("updateAccount", std::string(R"({"displayName":")") + same + "\"}", owl.token), "taken") << same;
    EXPECT_EQ(server.ReasonOf("updateAccount", R"({"displayName":"two\nlines"})", owl.token), "refused");
    // An empty name is allowed and simply means none.
    EXPECT_EQ(server.ReasonOf("updateAccount", R"({"displayName":""})", owl.token), "done");

    // The call names owl, but the token is fox's, and the search below finds the change at fox:
    // the caller is who counts. Of the metadata others get Exp, while Email is left out.
    server.Call("call/update_metadata", R"({"userId":")" + owl.id + R"(","metadata":{"Exp":7,"Email":"secret@forest.org"}})", fox.token);
    const core::Json found = server.Call("call/find_account", R"({"displayName":"café FOX","operation":"equal"})", owl.token)["userIds"];
    ASSERT_EQ(found.Size(), 1u);
    EXPECT_EQ(found[std::size_t(0)]["user"]["userId"].Text(), fox.id);
    EXPECT_EQ(core::ToJson(found[std::size_t(0)]["user"]["metadata"]), R"({"Exp":7})");
    // owl has an empty name since the change above, yet a search for one finds nobody.
    EXPECT_EQ(server.Call("call/find_account", R"({"displayName":"","operation":"equal"})", fox.token)["userIds"].Size(), 0u);
}

TEST(Friends, AreAddedByOneSide) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    const std::string add = R"({"id":")" + owl.id + "\"}";
    EXPECT_EQ(server.ReasonOf("addFriend", add, fox.token), "done");
    EXPECT_EQ(server.ReasonOf("addFriend", add, fox.token), "done");
    // The id is owl's own, and nobody can be their own friend.
    EXPECT_EQ(server.ReasonOf("addFriend", add, owl.token), "refused");
    EXPECT_EQ(server.Call("friends", "{}", owl.token)["friends"].Size(), 0u);
    // State 1 means that only this side has added the other. After owl has added fox too, it
    // becomes 0.
    EXPECT_EQ(server.Call("friends", "{}", fox.token)["friends"][std::size_t(0)]["state"].Whole(), 1);
    server.Call("addFriend", R"({"id":")" + fox.id + "\"}", owl.token);
    EXPECT_EQ(server.Call("friends", "{}", fox.token)["friends"][std::size_t(0)]["state"].Whole(), 0);
}

TEST(Friends, AreListedNewestFirst) {
    TestHost server;
    const auto fox = server.SignIn("fox");
    std::string newest;
    for (int i = 0; i < 51; ++i) {
        newest = server.SignIn("friend" + std::to_string(i)).id;
        // Gives each friendship a time of its own, or the newest couldn't be told from the one
        // before.
        server.host->Time().Step(std::chrono::seconds(1));
        server.Call("addFriend", R"({"id":")" + newest + "\"}", fox.token);
    }
    EXPECT_EQ(server.Call("friends", "{}", fox.token)["friends"][std::size_t(0)]["user"]["id"].Text(), newest);
}

TEST(GameServer, RefusesStrangersAndNoise) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    const auto notify = [&](const std::string& to, int code, const char* subject) {
        return server.ReasonOf("call/send_notification",
                               R"({"userId":")" + to + R"(","subject":")" + subject + R"(","code":)" + std::to_string(code) +
                                   R"(,"content":{},"persistent":false})",
                               fox.token);
    };
    // The message duplicatelogin can be sent to oneself but not to others, whom it would tell that
    // their account is in use elsewhere. Invitations may go to other players.
    EXPECT_EQ(notify(owl.id, 101, "duplicatelogin"), "refused");
    EXPECT_EQ(notify(fox.id, 101, "duplicatelogin"), "done");
    EXPECT_EQ(notify(owl.id, 102, "invite"), "done");
    // These two calls are refused even to a signed-in player, add_email also for the player's own
    // id.
    EXPECT_EQ(server.ReasonOf("call/sql_query", R"({"query":"SELECT 1"})", fox.token), "refused");
    EXPECT_EQ(server.ReasonOf("call/add_email", R"({"userId":")" + fox.id + "\"}", fox.token), "refused");
    EXPECT_EQ(server.ReasonOf("account", "{}", "stolen"), "signedOut");
    EXPECT_EQ(server.ReasonOf("write", Save(1), ""), "signedOut");
    EXPECT_EQ(server.ReasonOf("nothing", "{}", fox.token), "notFound");
    // Broken JSON, bytes that are no UTF-8 and values of the wrong kind are tried on calls that
    // read their input differently. The reason may vary, but "failed" would mean that the input
    // got past the checks.
    for (const char* noise : {"", "[", "null", "\xff\xfe", R"([{"collection":5}])", R"([{"value":)"}) {
        for (const char* call :
             {"write", "read", "updateAccount", "signIn", "link", "call/claim_reward", "call/find_account", "refresh", "users"})
            EXPECT_NE(server.ReasonOf(call, noise, fox.token), "failed") << call << ' ' << noise;
    }
}

// Whatever one player sends, the clients of others can read the result.
TEST(GameServer, HandsOutOnlyWhatEverybodyCanRead) {
    TestHost server;
    const auto fox = server.SignIn("fox"), owl = server.SignIn("owl");
    // nested(2) gives [[]], a valid value whose only trouble is its depth.
    const auto nested = [](int levels) { return std::string(std::size_t(levels), '[') + std::string(std::size_t(levels), ']'); };
    const auto metadata = [&](const std::string& value) { return R"({"metadata":{"a":)" + value + "}}"; };
    // Each text is refused for one of two reasons: lists nested too deeply, 70 levels being too
    // many already, or bytes that aren't UTF-8. \xff can't occur there at all, and \xc3 begins a
    // character of two bytes that doesn't go on.
    const struct {
        std::string call, body;
    } cases[] = {
        {"call/update_metadata", metadata(nested(250))},
        {"call/update_metadata", metadata(nested(70))},
        {"call/update_metadata", metadata("\"\xff\"")},
        {"write", R"([{"collection":"saves","key":"gamedata","read":2,"value":{"a":)" + nested(250) + "}}]"},
        {"write", "[{\"collection\":\"saves\",\"key\":\"gamedata\",\"value\":{\"a\":\"\xc3\"}}]"},
        {"call/send_notification", R"({"userId":")" + owl.id + R"(","subject":"invite","code":102,"content":{"a":)" + nested(250) + "}}"},
        {"call/send_notification", R"({"userId":")" + owl.id + "\",\"subject\":\"invite\",\"code\":102,\"content\":{\"a\":\"\xff\"}}"},
        {"updateAccount", "{\"avatarUrl\":\"\xff\"}"},
    };
    for (const auto& c : cases) EXPECT_EQ(server.ReasonOf(c.call, c.body, fox.token), "badInput") << c.call << ' ' << c.body;

    // The deepest value allowed: as a row of a list it can still be read.
    EXPECT_EQ(server.ReasonOf("call/update_metadata", metadata(nested(60)), fox.token), "done");
    // A record on the board carries its player's metadata, so owl's list below holds fox's deep
    // value inside further levels.
    EXPECT_EQ(server.ReasonOf("boardWrite", R"({"board":"winCount","score":1})", fox.token), "done");
    EXPECT_EQ(server.Call("boardList", R"({"board":"winCount"})", owl.token)["records"].Size(), 1u);
}

TEST(GameServer, WritesNoSecretsIntoItsLog) {
    TestHost server;
    const auto fox = server.SignIn("fox");
    server.Call("signIn", R"({"kind":"username","id":"fox@forest.org","password":"correct horse","create":true,"userName":"red_fox"})");
    server.Call("write", R"([{"collection":"saves","key":"contacts","value":{"name":"Renard"}}])", fox.token);
    // The name of a call comes from the caller as well, so an address sent in its place must not
    // get into the log either.
    server.Call("fox@forest.org", "{}", fox.token);
    server.host.reset();  // writes the last lines
    const std::string log = core::ReadFile(server.folder / "servers.log").value();
    for (const std::string& secret : {std::string("fox-0123456789abcdef"), fox.token, fox.refresh, std::string("fox@forest.org"),
                                      std::string("correct horse"), std::string("Renard"), std::string("red_fox")})
        EXPECT_EQ(log.find(secret), log.npos) << secret;
    // The log has to name the player by id, with the call and its outcome. This also shows that it
    // was written: in an empty log the searches above would find no secret either.
    EXPECT_NE(log.find("game " + fox.id + " write done"), log.npos) << log;
}

}  // namespace
}  // namespace services
