/*
 * Loads battle passes and their levels, and works out which pass runs now and which level a number
 * of points reaches. A pass copies its dates from its season while loading, so the seasons must be
 * loaded first. Levels are gathered on each call from one table that serves all passes.
 */
#include "gamedata/progress/BattlePassData.h"

#include <map>
#include <ranges>
#include <stdexcept>

#include "foundation/time/Time.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/SeasonRankData.h"

bool BattlePassData::PushData(const GameData& row) {
    initData(row, "BattlePassID");
    if (!isEnable) return false;
    ReadColumns(row);
    return true;
}
engine::Texture* BattlePassData::Banner() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::BattlePass, ID); }

bool BattlePassSeasonInfo::PushData(const GameData& row) {
    initData(row, "BattlePassMemberID");
    if (!isEnable) return false;
    ReadColumns(row);
    const SeasonRankData* season = SeasonRankData::GetSeasonRankData(SeasonID);
    if (!season) throw std::invalid_argument(ID + ": there is no season " + SeasonID);
    DatetimeStart = season->DatetimeStart;
    DatetimeEnd = season->DatetimeEnd;
    return true;
}

GameReward::RewardData BattlePassSeasonInfo::Request_unlockPremium() const {
    return m_Unlockpremium.One() ? *m_Unlockpremium.One() : GameReward::RewardData();
}

BattlePassSeasonInfo::Levels BattlePassSeasonInfo::LevelsOf(BPType track) const {
    // Keyed by BPLevel, so each level occurs once and the result is in ascending order.
    std::map<std::int32_t, const BattlePassData*> levels;
    for (const BattlePassData* level : BattlePassData::BattlePassDatas.All()) {
        if (level->BattlePassType != track || (!level->MemberID.empty() && level->MemberID != ID)) continue;
        const auto [place, isNew] = levels.try_emplace(level->BPLevel, level);
        // A row naming this pass beats a shared one in either order. If the shared row for level 3
        // comes first, it is replaced here; if it comes second, try_emplace keeps the pass's row
        // and the empty MemberID leaves it there.
        if (!isNew && !level->MemberID.empty()) place->second = level;
    }
    return {std::views::values(levels).begin(), std::views::values(levels).end()};
}
std::int32_t BattlePassSeasonInfo::GetBattlePassLevel(std::int32_t points) const {
    std::int32_t reached = 0;
    // The last level that fits wins, so points must rise with the levels. With levels 1, 2 and 3
    // at 0, 100 and 250 points, 120 points give level 2.
    for (const BattlePassData* level : BP_FreemiumDatas())
        if (level->BPPoint <= points) reached = level->BPLevel;
    return reached;
}

bool BattlePassSeasonInfo::isInEventTime() const {
    return Service::Time::isInPeriodTime(Service::Time::TimeServer::master.Time(), DatetimeStart, DatetimeEnd);
}

const BattlePassSeasonInfo* BattlePassSeasonInfo::GetAvalibleBattlePassInfo() {
    if (!FeatureUnlocking::isUnlockBattlePass()) return nullptr;
    // If the periods of two passes overlap, the first in the table is current.
    for (const BattlePassSeasonInfo* pass : BattlePassInfos.All())
        if (pass->isInEventTime()) return pass;
    return nullptr;
}

std::string_view BattlePassSeasonInfo::GetKey(BPType track) {
    return track == BPType::freemium ? "bp_freemium" : track == BPType::premium ? "bp_premium" : "";
}
engine::Texture* BattlePassSeasonInfo::GetBattlePassIcon(BPType track) {
    return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::BattlePass, GetKey(track));
}
