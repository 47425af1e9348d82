// What players find during a match: cards, energy, things to place. Rolled on the client of the player who collects it.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "core/Above.h"
#include "match/board/BlockObj.h"

struct ActionData;
struct EnvironmentData;
namespace engine {
class Texture;
}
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
    std::function<void()> Callback;  // it has been taken

    struct Property {  // what it shows instead of its own picture and texts
        engine::Texture* Icon = nullptr;
        std::string Name, Description;
    };
    std::optional<Property> property;
};

}  // namespace ItemDrop

namespace ArenaReward {

using Drops = std::vector<ItemDrop::ItemData>;

Drops OpenBlock(const BlockObj&, std::int32_t bonus, const PlayingData&);
inline core::Above<void(const BlockObj&, Drops&)> onOpenBlockReward;  // festivals add theirs
Drops AirDrop(const EnvironmentData&);
Drops PocketItem(const ItemBag::ItemBagData&);
Drops GetPocketItem(const ItemBag::ItemBagData&);  // all that it may hold
Drops RandomItems(std::int32_t count);

void Keep(const Drops&, BlockObj* from);  // gives them to the local player's console

// A player's blow opened this block: its contents appear after a moment and fly to that player. A bonus is shown first.
constexpr float showBonus = 1.35f;  // seconds
void Find(BlockObj&, PlayingData& finder, std::int32_t bonus, const std::string& bonusEffect);

}  // namespace ArenaReward
