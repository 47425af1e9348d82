// Buying, opening, exchanging, claiming: either all of it happens, or nothing does.
#include "player/Possessions.h"

#include "gamedata/progress/FeatureUnlockData.h"
#include "player/api/BucketGame.h"
#include "player/api/BucketProgression.h"
#include "player/api/BucketShop.h"

namespace {

using GameReward::RewardData;
using enum GameResource::ResourceType;

class TheCounter : public Possessions {
protected:
    // The tables hold offers at the edges of the rules: a deal without a reward, one without a
    // price, a box that can be opened once a day and a box with nothing in it.
    TheCounter() {
        Shop::DealData::InitDataTable(Rows(R"(
            DealID  | Currency | NewPrice | LimitCount | Reward
            once    | Coin     | 50       | 1          | {"Type":"ItemBag","ID":"iron","Value":2}
            empty   | Coin     | 50       | 0          |
            gift    | Coin     | 0        | 0          | {"Type":"Resource","ID":"gem","Value":9})"));
        Shop::ExchangeData::InitDataTable(Rows(R"(
            ExchangeID | Materials                                      | Reward                                    | LimitPerDay
            smith      | [{"Type":"ItemBag","ID":"wood","Value":3}]     | {"Type":"ItemBag","ID":"iron","Value":1}  | 2)"));
        Gacha::GachaData::InitDataTable(Rows(R"(
            GachaID | GachaType | Count | LimitPerDay | Request                                  | Rewards
            box     | Gacha     | 2     | 1           | {"Type":"Resource","ID":"coin","Value":40} | [{"kind":"specific","rewardType":"Resource","resourceType":"Gem","value":3,"chance":100}]
            hollow  | Gacha     | 1     | 0           | {"Type":"Resource","ID":"coin","Value":40} | [])"));
    }
    // Sets the balance to this number rather than adding to it, so each case starts with exactly
    // the coins that it names.
    void Have(std::int32_t coins) { Tools().Resources->UpdateResource(Coin, coins); }
    // The id has to be in the table above, since the result of the lookup is dereferenced without
    // a check.
    static const Shop::DealData& Deal(const char* id) { return *Shop::DealData::GetDealData(id); }
};

TEST_F(TheCounter, SellsWhatCanBePaidWithinTheLimitAndNothingElse) {
    using namespace Bucket;
    const auto& smith = *Shop::ExchangeData::GetExchangeData("smith");
    const auto& box = *Gacha::GachaData::GetGachaData("box");
    const auto& hollow = *Gacha::GachaData::GetGachaData("hollow");
    // Each case names the coins at the start, the purchase, whether it goes through and the coins
    // left. The order matters, because bought things and used limits carry over: after 4 wood, 2
    // more exceed the day's limit, although there are coins enough.
    const struct {
        const char* what;
        std::int32_t coins;
        // Returns whether the purchase took place. Calls that return a list of rewards are turned
        // into that answer by looking at the size of the list.
        std::function<bool()> buy;
        bool isBought;
        std::int32_t left;
    } cases[] = {
        {"too dear", 98, [&] { return UserShopping::BuyItem(Item("wood"), 1); }, false, 98},
        {"nothing", 99, [&] { return UserShopping::BuyItem(Item("wood"), 0); }, false, 99},
        {"less than nothing", 99, [&] { return UserShopping::BuyItem(Item("wood"), -5); }, false, 99},
        {"so many that the price runs over", 99, [&] { return UserShopping::BuyItem(Item("iron"), 17'179'870); }, false, 99},
        {"more than a day's", 1000, [&] { return UserShopping::BuyItem(Item("wood"), 6); }, false, 1000},
        {"wood", 1000, [&] { return UserShopping::BuyItem(Item("wood"), 4); }, true, 604},
        {"the rest of the day's and one", 1000, [&] { return UserShopping::BuyItem(Item("wood"), 2); }, false, 1000},
        {"a deal", 60, [&] { return UserShopping::BuyDeal(Deal("once")); }, true, 10},
        {"the same again", 60, [&] { return UserShopping::BuyDeal(Deal("once")); }, false, 60},
        {"a deal of nothing", 60, [&] { return UserShopping::BuyDeal(Deal("empty")); }, false, 60},
        {"a deal for nothing", 60, [&] { return UserShopping::BuyDeal(Deal("gift")); }, false, 60},
        {"two rounds of wood for iron", 0, [&] { return UserShopping::ExchangeItem(smith, 2); }, false, 0},
        {"one round", 0, [&] { return UserShopping::ExchangeItem(smith, 1); }, true, 0},
        {"no round", 0, [&] { return UserShopping::ExchangeItem(smith, 0); }, false, 0},
        {"a box", 100, [&] { return UserItemBag::OpenGacha({.gachaData = &box}).size() == 2; }, true, 60},
        {"another today", 100, [&] { return !UserItemBag::OpenGacha({.gachaData = &box}).empty(); }, false, 100},
        {"an empty box", 100, [&] { return !UserItemBag::OpenGacha({.gachaData = &hollow}).empty(); }, false, 100},
        {"a hero", 100,
         [&] {
             // The price of 90 leaves 10 of the 100 coins. An empty result would mean that nothing
             // was bought.
             return !UserCharacter::BuyUserCharacter(Hero("fox"), {Coin, 90}).empty();
         },
         true, 10},
        {"a hero that isn't available", 100,
         [&] {
             // The coins would be enough here, so the refusal has to come from the hero.
             return !UserCharacter::BuyUserCharacter(Hero("ghost"), {Coin, 90}).empty();
         },
         false, 100},
        {"a hero for a negative price", 100,
         [&] {
             // Subtracting a price of -90 would raise the balance from 100 to 190. The purchase
             // has to be refused with the balance still at 100.
             return !UserCharacter::BuyUserCharacter(Hero("owl"), {Coin, -90}).empty();
         },
         false, 100},
        {"an ability", 100,
         [&] {
             // Both prices are in the same currency and have to be paid together: 60 and 40 use up
             // the 100 coins exactly.
             return UserCharacter::UnlockNewAbilities(fox->Inventory->FindCharacter("fox"), *AbilityData::GetAbilityData("abi_dash"),
                                                      {{Coin, 60}, {Coin, 40}});
         },
         true, 0},
        {"the same ability", 100,
         [&] {
             // The ability is owned since the case before, so it must not be paid for again,
             // although 60 of the 100 coins would do.
             return UserCharacter::UnlockNewAbilities(fox->Inventory->FindCharacter("fox"), *AbilityData::GetAbilityData("abi_dash"),
                                                      {{Coin, 60}});
         },
         false, 100},
        {"two prices, of which only one can be paid", 100,
         [&] {
             // Each price alone is within the 100 coins, but together they are 120. Taking the
             // first 60 before noticing this would leave 40, so the expected 100 shows that
             // nothing was taken.
             return UserCharacter::UnlockNewAbilities(fox->Inventory->FindCharacter("fox"), *AbilityData::GetAbilityData("abi_dig"),
                                                      {{Coin, 60}, {Coin, 60}});
         },
         false, 100},
        {"a booster that the player lacks", 0, [&] { return UserItemBag::OpenBooster(Item("haste")); }, false, 0},
    };
    for (const auto& [what, coins, buy, isBought, left] : cases) {
        SCOPED_TRACE(what);
        Have(coins);
        // The copy is taken after the coins are set, so that it differs from the later record only
        // by what the purchase did.
        const std::string before = fox->m_userproperty->Serialize();
        EXPECT_EQ(buy(), isBought);
        EXPECT_EQ(fox->Resource->Coin(), left);
        // The whole record is compared, not just the coins: a refused purchase must not leave a
        // trace such as a used limit or an item, and a successful one has to change something.
        EXPECT_EQ(fox->m_userproperty->Serialize() == before, !isBought);
    }
    // Of the 4 bought wood, the one round at the smith took 3. Two rounds would have needed 6 and
    // were refused.
    EXPECT_EQ(fox->Inventory->FindItemBag("wood").Count(), 1);
    // Two come from the deal, which went through once, and one from the smith.
    EXPECT_EQ(fox->Inventory->FindItemBag("iron").Count(), 3);
    // The box was opened once and gives 3 gems for each of its 2 draws. The 9 gems of the refused
    // gift are not among them.
    EXPECT_EQ(fox->Resource->Gem(), 6);
}

}  // namespace
