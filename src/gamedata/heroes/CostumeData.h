// What heroes can wear, a row each: whole skins, and accessories for head, body, hands and feet. A costume belongs to one
// hero; its stars are its grade, which counts in boxes and when it is recycled.
//
//     CostumeData* scarf = CostumeData::DefaultCostume("cha_0");
//     for (CostumeData* one : CostumeData::GetCostumes_byCharacterID("cha_0", CostumeType::Accessorie, true)) ...
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/ShopPages.h"
#include "gamedata/heroes/CostumeType.h"
#include "gamedata/reward/GameReward.h"

struct AbilityData;

namespace Costume {

struct CostumeData : GameDataTools {
    using List = std::vector<CostumeData*>;
    static constexpr std::int32_t MaxStarValue = 5;

    std::string CharacterID, PassiveIDs;
    Costume::CostumeType CostumeType{};
    Costume::Rarity Rarity{};
    Costume::Slot Slot{};
    bool isDefault = false;    // the hero's first costume
    bool isAvailable = false;  // players can get it
    std::string ExchangeId;    // the exchange offer for it
    std::int32_t StarValue = 0, PriceGem = 0, PriceCoin = 0;
    std::int32_t PriceJigsaw = 0;  // puzzle pieces given instead of a costume that the player already owns

    const std::string& CostumeID() const { return ID; }
    Character::CharacterData* CharacterData() const;
    std::string RarityName() const;
    GameReward::RewardData Price() const;
    std::vector<AbilityData*> PassiveDatas() const;
    std::int32_t RecyclePoint() const;  // pieces for recycling it
    engine::Texture* SlotIcon() const;
    engine::Texture* Frame() const;
    engine::Texture* CostumeIcon() const;
    bool AvalibleOnShop() const;
    bool isHave() const;  // by the signed-in player

    // Opens the shop's own page; done is called only after a purchase.
    void Buy(ShopPages::Done done) const { ShopPages::ShoppingCostume(*this, std::move(done)); }

    static inline Records<CostumeData> CostumeDatas{"CostumeID"};
    static void InitDataTable(const GameDataTable& table) { CostumeDatas.Load(table); }
    static CostumeData* GetCostumeData(std::string_view id) { return CostumeDatas.Find(id); }
    static CostumeData* GetCostumes_byID(std::string_view id) { return GetCostumeData(id); }
    static List GetCostumeDatas(const std::vector<std::string>& ids) { return CostumeDatas.FindEach(ids); }
    static List CostumeDatas_Available();
    static List GetCostumes(Costume::CostumeType, bool isOnlyAvailable);
    static List GetCostumes_byCharacterID(std::string_view characterId, Costume::CostumeType, bool isOnlyAvailable);
    static CostumeData* DefaultCostume(std::string_view characterId);
    static List NotDefaultCostume();  // what boxes draw from

    COLUMNS(CharacterID, PassiveIDs, CostumeType, Rarity, Slot, isAvailable, StarValue, PriceGem, PriceCoin, PriceJigsaw);
    bool PushData(const GameData&);
};

}  // namespace Costume
