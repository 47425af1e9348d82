// The player's items. Those that stack share one pile; all others have one each.
#pragma once
#include "gamedata/reward/GameReward.h"
#include "player/OwnerTools.h"
#include "player/views/UserItemBag.h"

class UtilsItemBag : public OwnerTools::ObjectUtility {
public:
    using UserItemBag = User::Inspector::UserItemBag;
    using List = std::vector<UserItemBag>;
    using Row = ItemBag::ItemBagData;
    using ItemBagType = ItemBag::ItemBagType;

    List& Items() const;

    UserItemBag FindItemBag(std::string_view itemID) const;  // the first pile
    UserItemBag FindItemBagInstanceID(std::string_view instanceID) const;
    std::int32_t FindItemBagOfCount(std::string_view itemID) const { return FindItemBag(itemID).Count(); }
    List FindItemBag(ItemBagType) const;  // without empty piles
    List FindItemBag(const std::vector<ItemBagType>&) const;  // one type after the other

    UserItemBag AddItemBag(const Row&, std::int32_t count, GameReward::GetMethod);
    bool UseItemBag(const Row&, std::int32_t count);  // false: nothing has changed
    bool UseItemBag(const UserItemBag&, std::int32_t count);
    bool UseItemBagAndRemove(const Row&, std::int32_t count, std::string_view instanceID);
    bool RemoveItemBag(const UserItemBag&);
    void Clear();
};
