/*
 * Keeps owned costumes as entries in the saved record with matching views in Inventory, and works
 * out what a hero has on. AddCostume writes the entry first and then builds the view on it;
 * Initialize uses it to fill in missing default costumes. The equip methods work out a new skin or
 * accessory list and hand it to the hero to store. ReplaceAccessorie holds the rules for slots and
 * for the limit of two.
 */
#include "player/tools/UtilsCostume.h"

#include <algorithm>

#include "player/record/InstanceID.h"
#include "player/record/UserProperty.h"
#include "player/save/NewBadges.h"
#include "player/views/Inventory.h"

namespace {

// Costumes whose row is no longer in the tables are passed over, which lets each test take the row
// by reference.
template <class Test> UtilsCostume::List Those(const UtilsCostume::List& all, Test&& test) {
    UtilsCostume::List found;
    std::ranges::copy_if(all, std::back_inserter(found),
                         [&](const auto& costume) { return costume.CostumeData() && test(*costume.CostumeData()); });
    return found;
}

}  // namespace

OwnerTools::ObjectUtility* UtilsCostume::Initialize(User::UserData& user) {
    ObjectUtility::Initialize(user);
    // A hero whose row names no default costume is skipped, and one that already has a default
    // gets no second.
    for (const UserCharacter& hero : user.Inventory->Characters)
        if (const Row* first = hero.CharacterData()->DefaultCostume(); first && !GetDefaultUserCostumeByCharacter(*hero.CharacterData()))
            AddCostume(*first);
    return this;
}

UtilsCostume::List& UtilsCostume::Costumes() const { return m_userData->Inventory->Costumes; }
UtilsCostume::UserCostume UtilsCostume::Find(std::string_view costumeID) const { return m_userData->Inventory->FindCostume(costumeID); }

// Goes by the row's hero and default flag, not by a fixed costume ID; the first match is returned.
UtilsCostume::UserCostume UtilsCostume::GetDefaultUserCostumeByCharacter(const Character::CharacterData& hero) const {
    const List first = Those(Costumes(), [&](const Row& row) { return row.CharacterID == hero.ID && row.isDefault; });
    return first.empty() ? UserCostume() : first.front();
}
UtilsCostume::List UtilsCostume::FindByCharacter(const Character::CharacterData& hero) const {
    return Those(Costumes(), [&](const Row& row) { return row.CharacterID == hero.ID; });
}
UtilsCostume::List UtilsCostume::FindByCostumeType(Costume::CostumeType type) const {
    return Those(Costumes(), [&](const Row& row) { return row.CostumeType == type; });
}
UtilsCostume::List UtilsCostume::GetCostumeNotDefault() const {
    return Those(Costumes(), [](const Row& row) { return !row.isDefault; });
}

UtilsCostume::UserCostume UtilsCostume::AddCostume(const Row& row) {
    auto& owned = m_userProperty().GameData.Inventory.Costumes;
    // The record is asked, so a costume is entered once; a repeated call ends here, before
    // modify().
    if (owned.Find([&](const User::Model::Costume& costume) { return costume.CostumeID == row.ID; })) return Find(row.ID);
    modify();
    const auto& entry = owned.Add({.CostumeID = row.ID, .InstanceID = User::GenarateInstanceID(User::InstancePrefix::costume)});
    // Default costumes get no badge, and neither does anything added to the data of another
    // player.
    if (m_userData->isOwner() && !row.isDefault) LocalUtility::UserNewestItemLocal::AddNewest(row, row.ID);
    return Costumes().emplace_back(entry, *m_userData);
}

void UtilsCostume::Upgrade(const UserCostume& costume, const AbilityData& passive, double value) {
    modify();
    if (!costume) return;
    costume.Raw().AbilityID = passive.ID;
    costume.Raw().UpgradeValume = value;
}

// Accessory IDs that match no owned costume are left out, so the result can be shorter than the
// hero's list.
UtilsCostume::List UtilsCostume::EquipmentSuits(const UserCharacter& hero) const {
    List suits;
    if (const UserCostume skin = hero.UserCostume()) suits.push_back(skin);
    for (const std::string& id : hero.AccessorieUsing())
        if (const UserCostume accessory = Find(id)) suits.push_back(accessory);
    return suits;
}
void UtilsCostume::EquipSkin(const UserCharacter& hero, const UserCostume& costume) {
    hero.UpdateCostume(costume ? costume : hero.UserDefaultCostume());
}
void UtilsCostume::EquipAccessorie(const UserCharacter& hero, const UserCostume& costume) {
    if (costume) hero.UpdateAccessorieUsing(ReplaceAccessorie(hero, costume.CostumeData()));
}
// Takes the ID out altogether, so an accessory behind it moves one place forward.
void UtilsCostume::UnEquipAccessorie(const UserCharacter& hero, std::string_view costumeID) {
    if (costumeID.empty()) return;
    std::vector<std::string> left = hero.AccessorieUsing();
    std::erase(left, costumeID);
    hero.UpdateAccessorieUsing(std::move(left));
}
void UtilsCostume::UnEquipAccessorieFromCharacter(const UserCostume& costume) {
    const UserCharacter hero = costume ? costume.CharacterEquip() : UserCharacter();
    if (!hero) return;
    std::vector<std::string> left = hero.AccessorieUsing();
    // Puts a placeholder where the accessory was, so the other one does not move: "hat", "bag"
    // without the hat becomes "none", "bag".
    std::ranges::replace(left, costume.CostumeID(), "none");
    hero.UpdateAccessorieUsing(std::move(left));
}

std::vector<std::string> UtilsCostume::ReplaceAccessorie(const UserCharacter& hero, const Row* added) {
    if (!added) return hero.AccessorieUsing();
    std::vector<std::string> suit;
    // Keeps what sits in other slots. An accessory in the same slot drops out, and so does an ID
    // that has no table row.
    for (const std::string& id : hero.AccessorieUsing())
        if (const Row* row = Row::GetCostumeData(id); row && row->Slot != added->Slot) suit.push_back(id);
    suit.push_back(added->ID);
    // At three, the second goes and the first stays: with "hat" and "bag" worn, adding "mask" for
    // a third slot makes "hat", "bag", "mask", which becomes "hat", "mask". The new one is last,
    // so it is never the one removed.
    if (suit.size() >= 3) suit.erase(suit.begin() + 1);
    return suit;
}
