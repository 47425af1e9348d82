/*
 * Loads the rows that tie features to a player level, and finds the row for a level or a feature.
 * A row lists feature names from its Define cell and specific IDs from its formula, and a query is
 * matched against both lists. Searches return the first match, so the table's order decides
 * between several.
 */
#include "gamedata/progress/FeatureUnlockData.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/text/CommaList.h"

bool FeatureUnlockData::PushData(const GameData& row) {
    initData(row, "ID");
    if (!isEnable) return false;
    ReadColumns(row);
    m_specificIDs = Service::String::CommarStringToList(Formula()["specificID"].Text);
    for (std::string& name : Service::String::CommarStringToList(row.GetValue("Define"))) {
        // indexofDefine reports the first place of a name, so a second one could never be found.
        if (std::ranges::find(m_Define, name) != m_Define.end()) throw std::invalid_argument(ID + ": Define names " + name + " twice");
        m_Define.push_back(std::move(name));
    }
    return true;
}

bool FeatureUnlockData::isDefine(FeatureDefine define, std::string_view specificID) const {
    // An empty specificID matches on the name alone, even when the row lists specific IDs.
    return indexofDefine(define) >= 0 && (specificID.empty() || std::ranges::find(m_specificIDs, specificID) != m_specificIDs.end());
}

std::int32_t FeatureUnlockData::indexofDefine(FeatureDefine define) const {
    const auto found = std::ranges::find(m_Define, core::NameOf(define));
    return found == m_Define.end() ? -1 : std::int32_t(found - m_Define.begin());
}

FeatureUnlockData* FeatureUnlockData::GetFeatureUnlockData(std::int32_t Lv) {
    for (FeatureUnlockData* row : FeatureUnlockingDatas.All())
        if (row->LvUnlock == Lv) return row;
    return nullptr;
}
FeatureUnlockData* FeatureUnlockData::GetFeatureUnlockData(FeatureDefine define, std::string_view specificID) {
    for (FeatureUnlockData* row : FeatureUnlockingDatas.All())
        if (row->isDefine(define, specificID)) return row;
    return nullptr;
}

std::int32_t FeatureUnlockData::LevelUnlock(FeatureDefine define, std::string_view specificID) {
    const FeatureUnlockData* row = GetFeatureUnlockData(define, specificID);
    // A feature without a row gets the constant never in place of a level.
    return row ? row->LvUnlock : never;
}
