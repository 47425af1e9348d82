// The player's costumes and accessories, and how heroes put them on.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/UserCharacter.h"

class UtilsCostume : public OwnerTools::ObjectUtility {
public:
    using UserCharacter = User::Inspector::UserCharacter;
    using UserCostume = User::Inspector::UserCostume;
    using List = std::vector<UserCostume>;
    using Row = Costume::CostumeData;

    // Gives every owned hero its default costume, if that is missing.
    ObjectUtility* Initialize(User::UserData&) override;

    List& Costumes() const;
    UserCostume Find(std::string_view costumeID) const;
    bool isHave(std::string_view costumeID) const { return bool(Find(costumeID)); }
    UserCostume GetDefaultUserCostumeByCharacter(const Character::CharacterData&) const;
    List FindByCharacter(const Character::CharacterData&) const;
    List FindByCostumeType(Costume::CostumeType) const;
    List GetCostumeNotDefault() const;

    UserCostume AddCostume(const Row&);
    void Upgrade(const UserCostume&, const AbilityData& passive, double value);

    // What a hero wears: the skin first, then the accessories.
    List EquipmentSuits(const UserCharacter&) const;
    void EquipSkin(const UserCharacter&, const UserCostume&);  // none: the default one
    void EquipAccessorie(const UserCharacter&, const UserCostume&);
    void UnEquipAccessorie(const UserCharacter&, std::string_view costumeID);
    void UnEquipAccessorieFromCharacter(const UserCostume&);  // from whichever hero wears it; the hero's other one keeps its place
    // What the hero would wear with this one: one for each slot, two at most.
    static std::vector<std::string> ReplaceAccessorie(const UserCharacter&, const Row*);
};
