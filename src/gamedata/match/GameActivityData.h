// What happens on the island by itself during a match, a row each.
#pragma once
#include "gamedata/match/RuleData.h"

struct GameActivityData : RuleData {
    static inline Records<GameActivityData> GameActivityDatas{"GActID"};
    static void InitDataTable(const GameDataTable& table) { GameActivityDatas.Load(table); }
    static GameActivityData* GetActionData(std::string_view id) { return GameActivityDatas.Find(id); }

    static inline std::function<void(GameActivityData&)> InitLauncher;  // binds the hooks of a row

    bool PushData(const GameData& row) {
        initData(row, "GActID");
        InitEvent(*this);
        return isEnable;
    }
};
