/*
 * Loads costumes and answers what shops, boxes and wardrobes ask about them: price, recycling
 * value, pictures and filtered lists. A costume refers to its hero and its passive abilities by ID
 * and looks them up on demand, so those tables need not be loaded before this one. The filtered
 * lists go through Select, which keeps the order of the table.
 */
#include "gamedata/heroes/CostumeData.h"

#include "gamedata/GameConfigData.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeLooks.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"

namespace Costume {
namespace {

// Filters a copy of the list of pointers; the costumes themselves stay owned by the table.
CostumeData::List Select(const std::function<bool(const CostumeData&)>& isWanted) {
    CostumeData::List list = CostumeData::CostumeDatas.All();
    std::erase_if(list, [&](const CostumeData* costume) { return !isWanted(*costume); });
    return list;
}

}  // namespace

bool CostumeData::PushData(const GameData& row) {
    initData(row, "CostumeID");
    if (!isEnable) return false;
    ReadColumns(row);
    // These two come from the row's formula instead of columns of their own, which is why COLUMNS
    // leaves them out.
    isDefault = Formula()["isDefault"].Status;
    ExchangeId = Formula()["exchangeID"].Text;
    return true;
}

Character::CharacterData* CostumeData::CharacterData() const { return Character::CharacterData::GetCharacterData(CharacterID); }
std::string CostumeData::RarityName() const { return LanguageTools::LoadName(core::NameOf(Rarity)); }
std::vector<AbilityData*> CostumeData::PassiveDatas() const { return AbilityData::GetAbilityDatas(PassiveIDs); }

// Gems take precedence: a costume with both prices costs gems only. With neither set, the result
// is a price of 0 coins.
GameReward::RewardData CostumeData::Price() const {
    return PriceGem ? GameReward::RewardData(GameResource::ResourceType::Gem, PriceGem)
                    : GameReward::RewardData(GameResource::ResourceType::Coin, PriceCoin);
}

// Points grow linearly with the stars: a start of 10 and a plus of 5 would give 10 + 5 * 3 = 25
// for three stars. The cast drops any fraction.
std::int32_t CostumeData::RecyclePoint() const {
    const GameConfigData::Recycle& rate = GameConfigData::recycle;
    // Without stars a costume yields nothing, not even the start value of its rarity.
    if (!StarValue) return 0;
    switch (Rarity) {
        case Costume::Rarity::Common: return std::int32_t(rate.common_start + rate.common_plus * StarValue);
        case Costume::Rarity::Uncommon: return std::int32_t(rate.uncommon_start + rate.uncommon_plus * StarValue);
        case Costume::Rarity::Rare: return std::int32_t(rate.rare_start + rate.rare_plus * StarValue);
        // Epic costumes and those without a rarity end here.
        default: return 0;
    }
}

engine::Texture* CostumeData::SlotIcon() const { return SlotIcon::GetSlotIcon(Slot); }
engine::Texture* CostumeData::Frame() const { return Frame::GetFrame(Rarity); }
engine::Texture* CostumeData::CostumeIcon() const {
    engine::Texture* icon = LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType::Costume, ID);
    // The registry's picture for unknown items stands in when the costume has none.
    return icon ? icon : Store::GUI().img.icon_Unkwon.Get();
}

bool CostumeData::AvalibleOnShop() const {
    // Accessories need only their own flag. A skin must also not be a default one, and its hero
    // must exist and be available.
    if (Slot != Costume::Slot::Skin) return isAvailable;
    return isAvailable && !isDefault && CharacterData() && CharacterData()->isAvailable;
}
bool CostumeData::isHave() const { return SignedInPlayer::Get().HasCostume(ID); }

CostumeData::List CostumeData::CostumeDatas_Available() {
    return Select([](const CostumeData& c) { return c.isAvailable; });
}
CostumeData::List CostumeData::GetCostumes(Costume::CostumeType type, bool isOnlyAvailable) {
    return Select([&](const CostumeData& c) { return c.CostumeType == type && (c.isAvailable || !isOnlyAvailable); });
}
CostumeData::List CostumeData::GetCostumes_byCharacterID(std::string_view characterId, Costume::CostumeType type, bool isOnlyAvailable) {
    return Select(
        [&](const CostumeData& c) { return c.CharacterID == characterId && c.CostumeType == type && (c.isAvailable || !isOnlyAvailable); });
}
CostumeData::List CostumeData::NotDefaultCostume() {
    return Select([](const CostumeData& c) { return c.isAvailable && !c.isDefault; });
}
// If several costumes of a hero are marked as default, the first in the table counts.
CostumeData* CostumeData::DefaultCostume(std::string_view characterId) {
    const List found = Select([&](const CostumeData& c) { return c.isDefault && c.CharacterID == characterId; });
    return found.empty() ? nullptr : found.front();
}

}  // namespace Costume
