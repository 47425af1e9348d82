// What operators do from outside, while the servers run.
#include "services/Operators.h"

#include "core/Files.h"
#include "services/TestHost.h"

namespace services {
namespace {

// Members are built in the order they stand, so the server already runs when fox signs in, and
// each test begins with that one account.
struct OperatorsTest : testing::Test {
    TestHost server;
    TestHost::Player fox = server.SignIn("fox");
    // Reaches the running server through its folder instead of its port. A refusal gets "no: " in
    // front, so a single string shows both whether the order was carried out and what was said.
    std::string Do(const std::vector<std::string>& words) {
        const auto outcome = Operators::Ask(server.folder, words);
        return (outcome.isDone ? "" : "no: ") + outcome.text;
    }
};

TEST_F(OperatorsTest, AMailIsClaimedOnceAndTheEmptyMailboxStays) {
    EXPECT_EQ(Do({"mail", "all", "header=Welcome", R"(reward={"Type":"Resource","ID":"coin","Value":100})"}), "sent to 1 player");
    // An unknown reward type is refused. Only the first four characters are compared, which leaves
    // the wording free, and the count of 1 below shows that this mail was not delivered.
    EXPECT_EQ(Do({"mail", fox.id, "header=Hm", R"(reward={"Type":"Castle","ID":"coin","Value":100})"}).substr(0, 4), "no: ");
    const std::string mailbox = R"({"collection":"saves","key":"mailbox"})";
    // Reads the mailbox anew at each use, so the checks below see what the server holds at that
    // moment and not an earlier copy.
    const auto mails = [&] { return server.Call("read", mailbox, fox.token)["objects"][std::size_t(0)]["value"]; };
    ASSERT_EQ(mails().Size(), 1u);
    const std::string key = mails().keys[0];
    EXPECT_EQ(mails()[key]["InstantID"].Text(), key);
    EXPECT_EQ(mails()[key]["Reward"]["Value"].Whole(), 100);

    // The keys come as ready-made JSON text, so one claim can name several mails. The body says
    // user x, yet the mail of the token's owner is claimed, as the emptied mailbox at the end
    // shows.
    const auto claim = [&](const std::string& keys, const std::string& request) {
        return server
            .Call("call/claim_reward", R"({"userId":"x","collection":"saves","key":"mailbox","mailKeys":[)" + keys + "]}", fox.token,
                  request)["reason"]
            .Text("done");
    };
    // One unknown key spoils the whole claim: the mail that does exist must not be handed out or
    // removed along the way.
    EXPECT_EQ(claim("\"" + key + "\",\"gone\"", "1"), "notFound");
    EXPECT_EQ(mails().Size(), 1u);
    // The answer gets lost; the same press again gets the same answer, a new press is refused.
    Do({"fault", "loseAnswer", "call=call/claim_reward"});
    // A broken connection comes back as null. This body has no userId while the next one has, so
    // it is the request id 2, not an equal body, that makes the next call a repeat.
    EXPECT_TRUE(
        server.Call("call/claim_reward", R"({"collection":"saves","key":"mailbox","mailKeys":[")" + key + "\"]}", fox.token, "2").IsNull());
    EXPECT_EQ(claim("\"" + key + "\"", "2"), "done");
    EXPECT_EQ(claim("\"" + key + "\"", "3"), "notFound");
    // The emptied mailbox has to remain as an object. A size of 0 alone would not make that clear.
    EXPECT_TRUE(mails().IsObject());
    EXPECT_EQ(mails().Size(), 0u);
}

TEST_F(OperatorsTest, GiftsThatTheGameDoesNotKnowAreRefusedByName) {
    server.settings.content = server.folder / "built";
    // A table with tabs between the columns: a heading, then a single item, box_toy, which is
    // switched on.
    core::WriteFile(server.settings.content + "/Assets/AssetsResources/Editor/AssetsBundle/database/ItemBagData.txt",
                    "ItemID\tisEnable\nbox_toy\tTrue\n");
    // The content path is handed over when a Host is built, so the change to the settings has no
    // effect before this.
    server.Restart();
    const auto give = [&](const std::string& type, const std::string& id) {
        return Do({"mail", "all", "header=Hi", R"(reward={"Type":")" + type + R"(","ID":")" + id + R"(","Value":1})"});
    };
    // Both wrong IDs are one letter too long (coins, box_toys). The answer must name the type and
    // the ID, so that the operator can spot the slip.
    EXPECT_EQ(give("Resource", "coins"), "no: reward: no Resource has the ID coins");
    EXPECT_EQ(give("ItemBag", "box_toys"), "no: reward: no ItemBag has the ID box_toys");
    EXPECT_EQ(give("Resource", "Gem"), "sent to 1 player");
    EXPECT_EQ(give("ItemBag", "box_toy"), "sent to 1 player");
}

TEST_F(OperatorsTest, TheBannedAreOutUntilTheyAreForgiven) {
    // The same id that TestHost::SignIn makes of "fox", so these sign-ins mean the account that
    // gets banned.
    const std::string signIn = R"({"kind":"guest","id":"fox-0123456789abcdef"})";
    EXPECT_EQ(Do({"ban", fox.id}), fox.id + " is banned");
    // A ban also ends the sessions that are already open: neither the token nor the refresh token
    // works any longer. Only a new sign-in tells the player the true reason.
    EXPECT_EQ(server.ReasonOf("account", "{}", fox.token), "signedOut");
    EXPECT_EQ(server.ReasonOf("refresh", R"({"refresh":")" + fox.refresh + "\"}"), "signedOut");
    EXPECT_EQ(server.ReasonOf("signIn", signIn), "banned");
    Do({"unban", fox.id});
    EXPECT_EQ(server.ReasonOf("signIn", signIn), "done");
    EXPECT_EQ(Do({"ban", "nobody"}), "no: there is no player called nobody");
}

TEST_F(OperatorsTest, AUserNameMeansItsOwnerWhateverOthersCallThemselves) {
    const auto owl = server.SignIn("owl"), mole = server.SignIn("mole");
    const auto call = [&](const TestHost::Player& p, const std::string& names) {
        EXPECT_EQ(server.ReasonOf("updateAccount", names, p.token), "done");
    };
    // Three accounts now compete for two names. Fox owns the user name red_fox, and owl merely
    // displays it in other letters. Mole displays the address that fox links in the last step.
    call(fox, R"({"userName":"red_fox"})");
    call(owl, R"({"displayName":"Red_Fox"})");
    call(mole, R"({"displayName":"fox@forest.org"})");
    EXPECT_EQ(server.ReasonOf("link", R"({"kind":"username","id":"fox@forest.org","password":"correct horse"})", fox.token), "done");

    // An empty second value stands for a name that fits several players. RED_FOX means fox,
    // because a user name counts before a display name and capitals make no difference.
    const struct {
        std::string name, means;
    } cases[] = {{owl.id, owl.id}, {"RED_FOX", fox.id}, {"fox@forest.org", ""}};
    for (const auto& c : cases) {
        const std::string said = Do({"player", c.name});
        if (!c.means.empty()) {
            EXPECT_TRUE(said.starts_with("id        " + c.means)) << said;
        } else {
            // Fox's linked address and mole's display name are equal and neither is a user name,
            // so the answer must refuse to choose and list the ids of both.
            EXPECT_TRUE(said.starts_with("no: several players") && said.find(fox.id) != said.npos && said.find(mole.id) != said.npos)
                << said;
        }
    }
}

TEST_F(OperatorsTest, ASetDateOutlivesTheServers) {
    EXPECT_TRUE(Do({"time", "set", "2030-01-01T10:00"}).starts_with("the date for players is now 2030-01-01 10:00"));
    // The date must come back from the folder, since the new Host is given nothing else that knows
    // it.
    server.Restart();
    // The shift counts from the date that was set, not from the real one: 1 January 10:00 plus one
    // day is 2 January 10:00.
    EXPECT_TRUE(Do({"time", "shift", "1d"}).starts_with("the date for players is now 2030-01-02 10:00"));
    const core::Json session = server.Call("signIn", R"({"kind":"guest","id":"fox-0123456789abcdef"})");
    // 1893578400 is 2030-01-02 10:00 UTC in Unix seconds, and a session lasts 7200 seconds, so
    // expiry follows the players' date too. The 60 seconds leave room for the time the test itself
    // takes.
    EXPECT_NEAR(double(session["expires"].Whole()), 1893578400 + 7200, 60);
    EXPECT_EQ(Do({"time", "real"}).find("2030"), std::string::npos);
}

TEST_F(OperatorsTest, OnAFullDiskChangesFailHonestlyAndReadingGoesOn) {
    // Each save writes two entries in one call: gamedata with 200,000 characters of padding, and a
    // small one named after the number, such as k1.
    const auto save = [&](int coins) {
        return server.ReasonOf("write",
                               R"([{"collection":"saves","key":"gamedata","value":{"coins":)" + std::to_string(coins) + R"(,"x":")" +
                                   std::string(200'000, 'x') + R"("}},{"collection":"saves","key":"k)" + std::to_string(coins) +
                                   R"(","value":{}}])",
                               fox.token);
    };
    const auto coins = [&] {
        return server.Call("read", R"({"collection":"saves","key":"gamedata"})", fox.token)["objects"][std::size_t(0)]["value"]["coins"]
            .Whole();
    };
    EXPECT_EQ(save(1), "done");
    Do({"fault", "diskFull"});
    // The failure has to reach the caller as "failed"; a "done" here would promise a save that
    // does not exist.
    EXPECT_EQ(
        server.ReasonOf("write", R"([{"collection":"saves","key":"more","value":{"x":")" + std::string(900'000, 'x') + "\"}}]", fox.token),
        "failed");
    // Reading still works while the fault is on, and it gives the value of the last save that
    // succeeded.
    EXPECT_EQ(coins(), 1);
    Do({"fault", "none"});
    // Writing recovers as soon as the fault is lifted, without a restart.
    EXPECT_EQ(save(3), "done");
    EXPECT_EQ(coins(), 3);
}

}  // namespace
}  // namespace services
