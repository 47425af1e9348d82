// The game's own heroes, modes and levels: edited tables still have to keep what players are promised.
#include <gmock/gmock.h>

#include <set>

#include "builder/CatalogueOfTheGame.h"
#include "core/Letters.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/shop/ItemBagData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/RankData.h"

namespace {

using Character::CharacterData;
using Costume::CostumeData;
using ItemBag::ItemBagData;

// The order of the table counts as well: the hero at index 3 has to be cha_3.
TEST_F(CatalogueOfTheGame, HasFourteenHeroesWithAllTheyNeed) {
    const auto& heroes = CharacterData::CharacterDatas.All();
    ASSERT_GE(heroes.size(), 14u);
    std::set<std::string> critters;
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const CharacterData& hero = *heroes[i];
        SCOPED_TRACE(hero.ID);
        EXPECT_EQ(hero.ID, "cha_" + std::to_string(i));
        // second is false for a species that is already in the set. The first fourteen heroes must
        // therefore all differ, while the fifteenth (i = 14) and later ones may repeat a species.
        EXPECT_TRUE(critters.insert(hero.Species).second || i >= 14);
        EXPECT_TRUE(hero.isAvailable && hero.ProfessionData());
        const auto abilities = hero.AbilityDatas();
        // The set drops repeats, so seven entries with one of them listed twice would count as six
        // and fail.
        EXPECT_EQ(std::set(abilities.begin(), abilities.end()).size(), 7u);
        if (i) {  // the first one is given to everybody
            EXPECT_TRUE(hero.AvalibleOnShop() && hero.PriceCoin > 0 && hero.PriceGem > 0 && hero.RentItemData());
        }
        EXPECT_TRUE(hero.PriceJigsaw > 0 && hero.RateRandom > 0);
    }
}

TEST_F(CatalogueOfTheGame, DressesThemFromHeadToFoot) {
    for (const CharacterData* hero : CharacterData::CharacterDatas.All()) {
        SCOPED_TRACE(hero->ID);
        EXPECT_TRUE(hero->DefaultCostume());
        EXPECT_GE(CostumeData::GetCostumes_byCharacterID(hero->ID, Costume::CostumeType::Skin, true).size(), 4u);
        // The comparison of sets works both ways: each of the four slots needs at least one
        // accessory, and no accessory may sit in any other slot.
        std::set<Costume::Slot> slots;
        for (const CostumeData* one : CostumeData::GetCostumes_byCharacterID(hero->ID, Costume::CostumeType::Accessorie, true))
            slots.insert(one->Slot);
        EXPECT_EQ(slots, (std::set{Costume::Slot::Head, Costume::Slot::Body, Costume::Slot::Hand, Costume::Slot::Foot}));
    }
    for (const CostumeData* costume : CostumeData::NotDefaultCostume()) EXPECT_GT(costume->Price().Amount, 0) << costume->ID;
    for (const auto kind : {DurableData::DurableType::FinishingShot, DurableData::DurableType::Shovel, DurableData::DurableType::Parachute})
        EXPECT_FALSE(DurableData::GetDurableDatasAvailable(kind).empty());
}

TEST_F(CatalogueOfTheGame, OpensItsModesWithTheirMaps) {
    for (const char* known : {"mode_ffa", "mode_team", "mode_duel", "mode_train"})  // the rules use these names
        EXPECT_TRUE(PlayModeData::GetPlayModeData(known)) << known;
    // A player of level 1 must have a mode to play, so the default one may not wait for a higher
    // level.
    EXPECT_EQ(FeatureUnlocking::LvUnlockPlayMode(PlayModeData::GetDefaultPlayModeData()->ID), 1);
    for (const PlayModeData* mode : PlayModeData::PlayModeDatas.All()) {
        if (!mode->ID.starts_with("mode_")) continue;  // only for developers
        SCOPED_TRACE(mode->ID);
        const std::int32_t level = FeatureUnlocking::LvUnlockPlayMode(mode->ID);
        // A LevelUnlock of 0 counts as level 1, since max(0, 1) is 1; a mode with 7 in its row has
        // to open at 7 exactly. FeatureUnlocking and the mode's own row must agree on this.
        EXPECT_EQ(std::max(mode->LevelUnlock, 1), level);
        EXPECT_FALSE(mode->ActionDatas().empty() || mode->GameActivityDatas().empty() || mode->IdleItems().empty() ||
                     mode->GameObjectiveDatas().empty());
        ASSERT_FALSE(mode->MapDisplayDatas().empty());
        // At least one map has to open no later than the mode itself. A mode of level 5 whose maps
        // open at 6 and 8 would have nothing to be played on, and fails.
        bool hasFirstMap = false;
        for (const MapDisplayData* map : mode->MapDisplayDatas()) {
            // The arena that the Background column names must be open by the time the map is: a
            // map of level 3 may use an arena opened at 3 or earlier, but not one opened at 4.
            EXPECT_LE(FeatureUnlocking::LvUnlockFeature(FeatureDefine::arena, map->RowData.GetValue("Background")),
                      std::max(map->LevelUnlock, 1))
                << map->ID;
            hasFirstMap |= map->LevelUnlock <= level;
        }
        EXPECT_TRUE(hasFirstMap);
    }
}

TEST_F(CatalogueOfTheGame, MatchesPlayersIntoExistingModes) {
    for (const core::Enumerator& type : EnumeratorsOf(LaunchMode::LaunchType())->list) {
        const LaunchMode::LaunchModeData* rules = LaunchMode::Find(LaunchMode::LaunchType(type.value));
        // The enumerator with value 0 must have no rules, and each other one must have them.
        ASSERT_EQ(rules != nullptr, type.value != 0) << type.name;
        // The test for null comes first because the enumerator with value 0 gets here without
        // rules.
        EXPECT_TRUE(!rules || PlayModeData::FindRandomPlayMode(50, rules)) << type.name;
    }
}

TEST_F(CatalogueOfTheGame, HasFiftyLevelsAndTenForHeroes) {
    EXPECT_EQ(PlayerProgressData::EXPs.size(), 50u);
    EXPECT_EQ(CharacterProgressData::EXPs.size(), 10u);
    for (const auto* exps : {&PlayerProgressData::EXPs, &CharacterProgressData::EXPs}) {
        EXPECT_EQ(exps->front(), 0);
        // adjacent_find looks for a neighbouring pair whose first number is not smaller than its
        // second. Finding none means that the totals grow strictly: 0, 10, 10 would fail at its
        // second pair.
        EXPECT_TRUE(std::ranges::adjacent_find(*exps, std::greater_equal()) == exps->end());
    }
    EXPECT_EQ(PlayerProgressData::PlayerMaxExp(), PlayerProgressData::EXPs.back());
    EXPECT_EQ(CharacterProgressData::CharacterMaxExp(), CharacterProgressData::EXPs.back());
    // Level 1 needs no effort to reach and so must have no reward, while each later level must
    // have one.
    for (const PlayerProgressData* level : PlayerProgressData::PlayerProgressDatas.All())
        EXPECT_EQ(level->Reward() != nullptr, level->Lv > 1) << level->Lv;

    // The places to unlock are shared by all heroes, so they are counted against the default hero:
    // a tier must have as many places in the table as that hero has abilities of the tier.
    for (std::int32_t tier = 0; tier < 4; ++tier) {
        const auto& places = AbilityUnlockData::AbilityUnlockDatas.All();
        const auto count = std::ranges::count(places, tier, &AbilityUnlockData::Tier);
        EXPECT_EQ(std::size_t(count), CharacterData::GetDefaultCharacter()->GetAbilityDataByTier(tier).size()) << tier;
        for (const AbilityUnlockData* place : places) {
            // The upper bound is the same ten as the number of entries in
            // CharacterProgressData::EXPs above.
            EXPECT_TRUE(place->LvUnlock >= 1 && place->LvUnlock <= 10);
            for (const char* column : {"StandardRequests", "ExclusiveRequests"})  // the page of heroes shows coins and leaf points only
                for (const auto& cost : GameReward::RewardData::JsonToRewards(place->RowData.GetValue(column)))
                    EXPECT_TRUE(cost.Information().ID() == "CO" || cost.Information().ID() == "LP") << place->ID;
        }
    }
    EXPECT_EQ(RankData::GetRanks().size(), 6u);
    // Ranks have to stand in order from 0 without a gap, so that rank 3 is found at index 3.
    for (std::size_t i = 0; i < RankData::GetRanks().size(); ++i) EXPECT_EQ(std::size_t(RankData::GetRanks()[i].Rank), i);
}

// Every feature opens at some level; the first ten levels always bring something, and each of the first matches brings a level.
TEST_F(CatalogueOfTheGame, UnlocksFeaturesStepByStep) {
    // A feature that is open at some level gives a number below FeatureUnlockData::never. The
    // enumerator with value 0 is no feature and must not come below it.
    for (const core::Enumerator& define : EnumeratorsOf(FeatureDefine())->list)
        EXPECT_EQ(FeatureUnlocking::LvUnlockFeature(FeatureDefine(define.value)) < FeatureUnlockData::never, define.value != 0)
            << define.name;
    for (std::int32_t level = 1; level <= 10; ++level) {
        const FeatureUnlockData* row = FeatureUnlockData::GetFeatureUnlockData(level);
        ASSERT_TRUE(row) << level;
        // Exp holds running totals, so the difference is what one level takes: with totals of 40
        // and 100 it is 60. At level 10 this reads the row of level 11, so the table must reach
        // beyond the loop.
        const std::int32_t toNext = PlayerProgressData::GetByLv(level + 1)->Exp - PlayerProgressData::GetByLv(level)->Exp;
        // The amount that comes back must be toNext to the point: less would not bring the next
        // level, and more would run into the one after.
        EXPECT_EQ(FeatureUnlocking::ServiceTools::SwapResourceReward(level, toNext, GameResource::ResourceType::Exp), toNext) << level;
    }
    EXPECT_EQ(FeatureUnlocking::LvUnlockFeature(FeatureDefine::compete), 1);
}

TEST_F(CatalogueOfTheGame, HasAllTextsInFourLanguages) {
    std::vector<std::string> things;
    // start lets the same rows be asked for under a second key: the first hero needs texts both as
    // cha_0 and as role_cha_0.
    const auto add = [&](const auto& rows, const std::string& start = {}) {
        for (const auto* row : rows.All()) things.push_back(start + row->ID);
    };
    add(CharacterData::CharacterDatas);
    add(CharacterData::CharacterDatas, "role_");
    add(CostumeData::CostumeDatas);
    add(AbilityData::AbilityDatas);
    add(DurableData::DurableDatas);
    add(PlayModeData::PlayModeDatas);
    add(MapDisplayData::MapDisplayDatas);
    // isLong keeps its default here, so each of these ids needs a Description besides its Name, in
    // each language.
    ExpectTexts(things);
}

}  // namespace
