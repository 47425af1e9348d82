// Whoever presses start is somebody from then on, and can play at once.
#include "app/Player.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "player/UserData.h"
#include "player/views/Stat.h"

namespace {

void PressStart(Player& player) {
    ASSERT_TRUE(player.Sees("start"));
    player.bench.Run(2);
    player.bench.Tap("start");
    ASSERT_TRUE(player.Sees("OffilePage"));
    ASSERT_TRUE(Owner::User);
    player.bench.Run(1);
}

TEST(GuestTest, APlayerIsTheSameOneWhenHeComesAgain) {
    const Home home;
    home.Choose("EN");
    std::string name;
    home.Start([&](Player& player) {
        PressStart(player);
        Owner::User->m_userproperty->GameData.Currency.Coin = 7;
        Owner::Tools()->changes.Note();
        core::WriteFile(home.folder / "id", Owner::User->m_userproperty->UserID);
        player.bench.Tap("back");  // closing a page saves
        EXPECT_TRUE(player.WaitFor([] { return !Owner::Tools()->changes.Lacks(Changes::file); }));
        PressStart(player);
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
    home.Start([&](Player& player) {
        PressStart(player);
        EXPECT_EQ(Owner::User->m_userproperty->UserID, core::ReadFile(home.folder / "id"));
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Currency.Coin, 7);
        player.Quit();
    });
}

TEST(GuestTest, AFewTapsLeadIntoAMatchAndItsEndBackToTheTitle) {
    const Home home;
    home.Choose("EN");
    home.Start([&](Player& player) {
        int matches = 0;
        const auto play = [&](const char* mode, std::size_t seats) {
            SCOPED_TRACE(mode);
            PressStart(player);
            player.bench.Tap(mode);
            ASSERT_TRUE(player.WaitFor([] { return ArenaManager::isReady; }));
            EXPECT_EQ(PlayingData::players.size(), seats);
            ASSERT_TRUE(
                player.bench.RunUntil([] { return PlayingData::player->isMyTurn() && TurnBaseManager::Get()->IsReady(); }, 120, 0.1));
            TurnBaseManager::Get()->OnFixGameOver_byFlag(PlayingData::player->userTeam());
            ASSERT_TRUE(player.bench.RunUntil([] { return engine::FindNode("main") != nullptr; }, 20));
            player.bench.Run(1);
            player.bench.Tap("main");
            ASSERT_TRUE(player.Sees("start")) << "the title is back";
            EXPECT_EQ(Owner::User->Stat->PlayCount(), ++matches) << "his record knows of it";
        };
        play("duel", 2);
        play("everybody", 4);
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

}  // namespace
