// What the manual says about the things of a match, a row each, and the tips shown on loading screens.
#pragma once
#include "gamedata/GameDataTools.h"

struct ManualData : GameDataTools {
    std::vector<std::string> m_Property;  // of a tip: the lowest player level that sees it, and the modes it is about, if not all
    std::string m_ExampleType, m_ExampleUrl;

    static inline Records<ManualData> ManualDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { ManualDatas.Load(table); }
    static const ManualData& GetManualData(std::string_view ID);  // an empty one when there is none
    static std::vector<const ManualData*> GetLoadingTips(std::int32_t playerLevel);  // for the match that is loading

    COLUMNS(m_Property, m_ExampleType, m_ExampleUrl);
    bool PushData(const GameData&);
};
