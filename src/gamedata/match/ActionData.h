// What players can do in a match, a row each.
#pragma once
#include "gamedata/GameDataTools.h"

struct ActionData : GameDataTools {
    static inline Records<ActionData> ActionDatas{"ActionID"};
    static void InitDataTable(const GameDataTable& table) { ActionDatas.Load(table); }
    static ActionData* GetActionData(std::string_view id) { return ActionDatas.Find(id); }

    bool PushData(const GameData& row) {
        initData(row, "ActionID");
        return isEnable;
    }
};
