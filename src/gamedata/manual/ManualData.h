// What the manual tells about the things of a match, a row each, and the tips that are read while something loads.
#pragma once
#include "gamedata/GameDataTools.h"

struct ManualData : GameDataTools {
    std::vector<std::string> m_Property;  // of a tip: the lowest level of its readers, and the modes it is about, if not all
    std::string m_ExampleType, m_ExampleUrl;

    static inline Records<ManualData> ManualDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { ManualDatas.Load(table); }
    static const ManualData& GetManualData(std::string_view ID);  // an empty one when there is none
    static std::vector<const ManualData*> GetLoadingTips(std::int32_t playerLevel);  // for the match that begins

    COLUMNS(m_Property, m_ExampleType, m_ExampleUrl);
    bool PushData(const GameData&);
};
