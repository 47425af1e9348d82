// Gifts by mail: each comes once, whatever breaks between the claim and its answer.
#include "player/Machine.h"

#include "player/api/BucketSocial.h"
#include "player/views/Account.h"
#include "player/views/UserMailBox.h"

namespace {

// Asks the server and runs frames until the list is in. Without an answer it gives 99, a count no
// test here expects, so the caller's comparison fails too. Tests that claim afterwards take the
// mails from the player's MailsBox.
std::size_t CountMails(Seat& seat) {
    std::optional<std::size_t> count;
    Bucket::UserMail::GetMail([&](const auto& mails) { count = mails.size(); });
    EXPECT_TRUE(seat.WaitFor([&] { return count.has_value(); }));
    return count.value_or(99);
}

TEST(Mail, ItsGiftComesOnceThoughTheAnswerGetsLostOrTheGameIsKilled) {
    const Server server;
    const Machine pc(server);
    // A killed run ends without waiting for the claim's answer. The cases share one server and one
    // machine, so the expected coins go 100, 200, 300, 400.
    const struct {
        const char* fault;
        bool isKilled;
    } cases[] = {{"none", false}, {"loseAnswer", false}, {"loseAnswer", true}, {"refuse", true}};
    // Added up out here, since a run in its own process couldn't hand a sum back.
    std::int32_t coins = 0;
    for (const auto& [fault, isKilled] : cases) {
        SCOPED_TRACE(std::string(fault) + (isKilled ? ", killed" : ""));
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            server.Do({"mail", "all", "header=Gift", "message=Take it", R"(reward={"Type":"Resource","ID":"coin","Value":100})"});
            ASSERT_EQ(CountMails(seat), 1u);
            // Only the claim is disturbed, so signing in and reading mails still work. With 100
            // times, trying again within this run doesn't get round the fault.
            if (std::string_view(fault) != "none") server.Do({"fault", fault, "call=call/claim_reward", "times=100"});
            std::optional<bool> isClaimed;  // set by the answer
            Bucket::UserMail::ClaimMail(Owner::User->Account->MailsBox, [&](const Bucket::Given& given) { isClaimed = given.has_value(); });
            if (isKilled) {
                // At 100 microseconds or more a frame, that is at least 20 ms for the claim to go
                // out. Then the run ends with the claim still open.
                for (int i = 0; i < 200; ++i) seat.Frame();
                EXPECT_EQ(seat.Coins(), coins);  // not before the server has agreed
            } else {
                // Either answer will do here. Whether the gift has come is judged by the second
                // run.
                EXPECT_TRUE(seat.WaitFor([&] { return isClaimed.has_value(); }));
            }
        });
        // The second run meets a server that answers normally.
        server.Do({"fault", "none"});
        coins += 100;
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            // Nothing in this run calls ClaimMail(), so after a kill the coins can only come from
            // the claim that the earlier run left open.
            EXPECT_TRUE(seat.WaitFor([&] { return seat.Coins() == coins; })) << seat.Coins();
            EXPECT_EQ(CountMails(seat), 0u);
            // Time for a second payment to show itself, if there were one.
            for (int i = 0; i < 100; ++i) seat.Frame();
            EXPECT_EQ(seat.Coins(), coins);
            // The next case builds on this sum, so it has to be saved before the run ends.
            EXPECT_TRUE(seat.Save(true));
        });
    }
}

// One claims and the game is killed; the other plays on the same machine; the first comes back days later.
TEST(Mail, TwoPlayersOfOneMachineGetTheirOwnGiftsThoughDaysPass) {
    const Server server;
    const Machine pc(server);
    // Both accounts exist before the mail to all is sent, so each player has one.
    for (const char* name : {"ann", "bob"}) pc.Sit([&](Seat& seat) { ASSERT_TRUE(seat.Enter(name)); });
    server.Do({"mail", "all", "header=Gift", R"(reward={"Type":"Resource","ID":"coin","Value":100})"});
    server.Do({"fault", "loseAnswer", "call=call/claim_reward", "times=100"});
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter("ann"));
        ASSERT_EQ(CountMails(seat), 1u);
        // The answer is lost and the run ends, so ann's claim stays open on the machine while bob
        // plays there.
        Bucket::UserMail::ClaimMail(Owner::User->Account->MailsBox, [](const auto&) {});
        for (int i = 0; i < 200; ++i) seat.Frame();
        EXPECT_EQ(seat.Coins(), 0);
    });
    server.Do({"fault", "none"});
    for (const char* days : {"2d", "40d"}) {
        server.Do({"time", "shift", days});
        // Bob goes first, so he signs in while ann's claim still lies on the machine. Her 100
        // coins landing with him would give him 200.
        for (const char* name : {"bob", "ann"}) pc.Sit([&](Seat& seat) {
            SCOPED_TRACE(std::string(name) + " after " + days);
            ASSERT_TRUE(seat.Enter(name));
            // In the first round bob still has his mail and claims it. Ann's list may be empty
            // already if her old claim has gone through; both ways must end at 100.
            if (CountMails(seat) > 0) Bucket::UserMail::ClaimMail(Owner::User->Account->MailsBox, [](const auto&) {});
            EXPECT_TRUE(seat.WaitFor([&] { return seat.Coins() == 100; })) << seat.Coins();
            // In the second round the coins are there from the start, so these frames are what
            // would show a gift paid again.
            for (int i = 0; i < 100; ++i) seat.Frame();
            EXPECT_EQ(seat.Coins(), 100);
            EXPECT_EQ(CountMails(seat), 0u);
            EXPECT_TRUE(seat.Save(true));
        });
    }
}

TEST(Mail, AskingAgainGetsTheSameAnswerAndAnOldListDoesntBringAMailBack) {
    const Server server;
    const Machine pc(server);
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        server.Do({"mail", "all", "header=Gift", R"(reward={"Type":"Resource","ID":"coin","Value":100})"});
        // Half a coin can't be paid, so this mail is turned down when it is sent. That leaves the
        // one mail counted below.
        EXPECT_THAT(server.Do({"mail", "all", "header=Half", R"(reward={"Type":"Resource","ID":"coin","Value":2.5})"}),
                    testing::HasSubstr("a reward looks like"));
        std::optional<std::size_t> count;
        const auto read = [&] { Bucket::UserMail::GetMail([&](const auto& mails) { count = mails.size(); }); };
        read();
        ASSERT_TRUE(seat.WaitFor([&] { return count.has_value(); }));
        // A copy, so that both claims ask for the same mails even if the box changes in between.
        const auto mails = Owner::User->Account->MailsBox;
        ASSERT_EQ(mails.size(), 1u);
        // Keeps the first claim open for 200 ms, so that the second claim, FinishClaims() and the
        // new list are all asked for in the meantime.
        server.Do({"fault", "delay", "call=call/claim_reward", "ms=200"});
        std::vector<bool> answers;
        const auto note = [&](const Bucket::Given& given) { answers.push_back(given.has_value()); };
        Bucket::UserMail::ClaimMail(mails, note);
        Bucket::UserMail::ClaimMail(mails, note);
        // The third asker: it joins the claims under way and must get their answer too.
        Bucket::UserMail::FinishClaims(note);
        count.reset();
        read();  // the server still has it
        // Waits for the list as well as the three answers, since the old list is what could bring
        // the mail back.
        EXPECT_TRUE(seat.WaitFor([&] { return count && answers.size() == 3; }));
        EXPECT_THAT(answers, testing::Each(true));
        // Three good answers, but one payment: 100 and not 300.
        EXPECT_EQ(seat.Coins(), 100);
        EXPECT_TRUE(Owner::User->Account->MailsBox.empty());
    });
}

}  // namespace
