// The islands on which matches are played, a row each: the ground, the player level that opens it, and how it is shown.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/match/MapTerrain.h"

namespace engine {
class Texture;
}
namespace Map {
struct MapData;
}
struct PlayModeData;
ENUM(MapAcquirement, Free, Progression, Purchase)

struct MapDisplayData : GameDataTools {
    std::int32_t LevelUnlock = 0;
    ::MapTerrain MapTerrain{};
    MapAcquirement mapAcquirement{};
    std::vector<std::string> HilightBlocks, HilightEnvironments;
    bool isDefaultMap = false, isDisplayOnPage = false;

    bool isLocked() const;  // for the signed-in player
    std::string Background() const;
    std::string Name() const;  // in the current mode
    std::string GetDisplayName(const PlayModeData*) const;  // numbered when the mode has several maps with this ground
    engine::Texture* Image() const;
    std::shared_ptr<const Map::MapData> MapData() const;  // none when it is missing

    static inline Records<MapDisplayData> MapDisplayDatas{"MapID"};
    static void InitDataTable(const GameDataTable& table) { MapDisplayDatas.Load(table); }
    static MapDisplayData* GetMapDisplayData(std::string_view id) { return MapDisplayDatas.Find(id); }

    COLUMNS(LevelUnlock, MapTerrain, isDisplayOnPage, m_Background);
    bool PushData(const GameData&);

private:
    std::string m_Background;
};
