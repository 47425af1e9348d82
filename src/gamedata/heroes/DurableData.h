// Permanent items that players use beside their costume: finishing shots, shovels, parachutes. Players use the first one of a
// kind until they choose another.
#pragma once
#include "gamedata/GameDataTools.h"

namespace engine {
class Texture;
}

struct DurableData : GameDataTools {
    ENUM_IN_CLASS(DurableType, None, FinishingShot, Shovel, Parachute)

    DurableType Durabletype{};
    bool Available = false;  // players can get it

    const std::string& DurableID() const { return ID; }
    engine::Texture* Icon() const;

    using List = std::vector<DurableData*>;
    static inline Records<DurableData> DurableDatas{"DurableID"};
    static void InitDataTable(const GameDataTable& table) { DurableDatas.Load(table); }
    static DurableData* GetDurableData(std::string_view id) { return DurableDatas.Find(id); }
    static List GetDurableDatas(DurableType);
    static List GetDurableDatasAvailable(DurableType);

    COLUMNS(Available);
    bool PushData(const GameData&);
};
