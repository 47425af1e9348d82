/*
 * Keeps the player's items as record entries with matching views in Inventory, and changes both
 * together. AddItemBag raises a stack or creates an entry and its view. UseItemBag lowers the
 * count and passes an emptied stack to RemoveItemBag. Gains and uses are reported to analytics
 * along the way.
 */
#include "player/tools/UtilsItemBag.h"

#include <algorithm>
#include <limits>

#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/record/InstanceID.h"
#include "player/record/UserProperty.h"
#include "player/save/NewBadges.h"
#include "player/views/Inventory.h"

namespace {

template <class Test> UtilsItemBag::UserItemBag First(const UtilsItemBag::List& items, Test&& test) {
    const auto at = std::ranges::find_if(items, test);
    return at == items.end() ? UtilsItemBag::UserItemBag() : *at;
}

}  // namespace

UtilsItemBag::List& UtilsItemBag::Items() const { return m_userData->Inventory->ItemBags; }

// Returns the first match. Items that do not stack can share an item ID, so a particular one has
// to be found by its instance ID.
UtilsItemBag::UserItemBag UtilsItemBag::FindItemBag(std::string_view itemID) const {
    return First(Items(), [&](const UserItemBag& item) { return item.ItemID() == itemID; });
}
UtilsItemBag::UserItemBag UtilsItemBag::FindItemBagInstanceID(std::string_view instanceID) const {
    return First(Items(), [&](const UserItemBag& item) { return item.InstanceID() == instanceID; });
}
UtilsItemBag::List UtilsItemBag::FindItemBag(ItemBagType type) const {
    List found;
    // Stacks with nothing left are hidden, while items that do not stack are listed whatever their
    // count.
    for (const UserItemBag& item : Items())
        if (item.ItemBagType() == type && (item.Count() > 0 || !item.ItemBagData()->isStack)) found.push_back(item);
    return found;
}
// The result is grouped in the order of the types given; a type named twice lists its items twice.
UtilsItemBag::List UtilsItemBag::FindItemBag(const std::vector<ItemBagType>& types) const {
    List found;
    for (const ItemBagType type : types)
        for (const UserItemBag& item : FindItemBag(type)) found.push_back(item);
    return found;
}

UtilsItemBag::UserItemBag UtilsItemBag::AddItemBag(const Row& row, std::int32_t count, GameReward::GetMethod reason) {
    modify();
    if (row.ItemBagType == ItemBagType::Material) AnalyticsTools::Save("meta/wealth/collect/material", count);
    UserItemBag stack = FindItemBag(row.ID);
    // Only an owned item that stacks is raised. One that does not stack gets a new entry with its
    // own instance ID, even if the player has the same item already.
    if (stack && row.isStack) {
        // Added in 64 bits and then capped: 2,147,483,600 plus 100 is stored as 2,147,483,647 and
        // does not wrap to a negative count.
        stack.Raw().Count =
            std::int32_t(std::min<std::int64_t>(std::int64_t(stack.Count()) + count, std::numeric_limits<std::int32_t>::max()));
    } else {
        const auto& entry = m_userProperty().GameData.Inventory.ItemBags.Add(
            {.ItemID = row.ID, .InstanceID = User::GenarateInstanceID(User::InstancePrefix::item), .Count = count});
        stack = Items().emplace_back(entry, *m_userData);
        LocalUtility::UserNewestItemLocal::AddNewest(row, row.ID);
    }
    EngineAnalytics::ItemBagChange::OnItemChange(row.ID, row.ItemBagType, EngineAnalytics::ItemBagChange::ItemChangeType::Acquisition,
                                                 count, 0, reason);
    return stack;
}

bool UtilsItemBag::UseItemBag(const Row& row, std::int32_t count) { return UseItemBag(FindItemBag(row.ID), count); }

bool UtilsItemBag::UseItemBag(const UserItemBag& stack, std::int32_t count) {
    modify();
    // All or nothing: a missing stack, a count below 1 or too few items leaves the stack as it
    // was.
    if (!stack || count < 1 || stack.Count() < count) return false;
    stack.Raw().Count -= count;
    if (stack.ItemBagType() == ItemBagType::Material) AnalyticsTools::Save("meta/wealth/spend/material", count);
    EngineAnalytics::ItemBagChange::OnItemChange(stack.ItemID(), stack.ItemBagType(),
                                                 EngineAnalytics::ItemBagChange::ItemChangeType::Consumption, -1, 0,
                                                 GameReward::GetMethod::Player_Use);
    // Comes last, because the reports above still read the stack. Using 3 of 3 leaves 0, and the
    // entry and its view go away.
    if (stack.Count() < 1) RemoveItemBag(UserItemBag(stack));
    return true;
}

// Items that stack are found by item ID and the instance ID is ignored; for others it picks the
// exact one.
bool UtilsItemBag::UseItemBagAndRemove(const Row& row, std::int32_t count, std::string_view instanceID) {
    return UseItemBag(row.isStack ? FindItemBag(row.ID) : FindItemBagInstanceID(instanceID), count);
}

bool UtilsItemBag::RemoveItemBag(const UserItemBag& stack) {
    modify();
    if (!stack) return false;
    const UserItemBag gone = stack;  // a copy: it may be an element of the list
    m_userProperty().GameData.Inventory.ItemBags.Remove(gone.GetEntry());
    std::erase(Items(), gone);
    return true;
}

// Both sides are emptied together, so no view is left for an entry that is gone.
void UtilsItemBag::Clear() {
    modify();
    m_userProperty().GameData.Inventory.ItemBags.clear();
    Items().clear();
}
