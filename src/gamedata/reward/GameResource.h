// The currencies of the game. Each has a key for tables and formulas ("coin"), a two-letter code ("CO"), a name and icons.
//
//     GameResource::GetResourceCurrency("Gem")                         // ResourceType::Gem; ignores case
//     GameResource::GetDisplayNameCurrency(ResourceType::LeafPoint)    // in the player's language
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "core/Fields.h"
#include "foundation/formula/Formula.h"

namespace engine {
class Texture;
}

namespace GameResource {

ENUM(ResourceType, Coin, Gem, Jigsaw, LeafPoint, Exp, RealMoney, CharacterExp)
ENUM(VirtualCurrency, CO, GE, JS, LP, XP, RM, CX)  // the codes, in the same order

inline constexpr auto res_keys =
    std::to_array<std::string_view>({"coin", "gem", "jigsaw", "leafpoint", "exp", "realmoney", "characterexp"});
inline constexpr auto currency_keys = std::to_array<std::string_view>({"CO", "GE", "JS", "LP", "XP", "RM", "CX"});
template <class List> constexpr bool NamesEachCurrency(const List& list) {
    return list.size() == core::Enumerators<ResourceType>().size() && list.size() == core::Enumerators<VirtualCurrency>().size();
}
static_assert(NamesEachCurrency(res_keys) && NamesEachCurrency(currency_keys), "a currency stands in all four lists, in the same place");

// The result for a text that names no currency.
inline constexpr ResourceType noResource{-1};
inline constexpr VirtualCurrency noCurrency{-1};

constexpr ResourceType GetResourceCurrency(VirtualCurrency c) { return ResourceType(c); }
ResourceType GetResourceCurrency(std::string_view key);  // ignores case
constexpr std::string_view GetResourceCurrency(ResourceType t) { return res_keys.at(std::size_t(t)); }
constexpr std::string_view GetResourceKey(VirtualCurrency c) { return res_keys.at(std::size_t(c)); }
constexpr VirtualCurrency GetVirtualCurrency(ResourceType t) { return VirtualCurrency(t); }
VirtualCurrency GetVirtualCurrency(std::string_view code);  // exactly as written above
constexpr std::string_view GetCurrencyKey(VirtualCurrency c) { return currency_keys.at(std::size_t(c)); }

// In the player's language.
std::string GetDisplayNameCurrency(ResourceType);
std::string GetDescriptionCurrency(ResourceType);

engine::Texture* GetIconCurrency(ResourceType);        // small, beside a price
engine::Texture* GetIconCurrency(VirtualCurrency);     // hero experience has none here
engine::Texture* GetIconCurrencyReward(ResourceType);  // large, on a card
inline engine::Texture* GetIconCurrencyReward(VirtualCurrency c) { return GetIconCurrencyReward(GetResourceCurrency(c)); }

// {"GE": 5, "CO": 100} becomes coin 100, gem 5.
Service::Formula GetResourceFormula(const std::map<std::string, std::int32_t, std::less<>>& amountsByCode);

struct ResourceData {  // a price
    ResourceType Type{};
    std::int32_t Price = 0;

    static std::optional<ResourceData> PassData(const Service::FormulaData&);  // none when the entry's name is no currency
};

}  // namespace GameResource
