// What happens on the island by itself during a match, a row each.
#pragma once
#include "gamedata/GameDataTools.h"

struct GameActivityData : GameDataTools {
    static inline Records<GameActivityData> GameActivityDatas{"GActID"};
    static void InitDataTable(const GameDataTable& table) { GameActivityDatas.Load(table); }
    static GameActivityData* GetActionData(std::string_view id) { return GameActivityDatas.Find(id); }

    bool PushData(const GameData& row) {
        initData(row, "GActID");
        return isEnable;
    }
};
