// What using an item does. This depends on its kind, and mostly leads to another screen.
//
//     if (ItemBagUseAction::CanUse(item)) ItemBagUseAction::OnUseItem(item, [this] { ShowBag(); });
//
// The callback runs when something may have changed in the bag, perhaps much later.
#pragma once
#include <functional>

#include "gamedata/shop/ItemBagData.h"

namespace engine {
class Node;
}

struct ItemBagUseAction {
    using Finish = std::function<void()>;

    static bool CanUse(const ItemBag::ItemBagData&);  // false: using it would have no effect
    static void OnUseItem(const ItemBag::ItemBagData&, Finish);
    static void OnMore(const ItemBag::ItemBagData&, engine::Node& button);  // shows more about it

private:
    static void UseGacha(const ItemBag::ItemBagData&, Finish);
    static void UseRecipe(const ItemBag::ItemBagData&, Finish);
    static void UseMaterial(const ItemBag::ItemBagData&, Finish);
    static void UsePocket(const ItemBag::ItemBagData&, Finish);
    static void UseRent(const ItemBag::ItemBagData&, Finish);
    static void UseBooster(const ItemBag::ItemBagData&, Finish);
};
