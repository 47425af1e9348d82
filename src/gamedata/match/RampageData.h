// The feats for which a match gives points, a row each.
#pragma once
#include "gamedata/GameDataTools.h"

struct RampageData : GameDataTools {
    static inline Records<RampageData> RampageDatas{"RampageID"};
    static void InitDataTable(const GameDataTable& table) { RampageDatas.Load(table); }
    static RampageData* GetRampageData(std::string_view id) { return RampageDatas.Find(id); }

    bool PushData(const GameData& row) {
        initData(row, "RampageID");
        return isEnable;
    }
};
