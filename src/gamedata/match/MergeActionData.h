// Cards that several others can be turned into, a row each.
#pragma once
#include "foundation/text/CommaList.h"
#include "gamedata/GameDataTools.h"

struct MergeActionData : GameDataTools {
    std::vector<std::string> Material_ActionIDs;
    std::string Output_ActionID;

    static inline Records<MergeActionData> MergeActionDatas{"MergeActionID"};
    static void InitDataTable(const GameDataTable& table) { MergeActionDatas.Load(table); }

    bool PushData(const GameData& row) {
        ID = row.GetValue("MergeActionID");
        Material_ActionIDs = Service::String::CommarStringToList(row.GetValue("Material_ActionIDs"));
        Output_ActionID = row.GetValue("Output_ActionID");
        return true;
    }
};
