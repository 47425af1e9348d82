// Everything that is opened for random rewards, a row each: boxes and chests, sachets with a costume, recipes for a hero. A
// row defines the price of an opening, the number of draws, and the chance of each reward.
//
//     for (const GachaData::ChanceData& one : box->ChanceDatas) Show(one, one.chance);    // in per cent, 100 together
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/reward/RewardCell.h"
#include "gamedata/shop/ItemBagType.h"

namespace Gacha {

ENUM(GachaType, none, Chest, Gacha, Sachet, Recipe)
ENUM(ChestType, none, Time, Material)  // refilled after some time, or opened with a key
ENUM(RecipeType, none, character_recipe, blueprint_recipe, finishhim_recipe)
ENUM(AnimStyle, none, gachabox, character)

struct GachaData : GameDataTools {
    struct ChanceData {
        ENUM_IN_CLASS(Kind, specific, group)  // a certain item, or any of a type

        Kind kind{};
        GameReward::RewardType rewardType{};
        ItemBag::ItemBagType itemType{};
        GameResource::ResourceType resourceType{};
        Costume::Rarity rarity{};
        Costume::CostumeType costumeType{};
        std::string specificID;
        std::vector<double> rate;    // of a group of materials: the lowest and the highest grade
        std::vector<double> values;  // the minimum and the maximum, if the value isn't fixed
        std::int32_t value = 0;
        double chance = 0;       // in per cent
        bool isOnetime = false;  // at most once per opening
        bool isJackpot = false;

        ChanceData() = default;
        explicit ChanceData(const Service::Formula&);
    };
    struct ChestData {
        Gacha::ChestType chestType{};
        std::int32_t duration = 0;   // seconds until the next one is ready
        std::int32_t lvunlock = 0;   // of the player
        std::int32_t stackable = 0;  // how many can wait for the player
        bool available = false, isFestival = false;
        std::string notenoughkey, requestkey;  // texts: for a missing key, and the key's name
        std::string icon;                      // of the key
        std::string specificID;                // the item that represents it
    };
    struct RecipeData {
        Gacha::RecipeType recipeType{};
    };
    struct Option {  // only for some kinds
        std::optional<GachaData::ChestData> ChestData;
        std::optional<GachaData::RecipeData> RecipeData;
    };

    std::int32_t Count = 0;        // draws per opening
    std::int32_t LimitPerDay = 0;  // openings; 0: no limit
    Gacha::GachaType GachaType{};
    Gacha::AnimStyle AnimStyle{};
    std::vector<ChanceData> ChanceDatas;
    Option option;

    const std::string& GachaID() const { return ID; }
    GameReward::RewardData Request() const {
        return m_Request.One() ? *m_Request.One() : GameReward::RewardData();
    }                                           // price of an opening; no coins if free
    bool isFree() const { return !m_Request.One(); }  // it has no price
    ItemBag::ItemBagData* ItemBagData() const;  // the box as an item of the bag
    std::int32_t OpenedCountOfDay() const;
    std::string notEnoughKey() const;  // the text for a player who can't pay
    engine::Texture* GachaIcon() const;
    bool isRewardOfTheJackpot(const GameReward::RewardData&) const;

    static inline Records<GachaData> GachaDatas{"GachaID"};
    static void InitDataTable(const GameDataTable& table) { GachaDatas.Load(table); }
    static GachaData* GetGachaData(std::string_view id) { return GachaDatas.Find(id); }
    static GachaData* GetGachaDataByRequest(std::string_view itemId);  // the box that a key opens

    COLUMNS(Count, LimitPerDay, GachaType, AnimStyle, m_Request);
    bool PushData(const GameData&);

private:
    void ReadChances(const std::string& json);
    RewardCell m_Request;
};

}  // namespace Gacha
