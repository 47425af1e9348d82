/*
 * Loads the heroes and derives from a row whatever is stored elsewhere: texts, pictures,
 * abilities, the default costume and the rental ticket. Most of these are found through keys built
 * from the hero's ID, so renaming an ID breaks those links. Ownership is not part of the row; it
 * is asked of the signed-in player on each call.
 */
#include "gamedata/heroes/CharacterData.h"

#include "foundation/text/String.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"

using ImagePath = LoadAssetsCenter::ImagePath;

namespace Character {

bool CharacterData::PushData(const GameData& row) {
    initData(row, "CharacterID");
    if (!isEnable) return false;
    ReadColumns(row);
    // The column and its field have different names, and the field is not in COLUMNS, so
    // ReadColumns does not fill it.
    row.GetValue("Profession", ProfessionType);
    return true;
}

std::string CharacterData::Roles() const { return LanguageTools::LoadName("role_" + ID); }
std::string CharacterData::RolesDescription() const { return LanguageTools::LoadDescription("role_" + ID); }
std::string CharacterData::ProfessionName() const { return ProfessionData() ? ProfessionData()->Name() : std::string(); }
engine::Texture* CharacterData::ProfessionIcon() const { return ProfessionData() ? ProfessionData()->Icon() : nullptr; }
engine::Texture* CharacterData::CharacterAvatar() const { return LoadAssetsCenter::LoadImage(ImagePath::CharacterAvatar, ID); }
engine::Texture* CharacterData::CharacterAvatarGray() const {
    return LoadAssetsCenter::LoadImage(ImagePath::CharacterAvatar, ID + "_gray");
}
engine::Texture* CharacterData::CharacterBanner() const { return LoadAssetsCenter::LoadImage(ImagePath::CharacterBanner, ID); }

CharacterData::Abilities CharacterData::AbilityDatas() const { return AbilityData::GetAbilityDatas(AbilityIDs); }

CharacterData::Abilities CharacterData::GetAbilityDataByTier(std::int32_t tier) const {
    // A tier runs from its own start up to the next one: tier 0 holds abilities 0 and 1, tier 1
    // holds 2, tier 2 holds 3 and 4, tier 3 holds 5 and 6.
    constexpr std::size_t starts[] = {0, 2, 3, 5, 7};
    // Tier 3 reads starts[4], the last entry, so a higher tier must not get past here.
    if (tier < 0 || tier > 3) return {};
    const Abilities all = AbilityDatas();
    // Clamping keeps both ends inside a short list: with four abilities, tier 2 runs from 3 to 4
    // and yields one, while tier 3 runs from 4 to 4 and is empty.
    const auto place = [&](std::int32_t t) { return all.begin() + std::ptrdiff_t(std::min(starts[t], all.size())); };
    return {place(tier), place(tier + 1)};
}

Costume::CostumeData* CharacterData::DefaultCostume() const { return Costume::CostumeData::DefaultCostume(ID); }
ItemBag::ItemBagData* CharacterData::RentItemData() const { return ItemBag::ItemBagData::GetItemBagData("rent_" + ID); }
bool CharacterData::isHave() const { return SignedInPlayer::Get().HasCharacter(ID); }

CharacterData::List CharacterData::CharacterDatas_Available() {
    List list = CharacterDatas.All();
    std::erase_if(list, [](const CharacterData* hero) { return !hero->isAvailable; });
    return list;
}
// Heroes that are not available are included too; callers that offer heroes must filter them.
CharacterData::List CharacterData::CharacterDatas_NotHave() {
    List list = CharacterDatas.All();
    std::erase_if(list, [](const CharacterData* hero) { return hero->isHave(); });
    return list;
}
CharacterData::List CharacterData::CharacterDatas_IsHave() { return CharacterDatas.FindEach(SignedInPlayer::Get().Characters()); }

}  // namespace Character
