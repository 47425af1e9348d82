// The islands on which matches are played, a row each: their ground and the player level that opens them.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/match/MapTerrain.h"

struct MapDisplayData : GameDataTools {
    std::int32_t LevelUnlock = 0;
    ::MapTerrain MapTerrain{};

    bool isLocked() const;  // for the signed-in player

    static inline Records<MapDisplayData> MapDisplayDatas{"MapID"};
    static void InitDataTable(const GameDataTable& table) { MapDisplayDatas.Load(table); }
    static MapDisplayData* GetMapDisplayData(std::string_view id) { return MapDisplayDatas.Find(id); }

    bool PushData(const GameData&);
};
