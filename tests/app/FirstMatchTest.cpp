// A new player's first minutes: the lesson comes before the menu, until it was played or skipped.
#include "Player.h"
#include "engine/Time.h"
#include "match/bots/BotSetting.h"
#include "player/views/Inventory.h"
#include "screens/hud/end/LeaveMatch.h"
#include "tutorial/Pupil.h"

namespace {

bool IsTaught() { return TutorialManager::Instant && TutorialManager::Instant->ThisSequence() == "lesson_goals"; }

// Nothing is left of the lesson except the player's hero.
void ExpectAnOrdinaryMenu(Player& player) {
    ASSERT_TRUE(Enter(player, MainMenuPage::IsReady));
    EXPECT_FALSE(GameSetting::setting().IsOffline());
    EXPECT_FALSE(GameSetting::setting().isIgnoreRampage);
    EXPECT_FALSE(GameSetting::setting().Override.isFixBot);
    EXPECT_TRUE(BotSetting::setting().BotUseOnlyActionIDs.empty());
    EXPECT_EQ(engine::GetSpeed(), 1);
    EXPECT_FALSE(Owner::User->Inventory->Characters.empty());
    EXPECT_TRUE(player.WaitFor([] { return TutorialManager::Instant && TutorialManager::Instant->ThisSequence() == "lesson_compete"; }));
}

void Skip(Player& player) {
    player.bench.PressKey(engine::Key::escape);
    ASSERT_TRUE(player.Sees("PopupConfirmPages"));
    player.bench.Run(0.5);
    player.bench.Tap("PopupConfirmPages/yes");
}

TEST(FirstMatch, ComesAgainUntilItWasPlayedOrSkipped) {
    const Home home("EN");
    home.Start([](Player& player) { EXPECT_TRUE(Enter(player, IsTaught)); });  // and the program ends there
    home.Start([](Player& player) {
        ASSERT_TRUE(Enter(player, IsTaught));
        Skip(player);
        ExpectAnOrdinaryMenu(player);
    });
    home.Start([](Player& player) {
        EXPECT_TRUE(Enter(player, [] { return MainMenuPage::IsReady() || IsTaught(); }));
        EXPECT_FALSE(IsTaught());
    });
}

// Skipped or killed after so many taps. LESSONS=40 tries that many moments.
TEST(FirstMatch, LeadsOnWhereverItWasLeft) {
    const char* count = std::getenv("LESSONS");
    for (int i = 1; i <= (count ? std::atoi(count) : 2) && !HasFailure(); ++i) {
        const int taps = (i * 17 + 21) % 31;  // the first one while the player digs
        const bool isKilled = i % 2 == 0;
        SCOPED_TRACE((isKilled ? "killed after " : "skipped after ") + std::to_string(taps));
        const Home home("EN");
        home.Start([&](Player& player) {
            ASSERT_TRUE(Enter(player, IsTaught));
            for (int tapped = 0; tapped < taps && TutorialManager::Instant; ++tapped) {
                ASSERT_TRUE(player.WaitFor([] { return !TutorialManager::Instant || Pupil::Shining(); }));
                Pupil(player.bench).Tap(1);
            }
            if (isKilled) std::_Exit(HasFailure());
            if (TutorialManager::Instant) {
                Skip(player);
                return ExpectAnOrdinaryMenu(player);
            }
            LeaveMatch::Ask();  // the lesson was over: this is its free part
            player.bench.Run(0.5);
            player.bench.PressKey(engine::Key::enter);
            ExpectAnOrdinaryMenu(player);
        });
        home.Start([&](Player& player) {
            ASSERT_TRUE(Enter(player, [] { return MainMenuPage::IsReady() || IsTaught(); }));
            EXPECT_TRUE(isKilled || !IsTaught());
            if (IsTaught()) Skip(player);
            ExpectAnOrdinaryMenu(player);
        });
    }
}

}  // namespace
