// A hero: owned, rented, or only looked at.
#pragma once
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/progress/ProgressSystem.h"
#include "player/views/UserCostume.h"

namespace User::Inspector {

class RentUsing;
class StaminaUsing;

class UserCharacter : public Entry<Model::Character> {
public:
    using Entry::Entry;
    // Not owned: a new entry that is in no record.
    UserCharacter(std::string_view characterID, UserData& user)
        : Entry(std::make_shared<Model::Character>(Model::Character{.CharacterID = std::string(characterID)}), user) {}

    const std::string& CharacterID() const { return entry->CharacterID; }
    const std::string& InstantID() const { return entry->InstantID; }  // empty: not owned
    const std::vector<std::string>& AccessorieUsing() const { return entry->AccessorieUsing; }
    const std::vector<std::string>& Abilities() const { return entry->Abilities; }
    std::int32_t UseCount() const { return entry->UseCount; }
    std::int32_t CharacterExp() const { return entry->CharacterExp; }
    const ::Character::CharacterData* CharacterData() const {
        return row ? row : row = ::Character::CharacterData::GetCharacterData(CharacterID());
    }
    bool Avalible() const { return CharacterData() && CharacterData()->isAvailable; }

    // What the hero wears.
    std::string CostumeID() const;  // the default one, unless another is worn
    Inspector::UserCostume UserCostume() const;
    Inspector::UserCostume UserDefaultCostume() const;
    std::vector<Inspector::UserCostume> EquipmentSuits() const;  // the skin first

    // What the hero can do.
    using AbilityList = std::vector<AbilityData*>;
    std::int32_t Energy() const;
    AbilityList AbilityUsing() const;    // in play: the two main ones first
    AbilityList AbilityEquiped() const;  // chosen
    AbilityList AbilityDatas() const;    // learned
    bool IsHaveAbility(std::string_view id) const;
    bool IsAbilityUsing(const AbilityData&) const;

    bool isDefault() const;  // the player's hero in use
    ProgressSystem::LevelData ProgressCharacter() const;
    std::int32_t Level() const { return ProgressCharacter().Level; }
    std::int32_t MaxLevel() const;
    bool IsMaxedLevelProgress() const { return Level() >= MaxLevel(); }
    StaminaUsing Stamina() const;
    RentUsing Rent() const;

    // Changes, done by the tools.
    void UpdateCostume(const Inspector::UserCostume&) const;
    void UpdateAccessorieUsing(std::vector<std::string> costumeIDs) const;
    void UpdateAbilityUsing(std::vector<std::string> abilityIDs) const;
    void UpdateExp(std::int32_t exp) const, SetExp(std::int32_t exp) const, UpdateUseCount() const, SetDefaultCharacter() const;
    void EquipSkin(const Inspector::UserCostume&) const, EquipAccessorie(const Inspector::UserCostume&) const,
        UnEquipAccessorie(const Inspector::UserCostume&) const;
    void UsingStamina(std::int32_t points) const;

private:
    mutable const ::Character::CharacterData* row = nullptr;
};

// How long a hero is still rented. Always asks the signed-in player, whichever record the hero is in.
class RentUsing {
public:
    explicit RentUsing(const UserCharacter& hero) : uCharacter(hero) {}
    Service::DateTime Timeout() const;
    bool isTimeout() const;
    bool isRent() const;  // never true for an owned hero

private:
    UserCharacter uCharacter;
};

// How many blessed matches a hero has left today. Asks the signed-in player too.
class StaminaUsing {
public:
    explicit StaminaUsing(const UserCharacter& hero) : uCharacter(hero) {}
    std::int32_t Point() const;  // used
    bool isHave() const;         // some are left, rented or not
    std::int32_t Remaining() const;
    float RemainingPercent() const;

private:
    UserCharacter uCharacter;
};

}  // namespace User::Inspector
