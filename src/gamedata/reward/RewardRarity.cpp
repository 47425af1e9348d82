/*
 * Picks a rarity by the type of the reward: costumes and items ask their table row, and the other
 * types have a fixed answer, with resources told apart by currency.
 */
#include "gamedata/reward/RewardRarity.h"

#include <algorithm>

#include "gamedata/heroes/CostumeData.h"
#include "gamedata/shop/ItemBagData.h"

namespace GameReward {
namespace {

using enum Costume::Rarity;
using GameResource::ResourceType;

constexpr std::int32_t manyGems = 60;

// A grade above 0 decides alone and is capped at Epic, the highest value this returns. Without a
// grade the price counts: 59 gems give Rare, 60 give Epic, and a price in another currency gives
// Uncommon.
Costume::Rarity RarityOf(const ItemBag::ItemBagData& item) {
    if (const std::int32_t grade = item.Rate(); grade > 0) return Costume::Rarity(std::min(grade, std::int32_t(Epic)));
    if (item.Currency != ResourceType::Gem) return Uncommon;
    return item.Price < manyGems ? Rare : Epic;
}

}  // namespace

Costume::Rarity RarityOf(const RewardData& reward) {
    switch (reward.Type) {
        // A costume or item whose row is missing counts as Common.
        case RewardType::Costume: return reward.CostumeData ? reward.CostumeData->Rarity : Common;
        case RewardType::ItemBag: return reward.ItemBagData ? RarityOf(*reward.ItemBagData) : Common;
        case RewardType::Character:
        case RewardType::Durable: return Epic;
        case RewardType::Expertise: return Uncommon;
        case RewardType::Resource: break;
    }
    if (reward.ResourceType == ResourceType::Gem) return Rare;
    return reward.ResourceType == ResourceType::Jigsaw || reward.ResourceType == ResourceType::LeafPoint ? Uncommon : Common;
}

}  // namespace GameReward
