// The player's heroes: which are owned, which one is in use, what they wear and can do.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/UserCharacter.h"

class UtilsCharacter : public OwnerTools::ObjectUtility {
public:
    using UserCharacter = User::Inspector::UserCharacter;
    using UserCostume = User::Inspector::UserCostume;
    using List = std::vector<UserCharacter>;
    using Row = Character::CharacterData;
    using AbilityList = std::vector<AbilityData*>;

    // Lists
    List& Characters() const;
    List CharactersAndRent() const;         // owned ones, then those rented now
    List CharactersNotHaveNotRent() const;  // all others
    std::vector<const Row*> CharacterDatasIsHave() const, CharacterDatasNotHave() const;

    // Finding
    UserCharacter FindUserCharacter(std::string_view id) const;
    bool IsHaveUserCharacter(std::string_view id) const { return bool(FindUserCharacter(id)); }
    UserCharacter FindUserCharacterAndRent(std::string_view id) const;
    UserCharacter GetEmptyUserCharacters(const Row& row) const { return {row.ID, *m_userData}; }  // not owned
    UserCharacter CharacterEquip(const UserCostume&) const;  // the hero who wears it

    // The hero in use: the player's choice while it is owned or rented, else the first owned one.
    UserCharacter CharacterDefault() const;
    void SetDefaultCharacter(const UserCharacter&);
    bool isDefaultCharacter(const UserCharacter&) const;

    UserCharacter AddNewCharacter(const Row&);  // with its default costume; only for the signed-in player

    void UpdateExp(const UserCharacter&, std::int32_t exp);  // adds, up to the highest level
    void SetExp(const UserCharacter&, std::int32_t exp);
    void UpdateUseCount(const UserCharacter&);
    void UpdateCostume(const UserCharacter&, const UserCostume&);  // none: the default one
    void UpdateAccessorieUsing(const UserCharacter&, std::vector<std::string> costumeIDs);
    void UpdateAccessorieUsing(const UserCharacter&, const std::string& costumeID);  // one more

    // Abilities, in the order of the hero's tree
    AbilityList GetUsingActionAbility(const UserCharacter&) const;  // the two main ones, then those that are chosen
    AbilityList GetEquipAbility(const UserCharacter&) const;        // those that are chosen
    std::string GetAbilityUsing(const UserCharacter&, std::size_t slot) const;
    void UpdateAbilityUsing(const UserCharacter&, std::vector<std::string> ids);
    void AddAbilityUsing(const UserCharacter&, const std::string& id), RemoveAbilityUsing(const UserCharacter&, const std::string& id);
    void AddNewAbilities(const UserCharacter&, const std::string& id);  // learned
};
