// Cards made by merging several others, a row each.
#pragma once
#include "gamedata/GameDataTools.h"

struct MergeActionData : GameDataTools {
    std::vector<std::string> Material_ActionIDs;
    std::string Output_ActionID;

    static inline Records<MergeActionData> MergeActionDatas{"MergeActionID"};
    static void InitDataTable(const GameDataTable& table) { MergeActionDatas.Load(table); }

    COLUMNS(Material_ActionIDs, Output_ActionID);
    // Returns true whatever isEnable says, so the result does not tell disabled rows apart; code
    // that uses a row must look at isEnable where that matters.
    bool PushData(const GameData& row) {
        initData(row, "MergeActionID");
        ReadColumns(row);
        return true;
    }
};
