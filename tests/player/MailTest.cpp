// Gifts by mail: each comes once, whatever breaks between the claim and its answer.
#include "player/Machine.h"

#include "player/api/BucketSocial.h"
#include "player/views/Account.h"
#include "player/views/UserMailBox.h"

namespace {

TEST(Mail, ItsGiftComesOnceThoughTheAnswerGetsLostOrTheGameIsKilled) {
    const Server server;
    const Machine pc(server);
    const auto read = [](Seat& seat) {
        std::optional<std::size_t> count;
        Bucket::UserMail::GetMail([&](const auto& mails) { count = mails.size(); });
        EXPECT_TRUE(seat.WaitFor([&] { return count.has_value(); }));
        return count.value_or(99);
    };
    const struct {
        const char* fault;
        bool isKilled;
    } cases[] = {{"none", false}, {"loseAnswer", false}, {"loseAnswer", true}, {"refuse", true}};
    std::int32_t coins = 0;
    for (const auto& [fault, isKilled] : cases) {
        SCOPED_TRACE(std::string(fault) + (isKilled ? ", killed" : ""));
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            server.Do({"mail", "all", "header=Gift", "message=Take it", R"(reward={"Type":"Resource","ID":"coin","Value":100})"});
            ASSERT_EQ(read(seat), 1u);
            if (std::string_view(fault) != "none") server.Do({"fault", fault, "call=call/claim_reward", "times=100"});
            std::optional<bool> isClaimed;  // an answer came
            Bucket::UserMail::ClaimMail(Owner::User->Account->MailsBox, [&](const Bucket::Given& given) { isClaimed = given.has_value(); });
            if (isKilled) {
                for (int i = 0; i < 200; ++i) seat.Frame();
                EXPECT_EQ(seat.Coins(), coins);  // not before the server has agreed
            } else {
                EXPECT_TRUE(seat.WaitFor([&] { return isClaimed.has_value(); }));
            }
        });
        server.Do({"fault", "none"});
        coins += 100;
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            EXPECT_TRUE(seat.WaitFor([&] { return seat.Coins() == coins; })) << seat.Coins();
            EXPECT_EQ(read(seat), 0u);
            for (int i = 0; i < 100; ++i) seat.Frame();
            EXPECT_EQ(seat.Coins(), coins);
            EXPECT_TRUE(seat.Save(true));
        });
    }
}

}  // namespace
