/*
 * Loads the items of the bag and finds them by ID, type, shop group or grade. Most of the searches
 * for lists go through Select, which filters a copy of the table's list, so they share its order
 * and cost a pass over all items. The lists hold pointers to the items of the table, not copies of
 * them.
 */
#include "gamedata/shop/ItemBagData.h"

#include <algorithm>

#include "engine/Log.h"
#include "foundation/text/String.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

namespace ItemBag {
namespace {

// Only the copied list shrinks; the table keeps its items.
template <class Wanted> ItemBagData::List Select(const Wanted& isWanted) {
    ItemBagData::List list = ItemBagData::ItemBagDatas.All();
    std::erase_if(list, [&](const ItemBagData* item) { return !isWanted(*item); });
    return list;
}

}  // namespace

bool ItemBagData::PushData(const GameData& row) {
    initData(row, "ItemID");
    if (!isEnable) return false;
    ReadColumns(row);
    // The cell names the item's shop groups, separated by commas; isShoppingDefine compares whole
    // names from this list.
    for (const std::string_view group : Service::String::Split(row.GetValue("ShoppingDefine"), ',')) shoppingDefines.emplace_back(group);
    return true;
}

engine::Texture* ItemBagData::Icon() const { return LoadAssetsCenter::LoadItemBagImage(ItemBagType, ID); }
std::int32_t ItemBagData::UserItemBag() const { return SignedInPlayer::Get().ItemCount(ID); }
bool ItemBagData::isShoppingDefine(std::string_view group) const {
    // An empty name belongs to no group, even if the list holds an empty entry.
    return !group.empty() && std::ranges::find(shoppingDefines, group) != shoppingDefines.end();
}

ItemBagData* ItemBagData::GetItemBagData(std::string_view itemId) {
    // An empty ID is an ordinary "no item" and gives null quietly; only an ID that isn't in the
    // table is logged. Callers must expect null in both cases.
    if (itemId.empty()) return nullptr;
    ItemBagData* item = ItemBagDatas.Find(itemId);
    if (!item) engine::LogError("FindNotFound ItemID:" + std::string(itemId));
    return item;
}
ItemBagData::List ItemBagData::GetItemBagData(ItemBag::ItemBagType type) {
    return Select([type](const ItemBagData& item) { return item.ItemBagType == type; });
}
ItemBagData::List ItemBagData::GetItemBagData(const std::vector<ItemBag::ItemBagType>& types) {
    List list;
    // The result follows the order of the types, not of the table, and a type given twice adds its
    // items twice.
    for (const ItemBag::ItemBagType type : types) std::ranges::copy(GetItemBagData(type), std::back_inserter(list));
    return list;
}
ItemBagData::List ItemBagData::GetItemBagDataShoppingDefine(const std::vector<std::string>& groups) {
    return Select([&](const ItemBagData& item) {
        // An item must be in all the groups. With no groups given the condition holds for every
        // item, so the whole table is returned.
        return std::ranges::all_of(groups, [&](const std::string& group) { return item.isShoppingDefine(group); });
    });
}
ItemBagData::List ItemBagData::ItemBagDatasAvalibleOnShop() {
    return Select([](const ItemBagData& item) { return item.AvalibleOnShop; });
}

ItemBagData::List ItemBagData::Specific::GetMaterialsData(const std::set<std::int32_t>& grades) {
    // An empty set of grades selects nothing.
    return Select(
        [&](const ItemBagData& item) { return item.ItemBagType == ItemBag::ItemBagType::Material && grades.contains(item.Rate()); });
}

}  // namespace ItemBag
