// From page to page as players go: what was opened lies on top, nothing shines through, and "back" leads back.
#include "Player.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "walk/Walk.h"

namespace {

TEST(Walks, LeadFromPageToPageAndBack) {
    const Home home("EN");
    home.Start([](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        auto& data = Owner::User->m_userproperty->GameData;
        data.Progression.Exp = 5000;
        data.Currency = {.Coin = 50'000, .Gem = 5000, .Jigsaw = 500, .LeafPoint = 500};
        MainMenuPage::Instant->RefreshInterface();
        player.bench.Run(2);
        Walk walk([&](double seconds) { player.bench.Run(seconds, 0.05); });
        walk.Follow(R"(
heroes  CharacterPalettePage
  card  CustomCharacterPage
profile/plate  PlayerProfilePage
missions  MissionPage
bag  ItemBagPage
shop  ShopPage
trade  ExchangePage
rank  RankTirePage
pass  BattlePassPage
friend  FriendslistPage
mail  MailboxPage
news  NewsBoard  twice
manual  ManualPage
gifts  LevelRewardPage
settings  SettingsMenuPage
modes  SelectModePage
more  ShopPage
)");
        for (const std::string& fault : walk.faults) ADD_FAILURE() << fault;
    });
}

}  // namespace
