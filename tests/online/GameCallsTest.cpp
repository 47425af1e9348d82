/*
 * Checks the client's calls against a real server started inside each test, mostly under faults
 * ordered with Server::Do: delays, lost answers, a stopped host. A test signs a Player in, starts
 * calls that take a callback, and keeps turning frames through Wait or Until until the callbacks
 * have run. Long limits are reached by moving the server's clock or the player's own one, so hours
 * pass without waiting. Signing in comes first, since a read without it yields just a failure
 * text.
 */
#include "online/GameCalls.h"

#include "online/Players.h"

namespace online {
namespace {

using std::chrono::seconds;

std::vector<wire::game::StoredObject> Save(int coins) {
    return {{.collection = "saves", .key = "gamedata", .value = {"{\"coins\":" + std::to_string(coins) + "}"}, .read = 2}};
}

// Folds three outcomes into one string to compare: the stored text, "nothing" when the read worked
// but found no object, or the failure's text when the call itself failed.
std::string ReadSave(Player& player) {
    const auto read =
        player.Wait<wire::game::ObjectList>([&](auto done) { player.calls.Read({.collection = "saves", .key = "gamedata"}, done); });
    return read && !read->objects.empty() ? read->objects[0].value.text : read ? "nothing" : read.failure.text;
}

TEST(GameCalls, OfTwoSavesAtOnceTheLaterStays) {
    Server server;
    Player fox(server, "fox");
    ASSERT_TRUE(fox.SignIn());
    server.Do({"fault", "delay", "50", "call=write"});  // the first one takes its time
    int done = 0;
    // An answer counts only if it is a success and the next in order. If save 3 were answered
    // while done is 1, it would add 0 because 3 is not 2; done could then get no further than 2
    // and the wait below would run out.
    for (int coins = 1; coins <= 20; ++coins)
        fox.calls.Write(Save(coins), [&, coins](const Outcome<Nothing>& o) { done += o && coins == done + 1; });
    EXPECT_TRUE(fox.Until([&] { return done == 20; }));
    EXPECT_EQ(ReadSave(fox), R"({"coins":20})");
}

TEST(GameCalls, AFailingCallbackDoesNotStopTheOthers) {
    Server server;
    Player fox(server, "fox");
    ASSERT_TRUE(fox.SignIn());
    int heard = 0;
    for (int i = 0; i < 5; ++i)
        fox.calls.Read({.collection = "saves", .key = "gamedata"}, [&](const auto&) {
            // Counts before throwing, so a callback that fails is still seen to have run. An
            // exception that left Frame would end the test.
            ++heard;
            throw std::logic_error("a page that has gone");
        });
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // so that the answers come together
    EXPECT_TRUE(fox.Until([&] { return heard == 5; }));
}

TEST(GameCalls, ALostAnswerIsAskedForAgainAndCountsOnce) {
    Server server;
    Player fox(server, "fox"), owl(server, "owl");
    ASSERT_TRUE(fox.SignIn());
    ASSERT_TRUE(owl.SignIn());
    // The answer to the vote is dropped, so the call can succeed only by being asked again. The
    // submissions count of 1 at the end shows that the repeat was not taken as a second vote.
    server.Do({"fault", "loseAnswer", "call=call/write_leaderboard"});
    const std::string vote = R"({"leaderboardId":"vote","tragetId":")" + owl.calls.UserId() + R"(","score":1,"subscore":0})";
    EXPECT_TRUE(fox.Wait<std::string>([&](auto done) { fox.calls.Call("write_leaderboard", vote, done); }));
    const auto record = fox.Wait<wire::game::BoardRecords>([&](auto done) { fox.calls.BoardAround({"vote", owl.calls.UserId()}, done); });
    ASSERT_TRUE(record && record->records.size() == 1);
    EXPECT_EQ(record->records[0].submissions, 1);
}

TEST(GameCalls, AClaimWithoutAnswerIsFinishedByTheNextPress) {
    Server server;
    Player fox(server, "fox");
    ASSERT_TRUE(fox.SignIn());
    server.Do({"mail", "all", "header=Gift"});
    const auto mailbox =
        fox.Wait<wire::game::ObjectList>([&](auto done) { fox.calls.Read({.collection = "saves", .key = "mailbox"}, done); });
    const std::string key = core::Json::Parse(mailbox->objects.at(0).value.text).keys.at(0);
    const std::string claim = R"({"collection":"saves","key":"mailbox","mailKeys":[")" + key + "\"]}";
    // Each press sends the same claim with the same mail key, so the server can tell that it is
    // the same reward.
    const auto press = [&] { return fox.Wait<std::string>([&](auto done) { fox.calls.Call("claim_reward", claim, done); }); };
    server.Do({"fault", "loseAnswer", "call=call/claim_reward", "times=3"});
    EXPECT_EQ(press().failure.reason, Reason::unreachable);
    server.Do({"fault", "none"});
    EXPECT_TRUE(press());
    EXPECT_EQ(press().failure.reason, Reason::notFound);  // that reward was paid already
}

TEST(GameCalls, SessionsAreRenewedAutomatically) {
    Server server;
    Player fox(server, "fox");
    const auto session = fox.SignIn();
    ASSERT_TRUE(session);
    // Makes the token too old for the server while the client still takes it for valid. The read
    // must therefore renew the session on its own and then succeed with an empty result.
    server.host->Time().Step(std::chrono::hours(3));  // which the client doesn't notice
    EXPECT_EQ(ReadSave(fox), "nothing");
    EXPECT_NE(fox.calls.Token(), session->token);
    const std::string token = fox.calls.Token();
    // Now the client's own clock shows the session ageing, and the token has to change without any
    // call being made.
    fox.ahead = std::chrono::hours(2);
    EXPECT_TRUE(fox.Until([&] { return fox.calls.Token() != token; }));
}

TEST(GameCalls, CompleteOnceEvenIfNoServerAnswers) {
    Server server;
    Player fox(server, "fox");
    EXPECT_EQ(ReadSave(fox), "nobody is signed in");
    ASSERT_TRUE(fox.SignIn());
    server.Stop();
    int outcomes = 0;
    fox.calls.Write(Save(1), [&](const Outcome<Nothing>& o) { outcomes += o.failure.reason == Reason::unreachable; });
    fox.calls.Write(Save(2), [&](const Outcome<Nothing>& o) { outcomes += o.failure.reason == Reason::unreachable; });
    EXPECT_TRUE(fox.Until([&] { return outcomes == 2; }));

    // Signing out counts at once, whether the server is reached or not.
    fox.calls.SignOut({});
    EXPECT_FALSE(fox.calls.IsSignedIn());
    server.Start();
    EXPECT_TRUE(fox.SignIn());
    // The two writes were reported as unreachable, so they must not reach the restarted server
    // later. The count below also shows that neither callback ran a second time.
    EXPECT_EQ(ReadSave(fox), "nothing");
    EXPECT_EQ(outcomes, 2);
}

TEST(GameCalls, ASlowServerIsGivenUpAfterFifteenSeconds) {
    Server server;
    Player fox(server, "fox");
    ASSERT_TRUE(fox.SignIn());
    server.Do({"fault", "delay", "2000", "call=account"});
    std::optional<Reason> reason;
    fox.calls.Account([&](const Outcome<wire::game::Account>& o) { reason = o.failure.reason; });
    fox.Frame();
    EXPECT_FALSE(reason);
    // Moves the player's clock to the limit at once. The real delay of 2000 ms has not passed yet,
    // so the outcome comes from the client and not from the late answer.
    fox.ahead = seconds(15);
    fox.Frame();
    EXPECT_EQ(reason, Reason::unreachable);
}

TEST(GameCalls, OnlyAServerWithTheRightFingerprintIsTrusted) {
    services::Settings settings = services::Settings::ForLocalNetwork();
    settings.port = 0;
    Server server(settings);
    for (const bool isRight : {true, false}) {
        // The wrong print has the right length and valid digits, so the address can be parsed and
        // the difference shows only when connecting.
        const std::string print = isRight ? server.host->Fingerprint() : std::string(64, 'a');
        GameCalls calls(*ServerAddress::Parse(server.host->Address() + "#" + print));
        std::optional<std::string> problem;
        calls.SignIn({.kind = AccountLink::guest, .id = "0123456789abcdef"}, [&](const Outcome<Session>& o) { problem = o.failure.text; });
        while (!problem) {
            engine::RunPosted();
            calls.Receive();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // An empty failure text stands for success, so it must be empty for the right print and
        // filled for the wrong one.
        EXPECT_EQ(problem->empty(), isRight) << *problem;
    }
}

}  // namespace
}  // namespace online
