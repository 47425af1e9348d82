// Pressing start makes a player of whoever sits there.
#include "app/Player.h"
#include "player/UserData.h"
#include "ui/popups/PopupPage.h"

namespace {

std::string PressStart(Player& player) {
    EXPECT_TRUE(player.Sees("start"));
    player.bench.Run(2);
    player.bench.Tap("start");
    EXPECT_TRUE(player.WaitFor([] { return bool(PopupPage::Instant); }));
    return PopupPage::Instant ? PopupPage::Instant->content.Message : "";
}

TEST(GuestTest, PressingStartSignsHimInAndSaysWhoHeIsAndTheTitleStays) {
    const Home home;
    home.Choose("EN");
    home.Start([&](Player& player) {
        const std::string said = PressStart(player);
        EXPECT_THAT(said, testing::HasSubstr("You are player-"));
        ASSERT_TRUE(Owner::User);
        Owner::User->m_userproperty->GameData.Currency.Coin = 7;
        Owner::Tools()->changes.Note();
        core::WriteFile(home.folder / "said", said);
        player.bench.Run(0.5);
        player.bench.Tap("yes");  // closing a page saves
        EXPECT_TRUE(player.WaitFor([] { return !Owner::Tools()->changes.Lacks(Changes::file); }));
        player.bench.Run(1);
        EXPECT_EQ(PressStart(player), said);
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
    home.Start([&](Player& player) {
        EXPECT_EQ(PressStart(player), core::ReadFile(home.folder / "said"));
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Currency.Coin, 7);
        player.Quit();
    });
}

}  // namespace
