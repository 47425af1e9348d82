/*
 * Translates between the keys, codes, names and icons of currencies. Everything rests on parallel
 * lists: a currency has the same position in each, so a position found in one list is cast to the
 * enumerator and used as the index into another. Searches by text return -1 when nothing matches.
 */
#include "gamedata/reward/GameResource.h"

#include <algorithm>
#include <span>

#include "core/Letters.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"

namespace {

using ImagePath = LoadAssetsCenter::ImagePath;

// The assertion compares only lengths, so the order must be kept by hand. The blank at position 5
// means that RealMoney has no icon.
constexpr auto iconNames = std::to_array<std::string_view>({"Coin", "Gem", "Jigsaw", "LeafPoint", "Player Exp", "", "Character Exp"});
static_assert(GameResource::NamesEachCurrency(iconNames), "a currency has the name of its icon here, or none");

template <class T, class Same> T IndexIn(std::span<const std::string_view> names, const Same& same) {
    const auto found = std::ranges::find_if(names, same);
    return found == names.end() ? T(-1) : T(found - names.begin());
}

engine::Texture* LoadIcon(ImagePath folder, GameResource::ResourceType type) {
    // noResource is out of range here, and at() throws std::out_of_range for it, so check a
    // searched type first.
    const std::string_view name = iconNames.at(std::size_t(type));
    return name.empty() ? nullptr : LoadAssetsCenter::LoadImage(folder, name);
}

}  // namespace

namespace GameResource {

ResourceType GetResourceCurrency(std::string_view key) {
    return IndexIn<ResourceType>(res_keys, [&](std::string_view k) { return core::SameButCase(k, key); });
}
VirtualCurrency GetVirtualCurrency(std::string_view code) {
    return IndexIn<VirtualCurrency>(currency_keys, [&](std::string_view k) { return k == code; });
}

std::string GetDisplayNameCurrency(ResourceType type) { return LanguageTools::LoadName(core::NameOf(type)); }
std::string GetDescriptionCurrency(ResourceType type) { return LanguageTools::LoadDescription(core::NameOf(type)); }

engine::Texture* GetIconCurrency(ResourceType type) { return LoadIcon(ImagePath::ResourceIcon, type); }
engine::Texture* GetIconCurrency(VirtualCurrency code) {
    return code == VirtualCurrency::CX ? nullptr : GetIconCurrency(GetResourceCurrency(code));
}
engine::Texture* GetIconCurrencyReward(ResourceType type) { return LoadIcon(ImagePath::Reward, type); }

Service::Formula GetResourceFormula(const std::map<std::string, std::int32_t, std::less<>>& amountsByCode) {
    Service::Formula formula;
    // Going by currency_keys rather than by the map fixes the order of entries and drops codes
    // that are not currencies. The map itself would put "CX" before "GE".
    for (std::size_t i = 0; i < currency_keys.size(); ++i)
        if (const auto amount = amountsByCode.find(currency_keys[i]); amount != amountsByCode.end())
            formula.AddFormula(res_keys[i], amount->second);
    return formula;
}

std::optional<ResourceData> ResourceData::PassData(const Service::FormulaData& entry) {
    // Case matters here, unlike in GetResourceCurrency: "Coin" is not accepted, "coin" is.
    const auto type = IndexIn<ResourceType>(res_keys, [&](std::string_view k) { return k == entry.Name; });
    if (type == noResource) return {};
    return ResourceData{type, entry.ValueInt()};
}

}  // namespace GameResource
