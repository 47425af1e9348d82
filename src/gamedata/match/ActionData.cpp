/*
 * Fills action rows from the table and answers questions about them. A row may name another one in
 * its formula entry "copy" and takes from it what it leaves out itself. Reach, sources and icon
 * are worked out from the fields of the row at each question.
 */
#include "gamedata/match/ActionData.h"

#include <algorithm>

#include "foundation/text/CommaList.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/match/PlayModeData.h"

bool ActionData::PushData(const GameData& row) {
    initData(row, "ActionID");
    if (!isEnable) return false;
    ReadColumns(row);
    // Keeps the list from being empty, as ActionIcon reads its first entry unchecked.
    if (Dropbys.empty()) Dropbys = {Dropby::none};
    if (const ActionData* source = Formula["copy"].isHave ? GetActionData(Formula["copy"].Text) : nullptr) CopyFrom(*source);
    InitEvent(*this);
    return true;
}

// What the row sets itself wins; none and 0 count as not set. With a Value of 30 in the source, a
// row with 0 gets 30, so a copy cannot ask for 0.
void ActionData::CopyFrom(const ActionData& source) {
    if (ActionEffect == ::ActionEffect::none) ActionEffect = source.ActionEffect;
    if (ActionType == ::ActionType::none) ActionType = source.ActionType;
    if (TargetArea.areaType == AreaType::none) TargetArea = source.TargetArea;
    if (ActionLenght.areaType == AreaType::none) ActionLenght = source.ActionLenght;
    if (Anim == AnimState::none) Anim = source.Anim;
    if (Value == 0) Value = source.Value;
    for (const auto& entry : source.Formula.GetFormulaDatas())
        if (!Formula[entry->Name].isHave) Formula.AddFormula(entry);
}

bool ActionData::isIdle() const {
    const PlayModeData* mode = PlayModeData::CurrentPlayModeData();
    return mode && std::ranges::any_of(mode->IdleItems(), [this](const ActionData* idle) { return idle->ID == ID; });
}

ActionLengthType ActionData::ActionLengthType() const {
    // Comes first, as the shape single means Self whatever its max. For other shapes a max of 1 is
    // Melee, 2 to 9 Range, and 10 or more Remote.
    if (ActionLenght.areaType == AreaType::single) return ::ActionLengthType::Self;
    if (ActionLenght.max <= 1) return ::ActionLengthType::Melee;
    return ActionLenght.max < 10 ? ::ActionLengthType::Range : ::ActionLengthType::Remote;
}

bool ActionData::isDefine(DefineType type) const { return std::ranges::find(Define, core::NameOf(type)) != Define.end(); }
bool ActionData::isDropby(Dropby source) const { return std::ranges::find(Dropbys, source) != Dropbys.end(); }

engine::Texture* ActionData::ActionIcon() const {
    // Only the first source decides: an ability's action shows the icon of the first ability that
    // uses it.
    if (Dropbys.front() == Dropby::ability)
        for (const AbilityData* ability : AbilityData::AbilityDatas.All())
            if (ability->ActionID == ID) return ability->AbilityIcon();
    return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::ActionIcon, ID);
}

std::vector<ActionData*> ActionData::Finds(Dropby source) {
    std::vector<ActionData*> found;
    std::ranges::copy_if(ActionDatas.All(), std::back_inserter(found), [source](const ActionData* a) { return a->isDropby(source); });
    return found;
}

void ActionData::CleaningDebug() {
    for (ActionData* action : ActionDatas.All()) action->debug.isDebug = false;
}
