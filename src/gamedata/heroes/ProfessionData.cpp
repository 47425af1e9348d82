/*
 * Resolves a hero's profession to its entry in the registry, whose Key leads to both the name and
 * the picture.
 */
#include "gamedata/heroes/ProfessionData.h"

#include <algorithm>

#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"

namespace Character {

std::string ProfessionData::Name() const { return LanguageTools::LoadName(Key); }
engine::Texture* ProfessionData::Icon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::ProfessionIcon, Key); }

// The pointer leads into the registry's own list, so it holds only while that list is unchanged.
const ProfessionData* ProfessionData::Get(Character::Profession profession) {
    const auto& all = Store::Game().ProfessionDatas;
    const auto found = std::ranges::find(all, profession, &ProfessionData::Profession);
    return found == all.end() ? nullptr : &*found;
}

}  // namespace Character
