// The pages of heroes over the real menu, with a player who owns some, lacks others and rents one.
#include "engine/Random.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/progress/ProgressData.h"
#include "match/player/PlayingCompact.h"
#include "player/api/BucketShop.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Resource.h"
#include "screens/heroes/ChangeAvatarPage.h"
#include "screens/heroes/ChangeFinishHimPage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "shared/OverMenu.h"
#include "ui/popups/PopupPage.h"

namespace {

using GameResource::ResourceType;
using Hero = Character::CharacterData;
using State = CustomAbility::State;

// Tests work on the one player behind Owner, so what a helper changes there is seen by the pages
// and by later steps of the same test.
struct Heroes : OverMenu {
    // The page gets the address of the hero, so pass a row of the table and not a temporary. The
    // frame comes before Instant is read, to let the page open.
    CustomCharacterPage& Open(const Hero& hero) {
        CustomCharacterPage::OpenPage({.characterData = &hero});
        bench.Frame();
        return *CustomCharacterPage::Instant;
    }
    // Dereferences the lookup unchecked: the id must exist.
    static const Hero& Row(std::string_view id) { return *Hero::GetCharacterData(id); }
    static UtilsCharacter& Mine() { return *Owner::Tools()->Character; }
    // Replaces both balances instead of adding to them; tests later compare the balance with the
    // number they passed.
    static void SetMoney(std::int32_t coins, std::int32_t leaves) {
        Owner::Tools()->Resources->UpdateResource(ResourceType::Coin, coins);
        Owner::Tools()->Resources->UpdateResource(ResourceType::LeafPoint, leaves);
    }
    // No hero wears too much, and nothing is worn twice.
    static void ExpectSoundClothes() {
        // Collects worn accessories over all heroes, while slots and count start anew for each.
        // Two hats on one hero give a count of 2 but one slot, which fails. Ids without a costume
        // row are passed over.
        std::vector<std::string> all;
        for (const auto& hero : Mine().Characters()) {
            std::set<Costume::Slot> slots;
            std::int32_t count = 0;
            for (const std::string& id : hero.AccessorieUsing())
                if (const auto* row = Costume::CostumeData::GetCostumeData(id)) {
                    ++count;
                    slots.insert(row->Slot);
                    all.push_back(id);
                }
            ASSERT_LE(count, 2);
            ASSERT_EQ(std::int32_t(slots.size()), count) << "two for one place";
            const auto* skin = Costume::CostumeData::GetCostumeData(hero.CostumeID());
            ASSERT_TRUE(skin && skin->CharacterID == hero.CharacterID());
        }
        // Sorting brings equal ids together, so one look at neighbours finds an accessory worn by
        // two heroes.
        std::ranges::sort(all);
        ASSERT_TRUE(std::ranges::adjacent_find(all) == all.end()) << "an accessory is on two heroes";
    }
};

// Walks from the menu to the roster, to one hero, to the next and back, then picks. Going back
// must close only the hero's page, whereas picking closes the roster too and changes the hero in
// the menu.
TEST_F(Heroes, StepsFromOneToTheNextAndOneIsPicked) {
    OpenMenu();
    bench.Tap("heroes");
    bench.Run(0.5);
    CharacterPalettePage& roster = *CharacterPalettePage::Instant;
    EXPECT_EQ(roster.ListCharacter.size(), Hero::CharacterDatas_Available().size());
    roster.FindCharacterPaletteObj("cha_1")->OnSelectCharacter();
    bench.Run(0.5);
    CustomCharacterPage& page = *CustomCharacterPage::Instant;
    EXPECT_EQ(page.characterData()->ID, "cha_1");
    bench.Tap("after");
    EXPECT_EQ(page.characterData()->ID, "cha_2");
    bench.Tap("header/back");
    bench.Run(0.5);
    EXPECT_FALSE(CustomCharacterPage::Instant);
    EXPECT_TRUE(roster.trans->IsActive()) << "the roster is back";
    EXPECT_EQ(ResourcePage::Instant->headerZone.ui_textHeader->text, "Heroes");
    roster.FindCharacterPaletteObj("cha_2")->OnSelectCharacter();
    bench.Run(0.5);
    bench.Tap("pick");
    bench.Run(0.5);
    EXPECT_FALSE(CharacterPalettePage::Instant || CustomCharacterPage::Instant);
    EXPECT_EQ(MainMenuPage::Instant->characterCenter->character()->ID, "cha_2");
    EXPECT_EQ(MainMenuPage::Instant->panel->alpha, 1);
}

TEST_F(Heroes, ChoosingAHeroCallsBackOnce) {
    // Records each answer as a word, so a second call would show up as a longer story. Leaving
    // without a choice answers with null, written as "none".
    const auto answer = [this](const PlayingCompact::UserCharacter* hero) { story += hero ? hero->CharacterID + ' ' : "none "; };
    CharacterPalettePage::OpenPage(answer);
    bench.Frame();
    CharacterPalettePage::Instant->FindCharacterPaletteObj("cha_13")->GetNode()->Get<engine::Button>()->Click();  // not owned
    EXPECT_EQ(Story(), "");
    CharacterPalettePage::Instant->FindCharacterPaletteObj("cha_1")->GetNode()->Get<engine::Button>()->Click();
    bench.Frame();
    EXPECT_EQ(Story(), "cha_1 ");
    CharacterPalettePage::OpenPage(answer);
    bench.Frame();
    bench.Tap("header/back");
    bench.Frame();
    EXPECT_EQ(Story(), "none ");
}

TEST_F(Heroes, AHeroWhoseRentEndsCanNoLongerBePicked) {
    // The rent lasts 5 seconds, and the 6 seconds run below end it while the page is still open.
    Owner::Tools()->Rent->AddRent("cha_10", 5);
    CustomCharacterPage& page = Open(Row("cha_10"));
    EXPECT_TRUE(page.info.btnSelect->IsActive());
    // A rented hero is a third state: neither the level of an owned one nor the label of a missing
    // one is shown.
    EXPECT_FALSE(page.level.t_level->IsActive() || page.notHave.t_nothave->IsActive());
    EXPECT_TRUE(page.notHave.rent->t_rent->IsActive());
    bench.Run(6);
    EXPECT_FALSE(page.info.btnSelect->IsActive() || page.level.t_level->IsActive());
    EXPECT_TRUE(page.notHave.t_nothave->IsActive());
    // The hero is no longer available here, and pressing favourite must still leave the page
    // intact.
    page.OnFavorite();
    EXPECT_TRUE(page.IsAlive());
}

// For every hero, level and balance.
TEST_F(Heroes, ButtonsCanBePressedExactlyWhenTheySucceed) {
    for (const Hero* hero : Hero::CharacterDatas.All()) {
        Mine().AddNewCharacter(*hero);
        // A handle to the player's record, not a snapshot: its level and abilities are read again
        // after each purchase.
        auto own = Mine().FindUserCharacter(hero->ID);
        CustomCharacterPage& page = Open(*hero);
        page.OnAbility();
        for (std::int32_t level = 1; level <= own.MaxLevel(); ++level)
            for (const auto& [coins, leaves] : {std::pair{0, 0}, {150, 0}, {450, 0}, {450, 6}, {1700, 25}, {20000, 4}, {20000, 99}}) {
                // Rows start at level 1, so level 3 takes its experience from index 2.
                const std::int32_t exp = CharacterProgressData::Rows.All()[std::size_t(level - 1)]->Exp;
                own.SetExp(exp);
                // Abilities bought in the previous round would count as unlocked and be skipped,
                // so each balance starts without them.
                own.Raw().Abilities.clear();
                for (const auto& cell : page.customAbility->customAbilityObjs) {
                    // The cell before may have spent something, so every cell starts from the full
                    // balance; the buttons must then be refreshed to see it.
                    SetMoney(coins, leaves);
                    page.customAbility->RefreshAllAbilityButton();
                    if (cell->isUnlocked()) continue;
                    page.customAbility->SelectAbility(cell.Get());
                    // Read before the press, because a purchase changes the button.
                    const bool isOffered = page.customAbility->description.btn_equip->isEnabled;
                    page.customAbility->OnEquip();
                    // Only a fall in coins counts as payment here, so the three facts must agree:
                    // offered, paid and owned.
                    const bool isPaid = Owner::User->Resource->Coin() < coins;
                    ASSERT_EQ(own.IsHaveAbility(cell->abilityData()->ID), isOffered) << hero->ID << ' ' << level << ' ' << coins;
                    ASSERT_EQ(isPaid, isOffered);
                    page.customAbility->OnEquip();  // the button is still the same
                    bench.Frame();
                }
                // Restores what the abilities cost, so that the upgrade is judged by the same
                // balance.
                SetMoney(coins, leaves);
                page.RefreshCharacter();
                page.OnUpgrade();
                const bool isOpen = page.upgradePage->GetNode()->IsActive();
                ASSERT_EQ(isOpen, level < own.MaxLevel());
                const bool isOffered = isOpen && page.upgradePage->btn_Upgrade->isEnabled;
                if (isOffered) {
                    // The second tap must neither raise the level again nor charge twice, even
                    // when 20000 coins would be enough for more.
                    for (int tap = 0; tap < 2; ++tap) page.upgradePage->OnSumbit();
                } else {
                    // Without an offered button the purchase itself has to refuse as well, at the
                    // highest level or with too little money.
                    ASSERT_FALSE(Bucket::UserCharacter::UpgradeCharacter(own));
                }
                ASSERT_EQ(own.Level(), level + isOffered);
                const auto& prices = GameConfigData::characterUpgrade.cost;
                // Costs are indexed by the level that is reached: going from 3 to 4 costs entry 4.
                const std::int32_t paid = isOffered ? std::int32_t(prices[std::size_t(level + 1)]) : 0;
                ASSERT_EQ(Owner::User->Resource->Coin(), coins - paid);
                page.upgradePage->OnClose();
            }
        page.OnDes();
        bench.Frame();
    }
}

TEST_F(Heroes, ALevelShowsTheAbilityThatOpensWithIt) {
    const Hero& hero = Row("cha_2");
    const auto tree = hero.AbilityDatas();
    std::string story;
    for (std::int32_t level = 2; level <= 10; ++level)
        for (const AbilityData* opened : CharacterUpgradePage::WhatOpens(hero, level))
            story += std::to_string(level) + ':' + std::to_string(std::ranges::find(tree, opened) - tree.begin()) + ' ';
    // Each pair is a level and the ability's place in the hero's tree. Levels 3, 6, 8 and 10 open
    // nothing, and places 0 and 1 don't appear from level 2 on.
    EXPECT_EQ(story, "2:2 4:3 5:4 7:5 9:6 ");
}

TEST_F(Heroes, AnAccessoryOfAnotherHeroIsTakenOnlyAfterAQuestion) {
    const auto lender = Mine().FindUserCharacter("cha_1"), taker = Mine().FindUserCharacter("cha_2");
    const auto hats = Owner::Tools()->Costume->FindByCostumeType(Costume::CostumeType::Accessorie);
    // Takes the first accessory nobody wears; the result is dereferenced at once, so the player
    // must own such a one.
    const auto hat = *std::ranges::find_if(hats, [](const auto& each) { return !each.isEquip(); });
    lender.EquipAccessorie(hat);
    CustomCharacterPage& page = Open(Row("cha_2"));
    page.OnExpandCostume(Costume::CostumeType::Accessorie, nullptr);
    ASSERT_TRUE(page.customCostume->SelectCostumeByCostumeData(*hat.CostumeData()));
    bench.Frame();
    // The first press only asks. The hat stays with cha_1 until the popup is confirmed.
    page.customCostume->OnClick();
    bench.Frame();
    EXPECT_EQ(hat.CharacterEquip().CharacterID(), "cha_1");
    PopupPage::Instant->OnConfirmBtn();
    bench.Frame();
    EXPECT_EQ(hat.CharacterEquip().CharacterID(), "cha_2");
    ExpectSoundClothes();
    // Equipping what this hero already wears must not ask again, since there is nobody to take it
    // from.
    page.customCostume->Equip();  // as a second tap does
    bench.Frame();
    EXPECT_FALSE(PopupPage::Instant) << "this hero already wears it";
    page.customCostume->OnClick();  // "Take off"
    EXPECT_FALSE(hat.isEquip());
    bench.Frame();
}

TEST_F(Heroes, OnlyMissingCostumesOnSaleHaveABuyButton) {
    for (const char* id : {"cha_0", "cha_12", "cha_10"}) {
        // Rented before the page opens and for far longer than the test runs, so this hero counts
        // as available throughout.
        if (std::string_view(id) == "cha_10") Owner::Tools()->Rent->AddRent(id, 500);
        CustomCharacterPage& page = Open(Row(id));
        for (const auto type : {Costume::CostumeType::Skin, Costume::CostumeType::Accessorie}) {
            page.OnExpandCostume(type, nullptr);
            for (const auto& cell : page.customCostume->CustomObjs()) {
                page.customCostume->SelectCostume(cell.Get());
                const auto& row = *cell->costumePreview.costumeData;
                const bool isSkin = row.CostumeType == Costume::CostumeType::Skin;
                // Accessories never get a buy button, whether owned or not. The equip button needs
                // both the costume and the hero, so an owned costume on a missing hero has neither
                // button.
                EXPECT_EQ(page.customCostume->btn_purchase->GetNode()->IsActive(), isSkin && !row.isHave() && row.AvalibleOnShop())
                    << row.ID;
                EXPECT_EQ(page.customCostume->btn_equip->GetNode()->IsActive(), row.isHave() && page.isHaveCharacter()) << row.ID;
            }
        }
    }
}

// Random presses, while rents end. The player gets everything that was paid for, at its price.
TEST_F(Heroes, SurviveFingersThatPressAnything) {
    // Spending turns coins into something of equal worth, so the sum must not change. A hero at
    // level 3 adds the costs of levels 2 and 3 to the balance.
    const auto worth = [] {  // of everything sold here, in coins; a gem counts as 25
        std::int64_t sum = Owner::User->Resource->Coin() + 25ll * Owner::User->Resource->Gem();
        for (const auto& hero : Mine().Characters()) {
            for (std::int32_t level = 2; level <= hero.Level(); ++level)
                sum += std::int64_t(GameConfigData::characterUpgrade.cost[std::size_t(level)]);
            const auto tree = hero.CharacterData()->AbilityDatas();
            // Counting starts at the third ability, and the same index finds its price row. Parts
            // of a price in other resources are left out, since worth is counted in coins and gems
            // only.
            for (std::size_t i = 2; i < tree.size(); ++i)
                if (hero.IsHaveAbility(tree[i]->ID))
                    for (const auto& price : AbilityUnlockData::AbilityUnlockDatas.All()[i]->GetRequest(tree[i]))
                        if (price.ResourceType == ResourceType::Coin) sum += price.Amount;
        }
        return sum;
    };
    // Replaces shopping for heroes and costumes with nothing, because worth has no term for either
    // of them.
    ShopPages::ShoppingCharacter = [](auto&, auto) {};
    ShopPages::ShoppingCostume = [](auto&, auto) {};
    SetMoney(40000, 200);
    const std::int64_t before = worth();
    for (int i = 0; i < 600; ++i) {
        if (!CustomCharacterPage::Instant) Open(*engine::AnyOf(Hero::CharacterDatas.All()));
        // A rent of one second begins every 40 presses, so it tends to run out while pages are in
        // use.
        if (i % 40 == 0) Owner::Tools()->Rent->AddRent("cha_" + std::to_string(engine::RandomWhole(6, 14)), 1);
        // Gathered afresh for each press, as the last one may have closed pages and destroyed
        // their buttons.
        std::vector<engine::Button*> buttons;
        for (engine::Button* each : engine::FindAll<engine::Button>())
            if (const engine::Node& node = *each->GetNode();
                node.IsActive() && (node.GetAbove<CustomCharacterPage>() || node.GetAbove<PopupPage>() || node.name == "back"))
                buttons.push_back(each);
        // The number of buttons is passed as the upper bound and the result is used as an index,
        // so the bound must be exclusive and the list not empty.
        engine::Button* pressed = buttons[std::size_t(engine::RandomWhole(0, std::int32_t(buttons.size())))];
        pressed->Click();
        // Every third press is doubled, like a nervous finger. The first click may have destroyed
        // the button, so ask whether it is alive before reaching for its node.
        if (i % 3 == 0 && pressed->IsAlive() && pressed->GetNode()->IsActive()) pressed->Click();
        // Every fourth press is followed by the next without any time between them; after the
        // others up to 0.2 seconds pass.
        if (i % 4) bench.Run(engine::RandomReal(0, 0.2f));
        ExpectSoundClothes();
        // ASSERT leaves only the helper it stands in, so the loop has to stop itself.
        if (HasFatalFailure()) return;
    }
    EXPECT_EQ(worth(), before);
}

TEST_F(Heroes, APictureIsChosenByATapAndSentOnce) {
    engine::Node* root = engine::Root::Get()->GetNode();
    // Set before the page opens, so that the page can mark the current picture. Marking it must
    // not count as a choice, hence the empty story below.
    Owner::Tools()->Profile->ChangeAvatar("avatar_cat");
    ChangeAvatarPage* page = ChangeAvatarPage::OpenPage(root, Note("changed"));
    bench.Frame();
    EXPECT_EQ(Choice::Of(*page->gridAvatars->GetNode())->GetNode()->Get<AvatarImageObj>()->avatarProfileData.ID, "avatar_cat");
    EXPECT_EQ(Story(), "");
    AvatarImageObj* second = page->gridAvatars->GetArranged()[1]->Get<AvatarImageObj>();
    second->OnSelect();
    EXPECT_EQ(Owner::User->Profile->AvatarUrl(), second->avatarProfileData.ID);
    EXPECT_EQ(Story(), "changed ");
    ChangeFinishHimPage::OpenPage(root, Note("changed"));
    bench.Frame();
    ChangeFinishHimPage& moves = *ChangeFinishHimPage::Instant;
    // The last move in the grid is chosen through its click handler, and the choice must reach the
    // player's record.
    moves.grid->GetArranged().back()->Get<Obj>()->onClick();
    EXPECT_EQ(Owner::User->PlayerEntity->FinishHimDefaultID(), "finish_fireworks");
}

}  // namespace
