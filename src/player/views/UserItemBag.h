// A stack of items.
#pragma once
#include "gamedata/shop/ItemBagData.h"
#include "player/record/Inventory.h"
#include "player/views/Entry.h"

namespace User::Inspector {

class UserItemBag : public Entry<Model::ItemBag> {
public:
    using Entry::Entry;

    const std::string& ItemID() const { return entry->ItemID; }
    const std::string& InstanceID() const { return entry->InstanceID; }
    // Answers 0 for an empty view. ItemID() and InstanceID() read the entry unchecked, so test the
    // view before calling them.
    std::int32_t Count() const { return entry ? entry->Count : 0; }
    const ItemBag::ItemBagData* ItemBagData() const { return row ? row : row = ItemBag::ItemBagData::ItemBagDatas.Find(ItemID()); }
    // An item without a row counts as None instead of failing.
    ItemBag::ItemBagType ItemBagType() const { return ItemBagData() ? ItemBagData()->ItemBagType : ItemBag::ItemBagType::None; }
    bool Avalible() const { return ItemBagData(); }

    bool UseItemBag(std::int32_t count) const;  // false: there are not enough
    bool RemoveItemBag() const;

private:
    // Cached after the first successful search; null means not found yet.
    mutable const ItemBag::ItemBagData* row = nullptr;
};

}  // namespace User::Inspector
