// The active and passive abilities of heroes, a row each. Costumes can add those marked with isCostumeOption.
//
//     for (AbilityData* ability : hero->MainAbilities())
//         if (ability->action()) ...                        // an active ability puts this action on a button
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/heroes/PassiveAbility.h"

namespace Character {
struct CharacterData;
}
namespace engine {
class Texture;
}
struct ActionData;

ENUM(AbilityType, none, Active, Passive, Combine)

struct AbilityData : GameDataTools {
    ENUM_IN_CLASS(CostumeOptionType, none, standard, exclusive)

    std::string ActionID;
    ::AbilityType AbilityType{};
    PassiveAbility AbilityEffect{};
    std::int32_t EnergyCharge = 0;
    bool isCostumeOption = false;  // can be gained by enhancing a costume
    CostumeOptionType CostumeOption{};

    const std::string& AbilityID() const { return ID; }
    ActionData* action() const;  // none for passive abilities
    std::string Name() const;    // that of its action, if it has one
    std::string Description() const;
    engine::Texture* AbilityIcon() const;

    double AbilityValue() const { return Formula()["value"].Value; }  // per level
    double PassiveMaxValue() const { return Formula()["maxvalue"].isHave ? Formula()["maxvalue"].Value : -1; }  // -1: no maximum
    bool isPassiveMax(double level) const { return PassiveMaxValue() != -1 && level >= PassiveMaxValue(); }

    using List = std::vector<AbilityData*>;
    static inline Records<AbilityData> AbilityDatas{"AbilityID"};
    static void InitDataTable(const GameDataTable& table) { AbilityDatas.Load(table); }
    static AbilityData* GetAbilityData(std::string_view id) { return AbilityDatas.Find(id); }
    static AbilityData* GetAbilityData(const ActionData&);
    static AbilityData* GetAbilityDataByEffect(PassiveAbility);
    static List GetAbilityDatas(const std::vector<std::string>& ids) { return AbilityDatas.FindEach(ids); }
    static List GetAbilityDatas(std::string_view idsWithCommas);
    static List GetAbilityDataCostumeOption();

    COLUMNS(ActionID, AbilityType, AbilityEffect, EnergyCharge, isCostumeOption, CostumeOption);
    bool PushData(const GameData&);
};
