// The game's own boxes, items and exchanges: they keep what they promise.
#include "builder/CatalogueOfTheGame.h"
#include "engine/Random.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "gamedata/shop/ItemBagData.h"
#include "gamedata/store/Store.h"

namespace {

using Gacha::GachaData;
using GameReward::RewardData;
using GameReward::RewardType;
using ItemBag::ItemBagData;
using ItemBag::ItemBagType;

using ShopOfTheGame = CatalogueOfTheGame;

TEST_F(ShopOfTheGame, DrawsFromItsBoxesAsTheySay) {
    constexpr int draws = 10000;
    // A fixed seed gives the same draws in every run, so the test cannot fail by chance now and
    // then.
    engine::SeedRandom(2026);
    for (const GachaData* box : GachaData::GachaDatas.All()) {
        SCOPED_TRACE(box->ID);
        std::vector<double> chances;
        for (const auto& one : box->ChanceDatas) chances.push_back(one.chance);
        std::vector<int> drawn(chances.size());
        // A box without chances is skipped, since there is no index to choose.
        for (int i = 0; i < draws && !chances.empty(); ++i) ++drawn[CakeRandom::ChooseRandomIndex(chances)];
        for (std::size_t i = 0; i < chances.size(); ++i) {
            // Chances are in percent. The deviation is that of a share counted over all draws: for
            // 20 percent it is the root of .2 * .8 / 10000, which is .004, so the share may be off
            // by .016. A chance of 100 has no deviation and must be met exactly.
            const double share = chances[i] / 100, deviation = std::sqrt(share * (1 - share) / draws);
            EXPECT_NEAR(double(drawn[i]) / draws, share, 4 * deviation) << "entry " << i + 1;
        }
    }
}

// A group of materials is drawn by grade: the first five materials of the table stand for the five grades.
TEST_F(ShopOfTheGame, HasSomethingForEveryEntryOfABox) {
    const ItemBagData::List materials = ItemBagData::GetItemBagData(ItemBagType::Material);
    for (std::int32_t grade = 1; grade <= 5; ++grade) EXPECT_EQ(materials.at(std::size_t(grade - 1))->Rate(), grade);
    for (const GachaData* box : GachaData::GachaDatas.All()) {
        SCOPED_TRACE(box->ID);
        // Works both ways: a box of type Recipe has no chances, and a box of another type must
        // have some.
        EXPECT_EQ(box->ChanceDatas.empty(), box->GachaType == Gacha::GachaType::Recipe);
        EXPECT_TRUE(box->ItemBagData()->ItemBagType == ItemBagType::Gacha || box->ItemBagData()->ItemBagType == ItemBagType::Recipe);
        for (const auto& one : box->ChanceDatas) {
            // The checks below read as "if it is an item, then": an entry of another type passes
            // them at once. An item needs either an ID of its own or a type that has at least one
            // item to draw from.
            const bool isItem = one.rewardType == GameReward::RewardType::ItemBag,
                       isCostume = one.rewardType == GameReward::RewardType::Costume;
            EXPECT_TRUE(!isItem || !one.specificID.empty() || !ItemBagData::GetItemBagData(one.itemType).empty());
            // rate is either empty or a pair of lowest and highest grade within 1 to 5: 2 and 4
            // pass, 4 and 2 do not.
            EXPECT_TRUE(one.rate.empty() || (one.rate.size() == 2 && one.rate[0] >= 1 && one.rate[0] <= one.rate[1] && one.rate[1] <= 5));
            // A costume is drawn by its rarity, so at least one costume that is not a default one
            // must have that rarity and a StarValue.
            EXPECT_TRUE(!isCostume || std::ranges::any_of(Costume::CostumeData::NotDefaultCostume(), [&](const auto* c) {
                return c->Rarity == one.rarity && c->StarValue;
            })) << core::NameOf(one.rarity);
        }
    }
}

TEST_F(ShopOfTheGame, SellsAndExchangesOnlyWhatExists) {
    for (const ItemBagData* item : ItemBagData::ItemBagDatasAvalibleOnShop()) EXPECT_GT(item->Price, 0) << item->ID;
    EXPECT_GE(ItemBagData::GetItemBagDataShoppingDefine({std::string(ItemBagData::ShoppingDefine::dailyoffer)}).size(), 3u);
    for (const char* id : {"material_gift", "material_flag", "material_kill"}) EXPECT_TRUE(ItemBagData::GetItemBagData(id));
    EXPECT_TRUE(ItemBagData::Specific::GetCharacterTicket() && ItemBagData::Specific::GetRentTicket());
    for (const Shop::DealData* deal : Shop::DealData::DealDatas.All())
        EXPECT_TRUE(deal->Reward() && deal->Reward()->isKnown() && deal->NewPrice > 0) << deal->ID;
    for (const Shop::ExchangeData* exchange : Shop::ExchangeData::ExchangeDatas.All()) {
        SCOPED_TRACE(exchange->ID);
        EXPECT_TRUE(exchange->Reward() && exchange->Reward()->isKnown());
        // An exchange that asks for nothing would pass the loop below, which would have nothing to
        // check.
        EXPECT_FALSE(exchange->Materials().empty());
        for (const auto& material : exchange->Materials()) EXPECT_TRUE(material.isKnown() && !material.isOnce() && material.Amount > 0);
    }
}

// The price in the shop, in coins; 0 if it is not for sale. A gem is worth 25 coins, as in the prices of heroes.
std::int32_t ShopPrice(const RewardData& reward) {
    using GameResource::ResourceType;
    // 4 gems give 100 coins. Any other currency gives 0 and so counts as not for sale.
    const auto inCoins = [](ResourceType currency, std::int32_t amount) {
        return currency == ResourceType::Coin ? amount : currency == ResourceType::Gem ? 25 * amount : 0;
    };
    if (reward.Type == RewardType::Resource) return inCoins(reward.ResourceType, reward.Amount);
    // The price of a costume is itself an amount of some currency, so it goes through this
    // function once more to become coins.
    if (reward.Type == RewardType::Costume) return ShopPrice(reward.CostumeData->Price());
    // The type has to be tested first: ItemBagData is followed only when the reward is an item.
    if (reward.Type != RewardType::ItemBag || !reward.ItemBagData->AvalibleOnShop) return 0;
    // Price is that of a single item: three of them at 2 gems each come to 25 * 2 * 3 = 150 coins.
    return inCoins(reward.ItemBagData->Currency, reward.ItemBagData->Price) * reward.Amount;
}

TEST_F(ShopOfTheGame, AsksLessForOffersAndExchanges) {
    for (const auto* hero : Character::CharacterData::CharacterDatas.All()) EXPECT_EQ(hero->PriceCoin, 25 * hero->PriceGem) << hero->ID;
    // A usual price of 0 means that the shop does not sell the thing, so there is nothing to
    // compare and the deal is passed over.
    for (const Shop::DealData* deal : Shop::DealData::DealDatas.All())
        if (const std::int32_t usual = ShopPrice(*deal->Reward())) {
            // The braces make a reward out of the deal's currency and price, so that both sides
            // are in coins: 2 gems for something that usually costs 60 coins pass, as 50 is less
            // than 60.
            EXPECT_LT(ShopPrice({deal->Currency, deal->NewPrice}), usual) << deal->ID;
        }
    for (const Shop::ExchangeData* exchange : Shop::ExchangeData::ExchangeDatas.All()) {
        std::int32_t price = 0;
        // A material that the shop does not sell adds 0, so the sum counts only what its materials
        // would cost in the shop.
        for (const RewardData& material : exchange->Materials()) price += ShopPrice(material);
        if (const std::int32_t usual = ShopPrice(*exchange->Reward())) {
            EXPECT_LT(price, usual) << exchange->ID;
        }
    }
}

TEST_F(ShopOfTheGame, HasTextsForEverythingItSells) {
    ExpectTexts(IdsOf(ItemBagData::ItemBagDatas.All()));
    ExpectTexts(IdsOf(Shop::DealData::DealDatas.All()));
    // Exchanges need only a name, hence the false.
    ExpectTexts(IdsOf(Shop::ExchangeData::ExchangeDatas.All()), false);
    // A currency is looked up by the name of its enumerator, which therefore has to be an ID in
    // the language tables.
    for (const auto& currency : core::Enumerators<GameResource::ResourceType>()) ExpectTexts({std::string(currency.name)});
}

// The registry is no table, so nothing else checks whether its names exist.
TEST_F(ShopOfTheGame, HasEverythingThatTheRegistryNames) {
    const StoreGame& game = Store::Game();
    // told gathers what needs a longer text besides its name, named what needs a name only; the
    // two calls of ExpectTexts below differ in just that.
    std::vector<std::string> told, named;
    for (const auto& one : game.MvpDatas) told.push_back(one.ID);
    for (const auto& one : game.actIcons) named.push_back(one.Key);
    for (const auto& one : game.actTags) named.push_back(one.Key);
    for (const auto& one : game.GachaDetailDatas) named.push_back(one.key);
    for (const auto& one : game.DeadActionDatas) named.push_back(one.languageKey);
    // The registry stores the bare category, while its text has the prefix in front.
    for (const auto& one : Store::GUI().shopCategoryHeaderDatas) named.push_back("category_" + one.category);
    ExpectTexts(told);
    ExpectTexts(named, false);
    // Looks for the row in the raw text of the table. The newline before and the tab behind make
    // the whole first column match: block_1 is not found in a row of block_10. The very first line
    // has no newline before it and so cannot match.
    for (const auto& one : Store::Arena().BlockStyles)
        EXPECT_NE(files.at("BlockData").find('\n' + one.blockID + '\t'), std::string::npos) << one.blockID;
}

}  // namespace
