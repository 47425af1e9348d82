#include "gamedata/heroes/AbilityData.h"

#include "foundation/text/CommaList.h"

bool AbilityData::PushData(const GameData& row) {
    initData(row, "AbilityID");
    if (isEnable) {
        row.GetValue("isCostumeOption", isCostumeOption);
        row.GetValue("CostumeOption", CostumeOption);
    }
    return isEnable;
}

AbilityData::List AbilityData::GetAbilityDatas(std::string_view idsWithCommas) { return GetAbilityDatas(Service::String::CommarStringToList(idsWithCommas)); }

AbilityData::List AbilityData::GetAbilityDataCostumeOption() {
    List options = AbilityDatas.All();
    std::erase_if(options, [](const AbilityData* ability) { return !ability->isCostumeOption; });
    return options;
}
