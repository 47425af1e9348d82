// What using an item does: each kind goes its own way, most of them to another screen.
//
//     if (ItemBagUseAction::CanUse(item)) ItemBagUseAction::OnUseItem(item, [this] { ShowBag(); });
//
// The last runs when something may have changed in the bag, perhaps much later.
#pragma once
#include <functional>

#include "gamedata/shop/ItemBagData.h"

namespace engine {
class Node;
}

struct ItemBagUseAction {
    using Finish = std::function<void()>;

    static bool CanUse(const ItemBag::ItemBagData&);  // false: there is nothing that it would do
    static void OnUseItem(const ItemBag::ItemBagData&, Finish);
    static void OnMore(const ItemBag::ItemBagData&, engine::Node& button);  // tells more about it

private:
    static void UseGacha(const ItemBag::ItemBagData&, Finish);
    static void UseRecipe(const ItemBag::ItemBagData&, Finish);
    static void UseMaterial(const ItemBag::ItemBagData&, Finish);
    static void UsePocket(const ItemBag::ItemBagData&, Finish);
    static void UseRent(const ItemBag::ItemBagData&, Finish);
    static void UseBooster(const ItemBag::ItemBagData&, Finish);
};
