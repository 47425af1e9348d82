// What players find during a match: cards, energy, things to lay down. Rolled on the client of whoever collects it.
#pragma once
#include <vector>

#include "board/BlockObj.h"

struct ActionData;
struct EnvironmentData;
namespace ItemBag {
struct ItemBagData;
}

namespace ItemDrop {

struct ItemData {
    ENUM_IN_CLASS(ItemType, action, energy, environment)
    ItemType itemType{};
    std::int32_t Amount = 1;
    ActionData* action = nullptr;
    EnvironmentData* environmentData = nullptr;
};

}  // namespace ItemDrop

namespace ArenaReward {

using Drops = std::vector<ItemDrop::ItemData>;

Drops OpenBlock(const BlockObj&, std::int32_t bonus, const PlayingData&);
Drops AirDrop(const EnvironmentData&);
Drops PocketItem(const ItemBag::ItemBagData&);
Drops GetPocketItem(const ItemBag::ItemBagData&);  // all that it may hold
Drops RandomItems(std::int32_t count);

void Keep(const Drops&, BlockObj* from);  // into the console of the player who sits here

}  // namespace ArenaReward
