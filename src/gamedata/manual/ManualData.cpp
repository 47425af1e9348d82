/*
 * Reads the rows of the manual and picks the loading tips that suit a player's level and the
 * current mode.
 */
#include "gamedata/manual/ManualData.h"

#include <algorithm>
#include <span>

#include "foundation/text/Parse.h"
#include "foundation/text/String.h"
#include "gamedata/match/PlayModeData.h"

bool ManualData::PushData(const GameData& row) {
    initData(row, "ID");
    if (!isEnable) return false;
    ReadColumns(row);
    return true;
}

const ManualData& ManualData::GetManualData(std::string_view ID) {
    // One shared empty record, so that the returned reference stays valid.
    static const ManualData none;
    const ManualData* found = ManualDatas.Find(ID);
    return found ? *found : none;
}

std::vector<const ManualData*> ManualData::GetLoadingTips(std::int32_t playerLevel) {
    const PlayModeData* mode = PlayModeData::CurrentPlayModeData();
    const auto isAbout = [mode](const ManualData& tip) {
        // Skipping the first entry needs a list that is not empty, which the loop below checks
        // before it calls this. A tip with "5" and one mode is seen from level 5 on, in that mode
        // only.
        const std::span modes = std::span(tip.m_Property).subspan(1);
        return modes.empty() || (mode && std::ranges::count(modes, mode->ID) > 0);
    };
    std::vector<const ManualData*> tips;
    for (const ManualData* one : ManualDatas.All())
        if (one->m_ExampleUrl.find("LoadingTips") != std::string::npos && !one->m_Property.empty() &&
            Service::String::Parse(one->m_Property.front(), 0) <= playerLevel && isAbout(*one))
            tips.push_back(one);
    return tips;
}
