// The bag: each press uses an item once, and the player gets what the pages promise.
#include "engine/Random.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/CostumeRandom.h"
#include "player/views/Inventory.h"
#include "screens/bag/Boosters.h"
#include "screens/bag/EnhanceItemPage.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/bag/ItemBagUseAction.h"
#include "screens/bag/PocketPage.h"
#include "screens/boxes/GachaPage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "shared/SharedScreen.h"

namespace {

using ItemBag::ItemBagData;
using Slot = PocketPage::UsingItemType;

struct Bag : SharedScreen {
    const OwnerTools& tools = *Owner::Tools();
    static ItemBagData& Item(const char* id) { return *ItemBagData::GetItemBagData(id); }
    // Brings the stock to exactly count: all that is owned is used up first, then count is added.
    // The two checks keep zero amounts away from UseItemBag and AddItemBag, so Have(item, 0) just
    // leaves none.
    void Have(ItemBagData& item, std::int32_t count) const {
        if (item.UserItemBag() > 0) tools.ItemBag->UseItemBag(item, item.UserItemBag());
        if (count > 0) tools.ItemBag->AddItemBag(item, count, GameReward::GetMethod::Unknown);
    }
    ItemBagPage& Open() {
        ItemBagPage* page = ItemBagPage::OpenPage();
        bench.Run(0.3);
        return *page;
    }
    // The item has to be in the page's list. For an ID that isn't there, find returns the end and
    // Select gets the size of the list, one past the last valid index.
    static void Choose(ItemBagPage& page, std::string_view id) {
        const auto& all = page.UItemBags();
        page.Select(std::int32_t(std::ranges::find(all, id, &ItemBagPackage::ID) - all.begin()));
    }
    static std::string Chosen(const ItemBagPage& page) { return page.UItemBags()[std::size_t(page.CurrentItemIndex())].ID(); }
};

TEST_F(Bag, TheChoiceFollowsTheThingAndNotItsPlace) {
    // None may be owned at the start, otherwise the box added below would only raise a count and
    // move nothing.
    Have(Item("box_toy"), 0);
    Have(Item("booster_coin"), 2);
    ItemBagPage& page = Open();
    Choose(page, "booster_coin");
    const std::int32_t place = page.CurrentItemIndex();
    tools.ItemBag->AddItemBag(Item("box_toy"), 1, GameReward::GetMethod::Unknown);  // a new kind, which is sorted before it
    page.OpenContent();
    EXPECT_EQ(Chosen(page), "booster_coin");
    EXPECT_EQ(page.CurrentItemIndex(), place + 1);
    // The booster now stands at place + 1, so its follower is at place + 2. With place 4, the box
    // pushes the booster to 5 and the follower to 6; once the booster is gone, the follower drops
    // to 5, where the choice stays.
    const std::string next = page.UItemBags()[std::size_t(place + 2)].ID();
    Have(Item("booster_coin"), 0);
    page.OpenContent();
    EXPECT_EQ(Chosen(page), next) << "used up: the next one moves into its place";
}

TEST_F(Bag, EveryUseHasAVisibleEffect) {
    for (const std::int32_t exp : {0, 3000, 100000}) {
        tools.Progression->SetUserExp(exp);
        for (ItemBagData* item : ItemBagData::ItemBagDatas.All()) {
            Have(*item, 2);
            ItemBagPage& page = Open();
            Choose(page, item->ID);
            ASSERT_EQ(Chosen(page), item->ID);
            // A hidden button is right only if CanUse refuses the item too. With a visible button,
            // the press has to show something.
            if (!page.itemBagStashDetail->btn_use->GetNode()->IsActive()) {
                EXPECT_FALSE(ItemBagUseAction::CanUse(*item)) << item->ID;
            } else {
                // Both are read before the press, because OnUse may open or close pages.
                const std::size_t pages = Page::Pages.size();
                const bool wasIron = item->isShoppingDefine("enhancement");
                page.itemBagStashDetail->OnUse();
                bench.Run(0.1);
                // It counts as told if the number of pages changed, the bag closed, or another
                // page came to the front. An iron may instead stay in the bag, if the costume
                // detail is shown with its enhance button enabled.
                const bool isTold = Page::Pages.size() != pages || !ItemBagPage::Instant || Page::currentPage.Get() != &page;
                EXPECT_TRUE(isTold || (wasIron && page.itemBagCostumeDetail->GetNode()->IsActive() &&
                                         page.itemBagCostumeDetail->btn_enhance->isEnabled)) << item->ID << " at " << exp;
            }
            // Clear gets a copy of the list, so closing pages can't change the list it was handed.
            // Each item then starts from a freshly opened bag.
            Page::Clear(std::vector(Page::Pages));
            bench.Run(0.1);
        }
    }
}

TEST_F(Bag, ANewHeroIsGreetedInTheRoster) {
    const auto& ticket = Item("character_recipe");
    Have(Item("character_recipe"), 40);
    std::size_t heroes = Owner::User->Inventory->Characters.size();
    for (int i = 0; i < 30; ++i) {
        ItemBagUseAction::OnUseItem(ticket, Note("bag"));
        bench.Run(0.1);
        ASSERT_TRUE(CharacterOpeningScene::Instant);
        CharacterOpeningScene::Instant->Des();
        bench.Run(0.1);
        const std::size_t now = Owner::User->Inventory->Characters.size();
        // The story reads the same in every round, so the callback must have run exactly once for
        // each ticket.
        ASSERT_EQ(Story(), "bag ");
        // The roster opens exactly when the number of heroes grew. A ticket may also bring no new
        // hero, and then no page may appear.
        ASSERT_EQ(bool(CharacterPalettePage::Instant), now > heroes);
        if (CharacterPalettePage::Instant) CharacterPalettePage::Instant->onClose();
        // Moves the mark along, so that each round compares with the one before it and not with
        // the start.
        heroes = now;
    }
    EXPECT_EQ(ticket.UserItemBag(), 10);
}

TEST_F(Bag, EachPressTakesOneThing) {
    auto& booster = Item("booster_exp");
    Have(booster, 1000);
    for (int i = 0; i < 40; ++i) {
        ItemBagPage& page = Open();
        Choose(page, booster.ID);
        // The upper bound of RandomWhole is exclusive, so there are 0 to 2 taps. Forty rounds take
        // at most 80 of the 1000 boosters, and the stock can't run out.
        const std::int32_t before = booster.UserItemBag(), taps = engine::RandomWhole(0, 3);
        // The bench doesn't run between the taps, so both land in the same moment and still have
        // to count separately.
        for (int tap = 0; tap < taps; ++tap) page.itemBagStashDetail->OnUse();
        // In every third round the page closes straight after the taps, before any time passes.
        // Uses already pressed must not be lost with it.
        if (i % 3 == 0) page.onClose();
        bench.Run(0.1);
        EXPECT_EQ(before - booster.UserItemBag(), taps);
        Page::Clear(std::vector(Page::Pages));
        bench.Run(0.1);
    }
}

TEST_F(Bag, APouchIsTakenAlongAndABoosterBoughtWithinTheDaysLimit) {
    auto& pouch = Item("pocket_healer");
    Have(pouch, 1);
    ItemBagData* chosen = nullptr;
    PocketPage* page = PocketPage::Open(Slot::pocket, [&](Slot, ItemBagData* item) { chosen = item; });
    bench.Run(0.2);
    // Finds the cell by the address of its item data. The lambda holds page by reference, so after
    // page is assigned again below it searches the new page. The item must be on show, since the
    // result of find is dereferenced unchecked.
    const auto cell = [&](const ItemBagData& item) {
        const auto cells = page->uiGrid->GetNode()->GetAllBelow<PocketObj>();
        return *std::ranges::find(cells, &item, &PocketObj::itemData);
    };
    page->OnSelect(*cell(pouch));
    // Pressing three times must do no more than pressing once: the pouch is chosen and remembered,
    // but none is taken from the bag.
    for (int i = 0; i < 3; ++i) page->OnEquip();
    bench.Run(0.2);
    EXPECT_EQ(chosen, &pouch);
    EXPECT_EQ(tools.PlayerEntity->GetUserPocketItemDefaultID(), pouch.ID);
    EXPECT_EQ(pouch.UserItemBag(), 1) << "it is used up in a match";

    auto& blessing = Item("booster_blessing");
    tools.Resources->UpdateResource(GameResource::ResourceType::Gem, 1000);
    for (int day = 0; day < 2; ++day) {  // one a day
        // Takes away the booster bought in the first round, so that the second attempt fails
        // because of the limit and not because one is owned.
        Have(blessing, 0);
        page = PocketPage::Open(Slot::booster, {});
        bench.Run(0.2);
        page->OnSelect(*cell(blessing));
        page->OnSale();
        bench.Run(0.2);
        // The first purchase closes the page; the second is refused and leaves it open. The gems
        // are set only once, before the loop, so the same sum after both rounds shows that the
        // refusal cost nothing.
        EXPECT_EQ(bool(PocketPage::Instant), day == 1);
        EXPECT_TRUE(PopupPage::Instant) << "the player is told";
        EXPECT_EQ(SignedInPlayer::Get().GetResource(GameResource::ResourceType::Gem), 1000 - blessing.Price);
        if (PopupPage::Instant) PopupPage::Instant->onClose();
    }
}

TEST_F(Bag, IronsDoWhatTheirChancesSay) {
    constexpr int times = 100'000;
    const auto& frog = *Costume::CostumeData::GetCostumeData("skin_frog_winter");
    for (const char* id : {"iron_plain", "iron_star", "iron_rainbow"}) {
        const auto& iron = Item(id);
        const auto rates = Costume::Random::GetRandomRate(frog, &iron);
        const auto range = iron.Formula()["range"].Range();
        std::map<const AbilityData*, int> drawn;
        double sum = 0;
        // Weights needn't add up to 100, so they are divided by their sum: weights of 1 and 3 mean
        // 25 and 75 percent.
        for (const auto& rate : rates) sum += rate.weight;
        for (int i = 0; i < times; ++i) {
            const auto one = Costume::Random::GetRandomCostumeAbilityByIron(frog, iron);
            ++drawn[one.ability];
            // An ability whose enhance is "active" has no scale, and both bounds become 1. The
            // others must lie within the iron's range, with 0.001 to spare for rounding.
            const bool isWhole = one.ability->Formula()["enhance"].Text == "active";
            ASSERT_GE(one.volume, isWhole ? 1 : range[0] - 0.001) << one.ability->ID;
            ASSERT_LE(one.volume, isWhole ? 1 : range[1] + 0.001) << one.ability->ID;
        }
        // Half a percentage point is more than three standard deviations: at 50 percent, 100,000
        // draws scatter by about 0.16. An ability that was never drawn gets a zero from the map
        // and fails if its weight is noticeable.
        for (const auto& rate : rates) EXPECT_NEAR(drawn[rate.ability] * 100.0 / times, rate.weight * 100 / sum, 0.5) << rate.ability->ID;
    }
}

TEST_F(Bag, AnEnhancementIsPaidOnceHoweverItEnds) {
    const auto& costumes = Owner::User->Inventory->Costumes;
    const auto fine = std::ranges::find_if(costumes, [](const auto& each) { return !each.CostumeData()->isDefault; });
    ASSERT_NE(fine, costumes.end());
    const std::int32_t price = GameConfigData::costumeAbilityRate.EnhanceCoinCostRequest;
    auto& iron = Item("iron_star");
    // Twelve rounds pair each remainder of i % 4 (enough coins or not) with each of i % 3 (cut
    // short or played out) exactly once.
    for (int i = 0; i < 12; ++i) {
        Have(iron, 3);
        // Either one coin too few, or enough for three payments, so that a triple tap that paid
        // more than once would show in the balance.
        tools.Resources->UpdateResource(GameResource::ResourceType::Coin, i % 4 == 3 ? price - 1 : 3 * price);
        const std::int32_t before = SignedInPlayer::Get().GetResource(GameResource::ResourceType::Coin);
        EnhanceItemPage* page = EnhanceItemPage::OpenPage(*fine);
        bench.Run(0.1);
        page->OnEnhanceItem();  // none chosen yet
        page->ChooseIron(iron);
        for (int tap = 0; tap < 3; ++tap) page->OnEnhanceItem();
        // After 0.7 seconds the page is closed early, so t_done is only expected after the long
        // run. Price, iron and ability are checked in both cases: they may not depend on watching
        // to the end.
        bench.Run(i % 3 == 0 ? 0.7 : 5, 0.05);
        const bool isPaid = i % 4 != 3;
        EXPECT_EQ(before - SignedInPlayer::Get().GetResource(GameResource::ResourceType::Coin), isPaid ? price : 0);
        EXPECT_EQ(iron.UserItemBag(), isPaid ? 2 : 3);
        if (isPaid && i % 3 != 0) {
            EXPECT_TRUE(page->t_done->IsActive());
        }
        if (isPaid) {
            EXPECT_TRUE(fine->IsHaveAbility());
        }
        page->onClose();
        bench.Run(0.1);
        // Closing early must also end any looping sound the page started. Only the background
        // music may go on.
        const auto isLooping = [](const engine::SoundSource* source) {
            return source->loop && source->IsPlaying() && source != &Sound::Bgm();
        };
        EXPECT_TRUE(std::ranges::none_of(engine::FindAll<engine::SoundSource>(), isLooping));
    }
}

}  // namespace
