// The heroes, a row each: how they fight, their seven abilities, what they cost. The first row is everybody's first hero.
//
//     for (CharacterData* hero : CharacterData::CharacterDatas_NotHave()) ...
//     hero->GetAbilityDataByTier(2);      // the abilities in the third row of the hero's tree
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/ShopPages.h"
#include "gamedata/heroes/ProfessionData.h"

struct AbilityData;

namespace Character {

struct CharacterData : GameDataTools {
    using Abilities = std::vector<AbilityData*>;
    using List = std::vector<CharacterData*>;

    std::string Species, Party;
    Character::Profession ProfessionType{};
    std::vector<std::string> AbilityIDs;
    std::int32_t EnergyCharge = 0, RentPrice = 0, PriceGem = 0, PriceCoin = 0;
    std::int32_t PriceJigsaw = 0;  // puzzle pieces given instead of a hero that the player already owns
    std::int32_t RateRandom = 0;   // the hero's weight when a ticket draws one
    bool isAvailable = false;      // players can get it

    const std::string& CharacterID() const { return ID; }
    std::string Roles() const;
    std::string RolesDescription() const;
    const Character::ProfessionData* ProfessionData() const { return Character::ProfessionData::Get(ProfessionType); }
    std::string ProfessionName() const;
    engine::Texture* ProfessionIcon() const;
    engine::Texture* CharacterAvatar() const;
    engine::Texture* CharacterAvatarGray() const;
    engine::Texture* CharacterBanner() const;

    Abilities AbilityDatas() const;
    Abilities MainAbilities() const { return GetAbilityDataByTier(0); }
    Abilities GetAbilityDataByTier(std::int32_t tier) const;  // 0: the two main ones; up to 3

    Costume::CostumeData* DefaultCostume() const;
    ItemBag::ItemBagData* RentItemData() const;  // the ticket that rents the hero
    bool AvalibleOnShop() const { return isAvailable && m_AvalibleOnShop; }
    bool isHave() const;                // by the signed-in player

    // These open the shop's own pages. Renting takes the hero's ticket unless another is given.
    void Buy(ShopPages::Done done) const { ShopPages::ShoppingCharacter(*this, std::move(done)); }
    void OnRent(std::function<void(bool isRented)> done, const ItemBag::ItemBagData* ticket = nullptr) const {
        ShopPages::RentCharacter(*this, std::move(done), ticket);
    }

    static inline Records<CharacterData> CharacterDatas{"CharacterID"};
    static void InitDataTable(const GameDataTable& table) { CharacterDatas.Load(table); }
    static CharacterData* GetCharacterData(std::string_view id) { return CharacterDatas.Find(id); }
    static CharacterData* GetDefaultCharacter() { return CharacterDatas.All().empty() ? nullptr : CharacterDatas.All().front(); }
    static List CharacterDatas_Available();
    static List CharacterDatas_NotHave();
    static List CharacterDatas_IsHave();  // in the order in which the player got them

    COLUMNS(Species, Party, AbilityIDs, EnergyCharge, RentPrice, PriceGem, PriceCoin, PriceJigsaw, RateRandom, isAvailable,
            m_AvalibleOnShop);
    bool PushData(const GameData&);

private:
    bool m_AvalibleOnShop = false;
};

}  // namespace Character
