// A costume or accessory that the player owns.
#pragma once
#include "gamedata/heroes/CostumeData.h"
#include "player/record/Inventory.h"
#include "player/views/Entry.h"

namespace User::Inspector {

// Declared only, because UserCharacter.h includes this header; CharacterEquip() is therefore
// defined in Views.cpp.
class UserCharacter;

class UserCostume : public Entry<Model::Costume> {
public:
    using Entry::Entry;

    const std::string& CostumeID() const { return entry->CostumeID; }
    const std::string& InstanceID() const { return entry->InstanceID; }
    const std::string& AbilityID() const { return entry->AbilityID; }
    double UpgradeValume() const { return entry->UpgradeValume; }
    bool IsHaveAbility() const { return !AbilityID().empty(); }
    // The row is looked up on first use and kept. A failed search leaves null, so the next call
    // searches again.
    const Costume::CostumeData* CostumeData() const { return row ? row : row = Costume::CostumeData::GetCostumeData(CostumeID()); }
    bool Avalible() const { return CostumeData(); }

    UserCharacter CharacterEquip() const;  // the hero who wears it
    // True when CharacterEquip() finds a hero, so it costs the same search.
    bool isEquip() const;

private:
    mutable const Costume::CostumeData* row = nullptr;
};

}  // namespace User::Inspector
