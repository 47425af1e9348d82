// Everything that is opened for a surprise, a row each: boxes and chests, sachets with a costume, recipes for a hero. A
// row says what an opening costs, how often one draws, and how likely each thing is.
//
//     for (const GachaData::ChanceData& one : box->ChanceDatas) Show(one, one.chance);    // in per cent, 100 together
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/reward/RewardCell.h"
#include "gamedata/shop/ItemBagType.h"

namespace Gacha {

ENUM(GachaType, none, Chest, Gacha, Sachet, Recipe)
ENUM(ChestType, none, Time, Material)  // filled again after some time, or opened with a key
ENUM(RecipeType, none, character_recipe, blueprint_recipe, finishhim_recipe)
ENUM(AnimStyle, none, gachabox, character)

struct GachaData : GameDataTools {
    struct ChanceData {
        ENUM_IN_CLASS(Kind, specific, group)  // one item, or any of a type

        Kind kind{};
        GameReward::RewardType rewardType{};
        ItemBag::ItemBagType itemType{};
        GameResource::ResourceType resourceType{};
        Costume::Rarity rarity{};
        Costume::CostumeType costumeType{};
        std::string specificID;
        std::vector<double> rate;    // of a group of materials: the lowest and the highest grade
        std::vector<double> values;  // the least and the most, when there is no fixed value
        std::int32_t value = 0;
        double chance = 0;       // in per cent
        bool isOnetime = false;  // at most once in an opening
        bool isJackpot = false;

        ChanceData() = default;
        explicit ChanceData(const Service::Formula&);
    };
    struct ChestData {
        Gacha::ChestType chestType{};
        std::int32_t duration = 0;   // seconds until the next one is there
        std::int32_t lvunlock = 0;   // of the player
        std::int32_t stackable = 0;  // so many wait for him
        bool available = false, isFestival = false;
        std::string notenoughkey, requestkey;  // texts: there is no key, and what it is called
        std::string icon;                      // of the key
        std::string specificID;                // the item that it stands for
    };
    struct RecipeData {
        Gacha::RecipeType recipeType{};
    };
    struct Option {  // what only some kinds have
        std::optional<GachaData::ChestData> ChestData;
        std::optional<GachaData::RecipeData> RecipeData;
    };

    std::int32_t Count = 0;        // draws in an opening
    std::int32_t LimitPerDay = 0;  // openings; 0: no limit
    Gacha::GachaType GachaType{};
    Gacha::AnimStyle AnimStyle{};
    std::vector<ChanceData> ChanceDatas;
    Option option;

    const std::string& GachaID() const { return ID; }
    GameReward::RewardData Request() const {
        return m_Request.One() ? *m_Request.One() : GameReward::RewardData();
    }                                           // for an opening; no coins when it is free
    bool isFree() const { return !m_Request.One(); }  // it asks for nothing
    ItemBag::ItemBagData* ItemBagData() const;  // the box as it lies in the bag
    std::int32_t OpenedCountOfDay() const;
    std::string notEnoughKey() const;  // the text for a player who can't pay
    engine::Texture* GachaIcon() const;
    bool isRewardOfTheJackpot(const GameReward::RewardData&) const;

    static inline Records<GachaData> GachaDatas{"GachaID"};
    static void InitDataTable(const GameDataTable& table) { GachaDatas.Load(table); }
    static GachaData* GetGachaData(std::string_view id) { return GachaDatas.Find(id); }
    static GachaData* GetGachaDataByRequest(std::string_view itemId);  // what a key opens

    COLUMNS(Count, LimitPerDay, GachaType, AnimStyle, m_Request);
    bool PushData(const GameData&);

private:
    void ReadChances(const std::string& json);
    RewardCell m_Request;
};

}  // namespace Gacha
