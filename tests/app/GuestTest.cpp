// Pressing "start" makes an account for the player, who can play at once.
#include "app/Player.h"
#include "match/ArenaManager.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "player/views/Stat.h"
#include "screens/flow/GameUtility.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/menu/CustomerServicePage.h"
#include "screens/shared/world/MainWorld.h"

namespace {

// Follows an account through its ordinary life: the first test changes it, reloads it within the
// running program and then starts again from the same home folder, and the second plays two
// matches from the menu to the end page and back. Between starts, only what was written to the
// home folder carries over. Waiting for the right state before each step is what keeps the checks
// from reading old data or an old page.
TEST(GuestTest, ReturningPlayersKeepTheirAccount) {
    const Home home("EN");
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        Owner::User->m_userproperty->GameData.Currency.Coin = 7;
        // The coins were set directly in the record, so the change is noted by hand for the save
        // to pick it up.
        Owner::Tools()->changes.Note();
        // The second start compares its own user ID with this file.
        core::WriteFile(home.folder / "id", Owner::User->m_userproperty->UserID);
        CustomerServicePage::OpenPage()->onClose();  // closing a page saves
        // The refresh below reads the record again; before the file is written it could bring back
        // the old coins.
        EXPECT_TRUE(player.WaitFor([] { return !Owner::Tools()->changes.Lacks(Changes::file); }));
        GameUtility::SolfRefresh();  // reads the record again
        // The old menu may still be ready right after the refresh, so it has to go first;
        // otherwise the next wait could end on it.
        ASSERT_TRUE(player.WaitFor([] { return !MainMenuPage::IsReady(); }));
        ASSERT_TRUE(player.WaitFor(MainMenuPage::IsReady));
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Currency.Coin, 7);
        EXPECT_THAT(player.complaints, testing::IsEmpty());
        player.Quit();
    });
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        EXPECT_EQ(Owner::User->m_userproperty->UserID, core::ReadFile(home.folder / "id"));
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Currency.Coin, 7);
        player.Quit();
    });
}

TEST(GuestTest, OneTapLeadsFromTheMenuIntoAMatchAndItsEndBackToTheMenu) {
    const Home home("EN");
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        // The second round shows that the first left nothing behind that blocks a match, and that
        // the play count goes from 1 to 2.
        for (int matches = 1; matches <= 2; ++matches) {
            player.bench.Tap("solo");
            ASSERT_TRUE(player.WaitFor([] { return ArenaManager::isReady; }));
            EXPECT_FALSE(MainMenuPage::Instant || MainWorld::instand) << "nothing of the menu is left";
            EXPECT_EQ(PlayingData::players.size(), 4u);
            ASSERT_TRUE(
                player.bench.RunUntil([] { return PlayingData::player->isMyTurn() && TurnBaseManager::Get()->IsReady(); }, 120, 0.1));
            Service::Formula flags;
            // Wins without playing it out: the player gets as many flags as the winning score,
            // each with its own ID, and then the check for a victory by flags is called for the
            // player's team.
            for (int i = 0; i < PlayingSetting::maxWinnerPoint(); ++i) flags.AddFormula("flag", true).SetNewUniID();
            for (const auto& flag : flags.GetFormulaDatas()) PlayingData::player->stateData->WinnerPoint.AddStack(flag);
            TurnBaseManager::Get()->OnFixGameOver_byFlag(PlayingData::player->userTeam());
            // The page can exist before its button is active, and a tap needs the button.
            const auto isOver = [] { return GameOverPage::Instant && GameOverPage::Instant->btn->GetNode()->IsActive(); };
            ASSERT_TRUE(player.WaitFor(isOver));
            player.bench.Run(1);
            player.bench.Tap("GameOverPage/main");
            ASSERT_TRUE(EnterMenu(player));
            EXPECT_EQ(Owner::User->Stat->PlayCount(), matches) << "the record knows of it";
            player.bench.Run(1);
        }
        EXPECT_THAT(player.complaints, testing::IsEmpty());
    });
}

}  // namespace
