// A new player's first minutes: the lesson comes before the menu, until he has had it.
#include "Player.h"
#include "engine/Time.h"
#include "player/views/Inventory.h"
#include "tutorial/TutorialManager.h"

namespace {

bool IsTaught() { return TutorialManager::Instant && TutorialManager::Instant->ThisSequence() == "lesson_goals"; }

TEST(FirstMatch, ComesAgainUntilItWasPlayedOrSkipped) {
    const Home home;
    home.Choose("EN");
    home.Start([](Player& player) { EXPECT_TRUE(Enter(player, IsTaught)); });  // and the program ends there
    home.Start([](Player& player) {
        ASSERT_TRUE(Enter(player, IsTaught));
        player.bench.PressKey(engine::Key::escape);
        ASSERT_TRUE(player.Sees("PopupConfirmPages"));
        player.bench.Run(0.5);
        player.bench.Tap("PopupConfirmPages/yes");
        ASSERT_TRUE(Enter(player, MainMenuPage::IsReady));
        EXPECT_FALSE(GameSetting::setting().IsOffline());
        EXPECT_FALSE(GameSetting::setting().isIgnoreRampage);
        EXPECT_EQ(engine::GetSpeed(), 1);
        EXPECT_FALSE(Owner::User->Inventory->Characters.empty());
    });
    home.Start([](Player& player) {
        EXPECT_TRUE(Enter(player, [] { return MainMenuPage::IsReady() || IsTaught(); }));
        EXPECT_FALSE(IsTaught());
    });
}

}  // namespace
