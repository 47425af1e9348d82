// Heroes, what they can do and what they wear.
#include <gmock/gmock.h>

#include "gamedata/CatalogueBench.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/Rows.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/CostumeRandom.h"
#include "gamedata/shop/ItemBagData.h"

namespace {

using Character::CharacterData;
using Costume::CostumeData;
using ItemBag::ItemBagData;

using testing::ElementsAre;

// GoogleTest builds a new fixture for each test, so the constructor loads abilities, heroes and
// costumes again before a test body runs.
class Heroes : public testing::Test, protected CatalogueBench {
protected:
    Heroes() {
        AbilityData::InitDataTable(Rows(R"(
            AbilityID | isCostumeOption | CostumeOption | Formula
            a1        | True            | standard      | enhance:'volume',
            a2        | True            | standard      | enhance:'active',
            a3        | True            | exclusive
            a4        | False           | exclusive
            a5        | False           | none
            a6        | False
            a7        | False)"));
        CharacterData::InitDataTable(Rows(R"(
            CharacterID | isAvailable | AvalibleOnShop | Profession | AbilityIDs
            hero        | True        | False          | archer     | a1,a2,a3,a4,a5,a6,a7
            hidden      | False       | True           | odd        | a1,lost)"));
        // The row off would be a second default costume for hero, but its isEnable cell replaces
        // the True that Rows sets first.
        CostumeData::InitDataTable(Rows(R"(
            CostumeID | isEnable | isAvailable | CharacterID | CostumeType | Slot | Rarity | StarValue | PriceGem | PriceCoin | PassiveIDs | Formula
            scarf     | True     | True        | hero        | Skin        | Skin | Common | 0         | 0        | 0         |            | isDefault:True,
            pirate    | True     | True        | hero        | Skin        | Skin | Common | 3         | 5        | 900       | a4,a5      | exchangeID:'ex_1',
            off       | False    | True        | hero        | Skin        | Skin | Common | 0         | 0        | 0         |            | isDefault:True,
            ghost     | True     | True        | hidden      | Skin        | Skin | Epic   | 2         | 0        | 0
            hat       | True     | True        | hidden      | Accessorie  | Head | Rare   | 1         | 0        | 700)"));
    }
};

TEST_F(Heroes, HaveATreeOfSevenAbilities) {
    const CharacterData& hero = *CharacterData::GetDefaultCharacter();
    // The last entry is a tier without abilities, which must give an empty list.
    const std::vector<std::string> tiers[] = {{"a1", "a2"}, {"a3"}, {"a4", "a5"}, {"a6", "a7"}, {}};
    for (std::int32_t tier = 0; tier < 5; ++tier) EXPECT_EQ(IdsOf(hero.GetAbilityDataByTier(tier)), tiers[tier]) << tier;
    // The ID lost has no row in the ability table and is left out.
    EXPECT_THAT(IdsOf(CharacterData::GetCharacterData("hidden")->MainAbilities()), ElementsAre("a1"));
}

TEST_F(Heroes, AreSoldOnlyWhenTheyAreAvailable) {
    EXPECT_FALSE(CharacterData::GetCharacterData("hero")->AvalibleOnShop());
    // Hidden has the shop flag set, but a hero who is not available is not for sale.
    EXPECT_FALSE(CharacterData::GetCharacterData("hidden")->AvalibleOnShop());
    EXPECT_THAT(IdsOf(CharacterData::CharacterDatas_Available()), ElementsAre("hero"));
    // A costume needs a price to be sold: pirate costs 5 gems and hat 700 coins, while scarf and
    // ghost have 0 in both columns.
    const std::pair<const char*, bool> costumes[] = {{"scarf", false}, {"pirate", true}, {"ghost", false}, {"hat", true}};
    for (const auto& [id, isSold] : costumes) EXPECT_EQ(CostumeData::GetCostumeData(id)->AvalibleOnShop(), isSold) << id;
}

TEST_F(Heroes, HaveTheirOwnCostumes) {
    EXPECT_EQ(CharacterData::GetDefaultCharacter()->DefaultCostume()->ID, "scarf");
    EXPECT_EQ(CostumeData::DefaultCostume("hidden"), nullptr);
    EXPECT_THAT(IdsOf(CostumeData::NotDefaultCostume()), ElementsAre("pirate", "ghost", "hat"));
    EXPECT_THAT(IdsOf(CostumeData::GetCostumes_byCharacterID("hero", Costume::CostumeType::Skin, true)), ElementsAre("scarf", "pirate"));
    const CostumeData& pirate = *CostumeData::GetCostumeData("pirate");
    // Pirate has both prices, 5 gems and 900 coins, and the gems win. Hat has 0 gems, so its 700
    // coins count.
    EXPECT_EQ(pirate.Price().ResourceType, GameResource::ResourceType::Gem);
    EXPECT_EQ(pirate.Price().Amount, 5);
    EXPECT_EQ(CostumeData::GetCostumeData("hat")->Price().Amount, 700);
    EXPECT_EQ(pirate.ExchangeId, "ex_1");
    GameConfigData::recycle.common_start = 10;
    GameConfigData::recycle.common_plus = 2.5;
    // Pirate is Common with 3 stars: 10 + 3 * 2.5 = 17.5, and the fraction is dropped.
    EXPECT_EQ(pirate.RecyclePoint(), 17);
    EXPECT_EQ(CostumeData::GetCostumeData("ghost")->RecyclePoint(), 0);
    // These settings are static and outlive the fixture, so they are cleared for later tests.
    GameConfigData::recycle = {};
}

TEST_F(Heroes, EnhanceTheirCostumesByChance) {
    const CostumeData& pirate = *CostumeData::GetCostumeData("pirate");
    ItemBagData iron;
    iron.m_Formula = Service::Formula::TextSetup("specialchance:0.5,range:[1/3],");
    const auto weights = [&](const ItemBagData* with) {
        std::vector<double> list;
        for (const auto& rate : Costume::Random::GetRandomRate(pirate, with)) list.push_back(rate.weight);
        return list;
    };
    // Five abilities share 100 evenly, 20 each, and the specialchance of 0.5 halves the last two
    // to 10.
    EXPECT_THAT(weights(&iron), ElementsAre(20, 20, 20, 10, 10));
    EXPECT_THAT(weights(nullptr), ElementsAre(0, 0, 0, 0, 0));

    // The draws are used in order. In the first call 0.1 falls into the share of a1, and 0.5 is
    // the middle of the range 1 to 3, which makes the volume 2.
    bench.SetDraws({0.1, 0.5, 0.3, 0.5});
    const auto first = Costume::Random::GetRandomCostumeAbilityByIron(pirate, iron);
    EXPECT_EQ(first.ability->ID, "a1");
    EXPECT_DOUBLE_EQ(first.volume, 2);
    // Of the summed weight 80 the draw 0.3 reaches 24, past the 20 of a1 and into a2. That ability
    // enhances 'active', so its volume is 1 and not taken from the range.
    const auto second = Costume::Random::GetRandomCostumeAbilityByIron(pirate, iron);
    EXPECT_EQ(second.ability->ID, "a2");
    EXPECT_DOUBLE_EQ(second.volume, 1);
}

TEST_F(Heroes, PayMoreForExclusiveAbilities) {
    // The row is disabled, yet the lookup by unlock level must still find it.
    AbilityUnlockData::InitDataTable(Rows(R"(
        TierID | isEnable | LvUnlock | Tier | StandardRequests                            | ExclusiveRequests
        t      | False    | 4        | 2    | [{"Type":"Resource","ID":"coin","Value":4}] | [{"Type":"Resource","ID":"coin","Value":8}])"));
    const AbilityUnlockData* place = AbilityUnlockData::GetAbilityUnlockDataByCharacterLevelUnlock(4);
    ASSERT_TRUE(place);
    // a5 is marked none and pays 8 like the exclusive a3, so the dearer request is not limited to
    // abilities marked exclusive.
    for (const auto& [ability, price] : {std::pair{"", 4}, {"a1", 4}, {"a3", 8}, {"a5", 8}})
        EXPECT_EQ(place->GetRequest(AbilityData::GetAbilityData(ability)).at(0).Amount, price) << ability;
}

}  // namespace
