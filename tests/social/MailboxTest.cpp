// Letters as a player sees them: those of this device need no server.
#include "screens/social/MailboxPage.h"

#include "player/views/Account.h"
#include "screens/social/MailObj.h"
#include "shared/SharedScreen.h"

namespace {

// Follows letters kept on the device from arrival to removal, and checks how their text and
// remaining time are shown. The fixture starts with an empty mailbox and no coins, so counts and
// balances can be compared with plain numbers. Send puts a letter in, Listed reads the rows on the
// page, and Pick opens one as a player would; the buttons are then tapped through the bench.
struct Mailbox : SharedScreen {
    Mailbox() {
        Owner::Tools()->Mail->Init(User::Model::List<User::Model::MailBox>());
        Owner::Tools()->Resources->UpdateResource(GameResource::ResourceType::Coin, 0);
    }
    static std::int32_t Coins() { return Owner::User->m_userproperty->GameData.Currency.Coin; }
    // Zero seconds means a letter that doesn't expire, and a negative number one that already has:
    // -60 puts its end a minute before now. Without coins the reward is the text "null".
    static void Send(const std::string& header, std::int64_t seconds = 0, std::int32_t coins = 0) {
        const std::string gift = R"({"Type":"Resource","ID":"coin","Value":)" + std::to_string(coins) + "}";
        const std::int64_t now = Service::Time::TimeServer::master.UnixTime();
        Owner::Tools()->Mail->AddLocal({.Header = header, .Expire = seconds ? now + seconds : 0, .Reward = {coins ? gift : "null"}});
    }
    // The letters on the list, unread ones with a star.
    static std::string Listed() {
        std::string all;
        // Rows that are switched off still turn up in the search, so only active ones count as
        // listed.
        for (const MailObj* row : engine::FindAll<MailObj>())
            if (row->GetNode()->IsActive()) all += row->lb_header->text + (row->icon_unread->IsActive() ? "* " : " ");
        return all;
    }
    void Pick(const std::string& header) {
        for (MailObj* row : engine::FindAll<MailObj>())
            if (row->GetNode()->IsActive() && row->lb_header->text == header) row->OnSelectMe();
        bench.Run(0.1);
    }
};

TEST_F(Mailbox, TellsWhatIsNewAndGivesWhatIsInIt) {
    Send("Hello");
    Send("Gift", 7200, 30);
    Send("Late", -60, 500);
    // "Late" ended a minute ago, so two of the three letters count as unread.
    EXPECT_EQ(MailboxPage::UnreadMailCount(), 2);
    MailboxPage::OpenPage();
    bench.Run(0.5);
    EXPECT_EQ(Listed(), "Hello* Gift* ");
    EXPECT_FALSE(MailboxPage::Instant->mailContent->GetNode()->IsActive());
    Pick("Gift");
    EXPECT_EQ(Listed(), "Hello* Gift ");
    EXPECT_EQ(MailboxPage::UnreadMailCount(), 1);
    bench.Tap("btn_recieve");
    bench.Run(0.5);
    EXPECT_EQ(Coins(), 30);
    EXPECT_EQ(Listed(), "Hello* ");

    // The expired letter still pays its gift, once: 30 + 500 = 530, and the second call adds
    // nothing.
    MailboxPage::CheckMailExpired();
    EXPECT_EQ(Coins(), 530);
    MailboxPage::CheckMailExpired();
    EXPECT_EQ(Coins(), 530);
    Pick("Hello");
    bench.Tap("btn_delete");
    bench.Run(0.5);
    EXPECT_EQ(Listed(), "");
    EXPECT_TRUE(engine::FindNode("t_empty"));
}

TEST_F(Mailbox, CutsTheLinkOutOfTheText) {
    // The message is what stands before the tag; text after [-] is dropped. A link that isn't
    // closed runs to the end, an empty one shows its address instead, and a tag broken off in the
    // middle leaves neither address nor link.
    const struct {
        const char *text, *message, *url, *link;
    } cases[] = {{"Hello", "Hello", "", ""},
                 {R"(Look: [url="https://a.b/c"]here[-] now)", "Look: ", "https://a.b/c", "here"},
                 {"[url=https://a.b]here", "", "https://a.b", "here"},
                 {R"(x[url="https://a.b"][-])", "x", "https://a.b", "https://a.b"},
                 {"broken [url=\"https", "broken ", "", ""}};
    for (const auto& [text, message, url, link] : cases) {
        const MailContent::Written written(text);
        EXPECT_EQ(written.message, message) << text;
        EXPECT_EQ(written.mailUrl, url) << text;
        EXPECT_EQ(written.link, link) << text;
    }
}

TEST_F(Mailbox, TellsTheTimeThatIsLeft) {
    // The time is rounded to the nearest whole unit: 86400 * 8 / 5 is 1.6 days and gives 2, 86400
    // * 13 / 10 is 1.3 days and gives 1, and 5400 seconds are 1.5 hours and give 2.
    const struct {
        std::int64_t seconds;
        const char* text;
    } cases[] = {{0, ""}, {86400 * 8 / 5, "2 days left"}, {86400 * 13 / 10, "1 day left"}, {5400, "2 hours left"}, {59, "59 seconds left"}};
    for (const auto& [seconds, text] : cases) {
        Send("Hello", seconds);
        // The letter just sent is the last in the box, so the earlier ones needn't be removed.
        EXPECT_EQ(MailboxPage::MailTimeLeft(Owner::User->Account->MailsBox.back()), text);
    }
}

}  // namespace
