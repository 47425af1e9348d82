// The shop, used with a finger.
#include "screens/shop/ShopPage.h"

#include "engine/Random.h"
#include "foundation/time/Time.h"
#include "engine/widgets/Button.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/shared/CameraPicture.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "screens/shop/DealShopObj.h"
#include "shared/SharedScreen.h"
#include "ui/lists/Choice.h"
#include "ui/popups/PopupPage.h"

namespace {

using enum GameResource::ResourceType;
using menus = ShopPage::menus;

struct TheShop : SharedScreen {
    // Opens the shop, at a given place if there is one, and waits until the panels have settled.
    // Earlier pages aren't closed, so a test that calls it again also checks opening over an open
    // shop.
    ShopPage& Open(std::optional<ShopPage::Diract> direction = {}) {
        ShopPage* page = ShopPage::OpenPage(std::move(direction));
        bench.Run(0.6);
        return *page;
    }
    // Asks for the panel's own switch and not whether its parents are active. The result is null
    // when no panel is switched on, so check it before use.
    static ShopPanel* Shown(const ShopPage& page) {
        for (const auto& panel : page.tapShoppanels)
            if (panel->GetNode()->IsActiveSelf()) return panel.Get();
        return nullptr;
    }
    // Gives the product ID of the chosen entry, or an empty text if the grid has no choice. It
    // needs a shown panel.
    static std::string Chosen(const ShopPage& page) {
        const Choice* one = Choice::Of(*Shown(page)->grid->GetNode());
        return one ? one->GetNode()->Get<ShopObj>()->product.ID() : "";
    }
};

TEST_F(TheShop, OpensOnceAndAtTheRequestedPlace) {
    const struct {
        ShopPage::Diract direction;
        menus opens;
        std::string chosen;
    } cases[] = {
        {{menus::gems, ""}, menus::promotion, ""},
        {{menus::skins, "skin_fox_firefighter"}, menus::skins, "skin_fox_firefighter"},
        {{menus::accessories, "ex_fox_backpack"}, menus::accessories, "ex_fox_backpack"},
        {{menus::stickers, ""}, menus::item, ""},
    };
    for (const auto& [direction, opens, chosen] : cases) {
        SCOPED_TRACE(core::NameOf(direction.diractType));
        ShopPage& page = Open(direction);
        ASSERT_TRUE(Shown(page));
        EXPECT_EQ(Shown(page)->menu, opens);
        if (!chosen.empty()) {
            EXPECT_EQ(Chosen(page), chosen);
        }
    }
    // A hero the player doesn't own yet, since the question about buying depends on that.
    const std::string hero = Character::CharacterData::CharacterDatas_NotHave().back()->ID;
    Open({{menus::champions, hero}});
    EXPECT_TRUE(PopupPage::Instant) << "the player is asked whether to buy that hero";
    PopupPage::Instant->onClose();
    NavigationContainer::Instant->OnOpenMenuID("skins");
    // Coming back to the heroes must not ask again: the requested place was used up by the first
    // showing.
    NavigationContainer::Instant->OnOpenMenuID("champions");
    bench.Run(0.3);
    EXPECT_FALSE(PopupPage::Instant);
}

TEST_F(TheShop, TheFirstOfferOfTheDayIsFree) {
    // With nothing to spend, an enabled buy button can only mean that the offer is free.
    for (const auto currency : {Coin, Gem, Jigsaw}) Owner::Tools()->Resources->UpdateResource(currency, 0);
    ShopPage& page = Open({{menus::item, ""}});
    // Looks for the tag from another tab, then returns to the items, so that the cashier is again
    // at the same panel for the checks that follow.
    const auto hasTagElsewhere = [this] {
        NavigationContainer::Instant->OnOpenMenuID("skins");
        bench.Run(0.2);
        const bool hasTag = engine::FindNode("NewTag");
        NavigationContainer::Instant->OnOpenMenuID("item");
        bench.Run(0.2);
        return hasTag;
    };
    EXPECT_TRUE(hasTagElsewhere());
    EXPECT_TRUE(page.cashier->buyButton->isEnabled);
    bench.Tap("buy");
    bench.Run(0.3);
    // The purchase may end in a popup that would cover the shop, so it is closed if there is one.
    if (PopupPage::Instant) PopupPage::Instant->onClose();
    bench.Run(0.3);
    EXPECT_FALSE(page.cashier->buyButton->isEnabled);
    EXPECT_FALSE(hasTagElsewhere());
}

TEST_F(TheShop, HasItsBarAgainWhenAHeroHasBeenLookedAt) {
    ShopPage& page = Open({{menus::champions, ""}});
    page.OpenHero(*Character::CharacterData::GetDefaultCharacter());
    bench.Run(0.2);
    // A reference to the live text, so the later comparison sees the new title without fetching it
    // again. It holds only as long as the bar stays the same object.
    const std::string& title = ResourcePage::Instant->headerZone.ui_textHeader->text;
    ASSERT_EQ(title, "Heroes");
    EXPECT_FALSE(engine::FindNode("heroTray") || engine::FindNode("tabs")) << "they would cover the hero";
    CustomCharacterPage::Instant->OnDes();
    bench.Run(0.2);
    EXPECT_EQ(title, "Shop");
    EXPECT_TRUE(ResourcePage::Instant->isOpen());
    EXPECT_TRUE(page.isPageActive());
    EXPECT_TRUE(engine::FindNode("heroTray") && engine::FindNode("tabs"));
}

TEST_F(TheShop, ADealTellsItsTimeAndGoesWithIt) {
    auto& deal = *Shop::DealData::GetDealData("deal_keys");
    const auto now = [] { return Service::Time::TimeServer::master.Time(); };
    // Searches the shown panel anew each time and gives null if the deal isn't there. No entry is
    // kept across a refresh, which may replace it.
    const auto find = [&](const ShopPage& page) -> ShopObj* {
        for (ShopObj* each : Shown(page)->grid->GetNode()->GetAllBelow<ShopObj>())
            if (each->product.deal == &deal) return each;
        return nullptr;
    };
    // 47 hours are one day and 23 hours. Whole days are counted, so the text says one day and
    // doesn't round up to two.
    deal.ExpireDate = now().AddSeconds(47 * 3600);
    const ShopPage& page = Open({{menus::promotion, ""}});
    ASSERT_TRUE(find(page));
    EXPECT_EQ(find(page)->GetNode()->Get<DealShopObj>()->expireTime->text, "1 day") << "and not two";
    // Three seconds are left: after one the text counts in seconds, and after five more the time
    // is over and the entry must be gone with no further Refresh.
    deal.ExpireDate = now().AddSeconds(3);
    Shown(page)->Refresh();
    bench.Run(1);
    EXPECT_THAT(find(page)->GetNode()->Get<DealShopObj>()->expireTime->text, testing::StartsWith("00:00:0"));
    bench.Run(5);
    EXPECT_FALSE(find(page));
    // The deal belongs to the shared tables, so its date is emptied again for the tests that come
    // after.
    deal.ExpireDate = Service::DateTime{{}, Service::DateTime::Kind::utc};
}

// Wherever the player taps, there is one bar, and one preview besides that of an opening.
TEST_F(TheShop, SurvivesRandomTaps) {
    for (int i = 0; i < 4; ++i) {
        // Enough gems for taps on a buy button to lead somewhere, such as to the opening of a hero
        // with its own preview.
        Owner::Tools()->Resources->UpdateResource(Gem, 5000);
        Open({{menus(engine::RandomWhole(0, 6)), ""}});
        for (int tap = 0; tap < 40; ++tap) {
            // The second coordinate starts at 150, which keeps the taps out of a strip along one
            // edge of the screen.
            bench.Tap(engine::Vec2{float(engine::RandomWhole(0, 1920)), float(engine::RandomWhole(150, 1080))});
            // Between none and 0.15 seconds, so some taps come while the last one is still taking
            // effect.
            bench.Run(engine::RandomWhole(0, 4) * 0.05);
            ASSERT_LE(engine::FindAll<CharacterPreview>().size(), 2u) << "the shop's, and the one of an opening";
            ASSERT_LE(engine::FindAll<ResourcePage>().size(), 1u);
        }
        // Clears a copy of the list, as the pages leave Page::Pages meanwhile. The next round then
        // starts without popups or openings from this one.
        Page::Clear(std::vector(Page::Pages));
        bench.Run(0.2);
    }
}

}  // namespace
