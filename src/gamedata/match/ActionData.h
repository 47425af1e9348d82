// What players can do in a match, a row each.
#pragma once
#include "gamedata/match/RuleData.h"

struct ActionData : RuleData {
    static inline Records<ActionData> ActionDatas{"ActionID"};
    static void InitDataTable(const GameDataTable& table) { ActionDatas.Load(table); }
    static ActionData* GetActionData(std::string_view id) { return ActionDatas.Find(id); }

    static inline std::function<void(ActionData&)> InitLauncher;  // binds the hooks of a row

    bool PushData(const GameData& row) {
        initData(row, "ActionID");
        InitEvent(*this);
        return isEnable;
    }
};
