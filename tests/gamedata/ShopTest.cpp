// Rewards, items, boxes and exchanges: what players get, what they pay, and when nothing may change.
#include <gmock/gmock.h>

#include "gamedata/CatalogueBench.h"
#include "gamedata/Rows.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/reward/RewardRarity.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "gamedata/shop/ItemBagData.h"

namespace {

using GameReward::GetMethod;
using GameReward::RewardData;
using GameReward::RewardType;
using ItemBag::ItemBagData;
using Shop::ExchangeData;
using enum GameResource::ResourceType;

// A player with a purse and a bag.
struct Shopper : SignedInPlayer {
    std::map<GameResource::ResourceType, std::int32_t> purse;
    // std::less<> lets Count search with a string_view without building a string. bought holds
    // earlier purchases, which count against daily limits.
    std::map<std::string, std::int32_t, std::less<>> items, bought, learned;
    // Costumes, durables and heroes share this one set, so test IDs must differ between the three
    // kinds.
    std::set<std::string, std::less<>> owned;

    bool isSignedIn() const override { return true; }
    std::int32_t GetResource(GameResource::ResourceType type) const override { return purse.contains(type) ? purse.at(type) : 0; }
    std::int32_t ItemCount(std::string_view id) const override { return Count(items, id); }
    bool HasCostume(std::string_view id) const override { return owned.contains(id); }
    bool HasDurable(std::string_view id) const override { return owned.contains(id); }
    bool HasCharacter(std::string_view id) const override { return owned.contains(id); }
    // The kind of purchase is ignored: the count depends on the ID alone.
    std::int32_t PurchaseCount(PurchaseType, std::string_view id) const override { return Count(bought, id); }

    // The index operator starts a missing entry at 0, so a resource appears in the purse with its
    // first change. Tests that compare the whole purse or bag rely on this.
    void AddResource(GameResource::ResourceType type, std::int32_t amount, GetMethod) override { purse[type] += amount; }
    void AddItemBag(const ItemBagData& item, std::int32_t count, GetMethod) override { items[item.ID] += count; }
    // Takes the items without looking at the stock and reports success, so the shop code has to
    // check ItemCount first. If it did not, the count would go below zero.
    bool UseItemBag(const ItemBagData& item, std::int32_t count) override {
        items[item.ID] -= count;
        return true;
    }
    // Adding the same ID twice leaves no trace in a set. Duplicates show only through the pieces
    // paid for them.
    void AddCostume(const Costume::CostumeData& costume, GetMethod) override { owned.insert(costume.ID); }
    void AddDurable(const DurableData& durable, GetMethod) override { owned.insert(durable.ID); }
    void AddNewCharacter(const Character::CharacterData& hero, GetMethod) override { owned.insert(hero.ID); }
    void AddCharacterExp(const Character::CharacterData& hero, std::int32_t amount) override { learned[hero.ID] += amount; }

private:
    static std::int32_t Count(const std::map<std::string, std::int32_t, std::less<>>& book, std::string_view id) {
        const auto found = book.find(id);
        return found == book.end() ? 0 : found->second;
    }
};

class TheShop : public testing::Test, protected CatalogueBench {
protected:
    TheShop() {
        // Wood and iron differ in one space before available, and badge does not stack. The tests
        // on groups and merging depend on these details.
        ItemBagData::InitDataTable(Rows(R"(
            ItemID | ItemBagType | isStack | ShoppingDefine        | Formula   | Price | Currency | LimitPerDay | AvalibleOnShop
            wood   | Material    | True    | consumable,available  | Rate:2.9, | 1     | Coin     | 0           | True
            iron   | Material    | True    | consumable, available | Rate:4,   | 1     | Coin     | 0           | True
            badge  | Event       | False   |                       |           | 0     | odd      | 0           | False)"));
        Costume::CostumeData::InitDataTable(Rows(R"(
            CostumeID | CharacterID | isAvailable | StarValue | PriceGem | PriceCoin | PriceJigsaw | CostumeType | Rarity | Slot
            hat       | hero        | True        | 0         | 0        | 5         | 7           | Accessorie  | Rare   | Head)"));
        Character::CharacterData::InitDataTable(Rows(R"(
            CharacterID | Species | isAvailable | AvalibleOnShop | PriceJigsaw | RateRandom | Profession
            hero        | fox     | True        | True           | 30          | 1          | archer)"));
        DurableData::InitDataTable(Rows(R"(
            DurableID | Available | DurableType
            spade     | True      | Shovel)"));
        // Members are built before the constructor body runs, so shopper already exists here
        // although it is declared further down.
        SignedInPlayer::Set(&shopper);
    }
    // The destructor body runs before the members are destroyed, so the pointer is withdrawn while
    // shopper still exists.
    ~TheShop() override { SignedInPlayer::Set(nullptr); }

    // Loads the exchange table with one row, ex, and returns it. The next call loads the table
    // again, so use the reference before then. reward is a single JSON object, while materials is
    // a JSON list with its own brackets.
    static const ExchangeData& Exchange(const std::string& reward, const std::string& materials, int limit = 0) {
        ExchangeData::InitDataTable(
            Rows("ExchangeID | UnlockLevel | Category         | isEvent | LimitPerDay | Reward | Materials\n"
                 "ex         | 0           | consumable/boxes | False   | " +
                 std::to_string(limit) + " | " + reward + " | " + materials));
        return *ExchangeData::GetExchangeData("ex");
    }
    static std::string Cell(const char* type, const char* id, int value) { return core::ToJson(RawReward{type, id, value}); }

    Shopper shopper;
};

TEST_F(TheShop, WritesRewardsAsItReadsThem) {
    // The expected values show what each kind does with the number it reads. Resources, items and
    // expertise keep it, a costume or hero counts as 1 whatever is given, and a durable has 0. The
    // type may also be a number, as 5 for Expertise, and an unknown type is read as a resource.
    // Resource IDs are found in any case and written back in one spelling: GEM becomes Gem.
    const struct {
        RawReward raw;
        RewardType type;
        std::int32_t amount;
        const char* id;
        std::int32_t value;
        const char* shownId;
    } cases[] = {
        {{"Resource", "coin", 100}, RewardType::Resource, 100, "Coin", 100, "CO"},
        {{"ItemBag", "wood", 3}, RewardType::ItemBag, 3, "wood", 3, "wood"},
        {{"Costume", "hat", 5}, RewardType::Costume, 1, "hat", 0, "hat"},
        {{"Character", "hero", 0}, RewardType::Character, 1, "hero", 1, "hero"},
        {{"Durable", "spade", 5}, RewardType::Durable, 0, "spade", 0, "spade"},
        {{"Expertise", "hero", 50}, RewardType::Expertise, 50, "hero", 50, "Expertise"},
        {{"5", "hero", 50}, RewardType::Expertise, 50, "hero", 50, "Expertise"},
        {{"odd", "GEM", 2}, RewardType::Resource, 2, "Gem", 2, "GE"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.raw.Type + ' ' + c.raw.ID);
        const RewardData reward(c.raw);
        EXPECT_TRUE(reward.isKnown());
        EXPECT_EQ(reward.Type, c.type);
        EXPECT_EQ(reward.Amount, c.amount);
        EXPECT_EQ(reward.ToRaw().ID, c.id);
        EXPECT_EQ(reward.ToRaw().Value, c.value);
        EXPECT_EQ(reward.Information().ID(), c.shownId);
    }
    // Lower-case keys are accepted too, and the reward points to the very row of the item table.
    EXPECT_EQ(RewardData(R"({"type": "ItemBag", "id": "wood", "value": 2})").ItemBagData, ItemBagData::GetItemBagData("wood"));
    // An empty text means no rewards, but a broken one must throw, so that damaged data is not
    // taken for an empty list.
    EXPECT_EQ(RewardData::JsonToRewards("").size(), 0u);
    EXPECT_THROW(RewardData::JsonToRewards("{"), std::runtime_error);
}

TEST_F(TheShop, AddsUpWhatIsTheSame) {
    const ItemBagData &wood = *ItemBagData::GetItemBagData("wood"), &badge = *ItemBagData::GetItemBagData("badge");
    const RewardData::List rewards{{Coin, 10}, {wood, 2}, {badge, 1}, {Coin, 5}, {wood, 3}, {badge, 1}, {Gem, 3}};
    const auto amounts = [](const RewardData::List& list) {
        std::vector<std::int32_t> all;
        for (const RewardData& one : list) all.push_back(one.Amount);
        return all;
    };
    // The coins join at the place of the first: 10 + 5 = 15. The other entries keep their order,
    // and wood stays apart as 2 and 3.
    EXPECT_THAT(amounts(RewardData::MergeResourceBytype(rewards)), testing::ElementsAre(15, 2, 1, 3, 1, 3));
    // Each wood entry shows the sum 2 + 3 = 5 and keeps its place, while the two badges stay at 1
    // because badge does not stack.
    EXPECT_THAT(amounts(RewardData::MergeItembagRewards(rewards)), testing::ElementsAre(10, 5, 1, 5, 1, 3));
    EXPECT_EQ(RewardData::GetTotalResource(rewards, Coin), 15);
    EXPECT_EQ(RewardData::RemoveResourceBytype(rewards, Coin).size(), 5u);
}

TEST_F(TheShop, GivesPiecesForDuplicatesAndSkipsUnknownRewards) {
    // The item gone and the resource shells do not exist. They are skipped without failing the
    // call or holding back the rewards around them.
    const RewardData::List rewards{RewardData(RawReward{"Costume", "hat", 0}),     RewardData(RawReward{"Character", "hero", 0}),
                                   RewardData(RawReward{"Expertise", "hero", 40}), RewardData(RawReward{"ItemBag", "gone", 4}),
                                   RewardData(RawReward{"Resource", "shells", 4}), RewardData(RawReward{"ItemBag", "wood", 4})};
    EXPECT_TRUE(RewardData::AddRewardsToLocal(rewards, GetMethod::Mail_Reward));
    // Hat and hero were new the first time, so no pieces were paid.
    EXPECT_TRUE(shopper.purse.empty());
    EXPECT_TRUE(RewardData::AddRewardsToLocal(rewards, GetMethod::Mail_Reward));
    // The second time both are owned and turn into their jigsaw prices: 7 for the hat and 30 for
    // the hero make 37.
    EXPECT_EQ(shopper.purse, (std::map<GameResource::ResourceType, std::int32_t>{{Jigsaw, 37}}));
    EXPECT_EQ(shopper.learned["hero"], 80);
    // The whole map is compared, so an entry for gone would be noticed as well. Wood came twice, 4
    // each time.
    EXPECT_EQ(shopper.items, (std::map<std::string, std::int32_t, std::less<>>{{"wood", 8}}));
}

TEST_F(TheShop, GivesNothingWithoutASignedInPlayer) {
    SignedInPlayer::Set(nullptr);
    EXPECT_FALSE(RewardData::AddRewardsToLocal(RewardData(Coin, 5), GetMethod::Unknown));
    EXPECT_FALSE(Exchange(Cell("Resource", "coin", 5), "[]").Exchange(1));
}

TEST_F(TheShop, ExchangesSeveralRoundsAtOnce) {
    // One round costs 5 wood and 300 coins, so three rounds need 15 wood and 900 coins.
    const ExchangeData& boxes =
        Exchange(Cell("ItemBag", "iron", 1), '[' + Cell("ItemBag", "wood", 5) + ',' + Cell("Resource", "coin", 300) + ']');
    shopper.items["wood"] = 15;
    shopper.purse[Coin] = 899;
    // One coin is missing. The refusal must also leave the wood alone, since the next try needs
    // all 15.
    EXPECT_FALSE(boxes.Exchange(3));
    shopper.purse[Coin] = 900;
    EXPECT_TRUE(boxes.Exchange(3));
    EXPECT_EQ(shopper.items["iron"], 3);
    EXPECT_EQ(shopper.items["wood"] + shopper.purse[Coin], 0);
    // An exchange can also be found by one of its materials.
    EXPECT_EQ(ExchangeData::GetExchangeDataByRequest("wood"), &boxes);
}

// Nobody pays for what they can't get.
TEST_F(TheShop, RefusesExchangesThatBringNothing) {
    // Things that are owned only once allow a single round, and 0 or negative rounds are refused.
    // With 2 already bought, a limit of 5 leaves 3 rounds, so 4 are too many; a limit of 0 means
    // none. The last case would cost 2000000000 * 10 coins, far beyond 32 bits, and must not wrap
    // round to a price the player can pay.
    const struct { const char* type; const char* id; int rounds; int limit; bool isPossible;
    } cases[] = {
        {"Costume", "hat", 1, 0, true},
        {"Costume", "hat", 2, 0, false},
        {"Durable", "spade", 2, 0, false},
        {"Character", "hero", 2, 0, false},
        {"ItemBag", "gone", 1, 0, false},
        {"Costume", "gone", 1, 0, false},
        {"Resource", "realmoney", 1, 0, false},
        {"Expertise", "hero", 1, 0, false},
        {"Resource", "gem", 0, 0, false},
        {"Resource", "gem", -1, 0, false},
        {"Resource", "gem", 3, 5, true},
        {"Resource", "gem", 4, 5, false},
        {"Resource", "gem", 2000000000, 0, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.type) + ' ' + c.id + " x" + std::to_string(c.rounds));
        // Assigning resets the same object, so the pointer given to SignedInPlayer stays valid.
        shopper = {};
        shopper.purse[Coin] = 1000;
        shopper.bought["ex"] = 2;
        EXPECT_EQ(Exchange(Cell(c.type, c.id, 1), '[' + Cell("Resource", "coin", 10) + ']', c.limit).Exchange(c.rounds), c.isPossible);
        // Coins may go only if the exchange succeeds; a refused one must leave the full 1000.
        EXPECT_EQ(shopper.purse[Coin] < 1000, c.isPossible);
    }
    // What the player already owns can't be exchanged for, even when nothing is asked in return.
    for (const auto& [type, id] : {std::pair{"Costume", "hat"}, {"Character", "hero"}, {"Durable", "spade"}}) {
        shopper.owned = {id};
        EXPECT_FALSE(Exchange(Cell(type, id, 1), "[]").IsCanExchange(1)) << id;
    }
    // An unknown material makes the exchange impossible; dropping it from the list would give the
    // gem away for nothing.
    EXPECT_FALSE(Exchange(Cell("Resource", "gem", 1), '[' + Cell("ItemBag", "gone", 1) + ']').IsCanExchange(1));
}

TEST_F(TheShop, FindsItemsByGroupAndGrade) {
    // An item must be in all the groups asked for. The group of iron is " available" with its
    // space, so only wood has both.
    EXPECT_EQ(IdsOf(ItemBagData::GetItemBagDataShoppingDefine({"consumable", "available"})),
              std::vector<std::string>{"wood"});  // a space is part of the name
    EXPECT_EQ(ItemBagData::GetItemBagDataShoppingDefine({"consumable"}).size(), 2u);
    // Asking for no group excludes nothing, so badge, which has no group, is found too.
    EXPECT_EQ(ItemBagData::GetItemBagDataShoppingDefine({}).size(), 3u);
    EXPECT_FALSE(ItemBagData::GetItemBagData("badge")->isShoppingDefine(""));
    // Wood has a Rate of 2.9 and is found, iron with 4 is not.
    EXPECT_EQ(IdsOf(ItemBagData::Specific::GetMaterialsData({2, 3})), std::vector<std::string>{"wood"});
    EXPECT_EQ(ItemBagData::GetItemBagData("gone"), nullptr);
}

TEST_F(TheShop, KnowsHowSpecialARewardIs) {
    using enum Costume::Rarity;
    // The amount plays no part: nine wood are still Uncommon, and 5000 coins are Common.
    EXPECT_EQ(RarityOf(RewardData(*Costume::CostumeData::GetCostumeData("hat"))), Rare);  // given in its row
    EXPECT_EQ(RarityOf(RewardData(*ItemBagData::GetItemBagData("wood"), 9)), Uncommon);   // by its grade
    EXPECT_EQ(RarityOf(RewardData(*ItemBagData::GetItemBagData("iron"), 1)), Epic);
    EXPECT_EQ(RarityOf(RewardData(Coin, 5000)), Common);
}

TEST_F(TheShop, TellsTheTrueChancesOfABox) {
    // Loads a table with this one box and returns the row by reference, without a copy. The next
    // call loads the table again, so finish with one box before asking for another.
    const auto box = [](const std::string& rewards) -> const Gacha::GachaData& {
        Gacha::GachaData::InitDataTable(
            Rows("GachaID | Count | Formula                      | LimitPerDay | GachaType | AnimStyle | Request | Rewards\n"
                 "box     | 1     | chest:'Time',duration:3600.9, | 0           | Chest     | gachabox  | " +
                 Cell("ItemBag", "wood", 1) + " | " + rewards));
        return *Gacha::GachaData::GetGachaData("box");
    };
    // The given chances are weights, not percentages: they are scaled to add up to 100. Two
    // weights of 1 become 50 each, and a single 0.5 becomes 100.
    const struct { const char* rewards; std::vector<double> chances;
    } cases[] = {{R"([{"chance":1},{"chance":1}])", {50, 50}},
                 {R"([{"chance":70},{"chance":20},{"chance":10}])", {70, 20, 10}},
                 {R"([{"chance":0.5}])", {100}},
                 {"", {}}};
    for (const auto& c : cases) {
        std::vector<double> chances;
        for (const auto& one : box(c.rewards).ChanceDatas) chances.push_back(one.chance);
        // Scaling divides, so the results are compared with a small tolerance.
        EXPECT_THAT(chances, testing::Pointwise(testing::DoubleNear(1e-9), c.chances)) << c.rewards;
    }
    const auto& chest = box(R"([{"currency":"GE","resourceType":"Coin","isJackpot":true,"chance":1},)"
                            R"({"RewardType":"Item","specificID":"wood","values":"[2/4]","chance":1}])");
    // The entry names two resources, and currency GE goes before resourceType Coin.
    EXPECT_EQ(chest.ChanceDatas[0].resourceType, Gem);
    EXPECT_EQ(chest.ChanceDatas[1].rewardType, RewardType::ItemBag);
    EXPECT_EQ(chest.ChanceDatas[1].values, (std::vector<double>{2, 4}));
    // The jackpot is recognised by the kind of reward: the entry gives no amount, and 5 gems still
    // match. The wood entry is not marked as a jackpot.
    EXPECT_TRUE(chest.isRewardOfTheJackpot({Gem, 5}));
    EXPECT_FALSE(chest.isRewardOfTheJackpot({*ItemBagData::GetItemBagData("wood"), 1}));
    // The formula names no specificID, so the chest takes the ID of its own box.
    EXPECT_EQ(chest.option.ChestData->specificID, "box");
    // The duration is 3600.9 in the row, and the fraction is dropped.
    EXPECT_EQ(chest.option.ChestData->duration, 3600);
    EXPECT_EQ(chest.notEnoughKey(), "notenough_gacha");
    // A box can also be found by the item it asks for as payment.
    EXPECT_EQ(Gacha::GachaData::GetGachaDataByRequest("wood"), &chest);
}

}  // namespace
