// Heroes that the player doesn't own can be tried from their page, with all their abilities; afterwards the menu opens again.
#include "app/Player.h"
#include "gamedata/heroes/CharacterData.h"
#include "match/hand/Hand.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/end/LeaveMatch.h"
#include "ui/popups/PopupPage.h"

namespace {

// Each hero makes a full round trip from the menu over its page into a match and back. A failed
// ASSERT leaves the lambda, so the heroes after it aren't tried.
TEST(TryHeroTest, EveryHeroCanBeTriedWithAllAbilities) {
    const Home home("EN");
    home.Start([&](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        for (const Character::CharacterData* hero : Character::CharacterData::CharacterDatas.All()) {
            player.bench.Run(1);
            MainMenuPage::LeaveMenu([hero] { return CustomCharacterPage::OpenPage({.characterData = hero}); });
            player.bench.Run(1);
            player.bench.Tap("try");
            // The console alone isn't enough: the buttons are counted only once the hand holds
            // abilities too.
            ASSERT_TRUE(player.WaitFor([] { return ConsoleManager::Instant && !Hand::Abilities().empty(); })) << hero->ID;
            player.bench.Run(1);
            const auto tree = hero->AbilityDatas();
            const auto active = std::ranges::count(tree, AbilityType::Active, &AbilityData::AbilityType);
            const auto& buttons = ConsoleManager::Instant->abilityConsole->btn_abilitys;
            // Only abilities of the type Active count. A hero with five abilities, three of them
            // active, must show exactly three buttons.
            EXPECT_EQ(std::ranges::count_if(buttons, [](const auto& each) { return each->GetNode()->IsActiveSelf(); }), active) << hero->ID;
            LeaveMatch::Ask();
            player.bench.Run(0.5);
            PopupPage::Instant->OnConfirmBtn();
            // The next hero starts from here, so the menu has to be fully back.
            ASSERT_TRUE(EnterMenu(player) && player.Sees("solo")) << hero->ID;
        }
    });
}

}  // namespace
