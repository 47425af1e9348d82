/*
 * Loads the rows of the ability table and looks abilities up by action or by effect with a linear
 * search. An ability stores only the ID of its action and resolves it anew on each call, so its
 * name and description come from the action when there is one and from the ability's own row
 * otherwise.
 */
#include "gamedata/heroes/AbilityData.h"

#include "engine/Log.h"
#include "foundation/text/CommaList.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/ActionData.h"

bool AbilityData::PushData(const GameData& row) {
    initData(row, "AbilityID");
    if (!isEnable) return false;
    ReadColumns(row);
    // An unresolved action is only logged and the row is kept, so callers must still expect null
    // from action(). The check runs while abilities load, so the actions have to be loaded before
    // them.
    if (AbilityType != ::AbilityType::Passive && !ActionID.empty() && !action())
        engine::LogError("Ability : " + ID + "   -  " + ActionID + " == null");
    return true;
}

ActionData* AbilityData::action() const { return ActionID.empty() ? nullptr : ActionData::GetActionData(ActionID); }
std::string AbilityData::Name() const { return action() ? action()->Name() : GameDataTools::Name(); }
std::string AbilityData::Description() const { return action() ? action()->Description() : GameDataTools::Description(); }
engine::Texture* AbilityData::AbilityIcon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::AbilityIcon, ID); }

AbilityData* AbilityData::GetAbilityData(const ActionData& action) {
    for (AbilityData* ability : AbilityDatas.All())
        if (ability->ActionID == action.ID) return ability;
    return nullptr;
}
// Several abilities may share an effect; the first in the table wins.
AbilityData* AbilityData::GetAbilityDataByEffect(PassiveAbility effect) {
    for (AbilityData* ability : AbilityDatas.All())
        if (ability->AbilityEffect == effect) return ability;
    return nullptr;
}

AbilityData::List AbilityData::GetAbilityDatas(std::string_view idsWithCommas) {
    return GetAbilityDatas(Service::String::CommarStringToList(idsWithCommas));
}

AbilityData::List AbilityData::GetAbilityDataCostumeOption() {
    // The list is a copy of pointers, so erasing from it leaves the table itself whole.
    List options = AbilityDatas.All();
    std::erase_if(options, [](const AbilityData* ability) { return !ability->isCostumeOption; });
    return options;
}
