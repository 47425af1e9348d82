// The abilities of heroes, a row each; those that costumes can bring too are marked.
#pragma once
#include "gamedata/GameDataTools.h"

struct AbilityData : GameDataTools {
    ENUM_IN_CLASS(CostumeOptionType, none, standard, exclusive)

    bool isCostumeOption = false;  // can be gained by enhancing a costume
    CostumeOptionType CostumeOption{};

    const std::string& AbilityID() const { return ID; }

    using List = std::vector<AbilityData*>;
    static inline Records<AbilityData> AbilityDatas{"AbilityID"};
    static void InitDataTable(const GameDataTable& table) { AbilityDatas.Load(table); }
    static AbilityData* GetAbilityData(std::string_view id) { return AbilityDatas.Find(id); }
    static List GetAbilityDatas(const std::vector<std::string>& ids) { return AbilityDatas.FindEach(ids); }
    static List GetAbilityDatas(std::string_view idsWithCommas);
    static List GetAbilityDataCostumeOption();

    bool PushData(const GameData&);
};
