/*
 * Gives out each durable once. AddDurable returns the owned one if Find knows it; otherwise it
 * writes a record entry, marks the item as new and adds a view to Inventory.
 */
#include "player/tools/UtilsDurable.h"

#include "player/record/InstanceID.h"
#include "player/record/UserProperty.h"
#include "player/save/NewBadges.h"
#include "player/views/Inventory.h"

UtilsDurable::UserDurable UtilsDurable::Find(const DurableData& row) const { return m_userData->Inventory->FindDurable(row.ID); }

UtilsDurable::UserDurable UtilsDurable::AddDurable(const DurableData& row) {
    modify();
    if (const UserDurable owned = Find(row)) return owned;
    const auto& entry = m_userProperty().GameData.Inventory.Durables.Add({.ID = row.ID, .InstanceID = User::GenarateInstanceID("DUR")});
    LocalUtility::UserNewestItemLocal::AddNewest(row, row.ID);
    // The view is built on the stored entry, so the entry has to exist first.
    return m_userData->Inventory->Durables.emplace_back(entry, *m_userData);
}
