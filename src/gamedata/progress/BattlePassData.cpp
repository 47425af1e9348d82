#include "gamedata/progress/BattlePassData.h"

#include "foundation/time/Time.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/progress/FeatureUnlocking.h"

namespace {

struct BattlePassConfig {
    std::string DateStart, DateEnd;
    RawReward Unlockpremium;
    FIELDS(DateStart, DateEnd, Unlockpremium);
};

}  // namespace

bool BattlePassData::PushData(const GameData& row) {
    initData(row, "BattlePassID");
    if (!isEnable) return false;
    ReadColumns(row);
    return true;
}
engine::Texture* BattlePassData::Banner() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::BattlePass, ID); }

void BattlePassSeasonInfo::InitDataTable(const std::string& json) {
    core::Dict<BattlePassConfig> configs;
    core::FromJson(json, configs, {.file = "battlepass"});
    seasons.clear();
    for (const auto& [id, config] : configs) {
        BattlePassSeasonInfo season{.BattlePassMemberID = id, .Unlockpremium = config.Unlockpremium};
        GameDataTools::ParseDateTime(config.DateStart, "dd/MM/yyyy", season.DatetimeStart);
        GameDataTools::ParseDateTime(config.DateEnd, "dd/MM/yyyy", season.DatetimeEnd);
        seasons.push_back(std::move(season));
    }
}

BattlePassSeasonInfo::Levels BattlePassSeasonInfo::LevelsOf(BPType track) const {
    Levels levels;
    for (const BattlePassData* level : BattlePassData::BattlePassDatas.All())
        if (level->MemberID == BattlePassMemberID && level->BattlePassType == track) levels.push_back(level);
    return levels;
}
std::int32_t BattlePassSeasonInfo::GetBattlePassLevel(std::int32_t points) const {
    std::int32_t reached = 0;
    for (const BattlePassData* level : BP_FreemiumDatas())
        if (level->BPPoint <= points) reached = level->BPLevel;
    return reached;
}

bool BattlePassSeasonInfo::isInEventTime() const {
    return Service::Time::isInPeriodTime(Service::Time::TimeServer::master.Time(), DatetimeStart, DatetimeEnd);
}

const BattlePassSeasonInfo* BattlePassSeasonInfo::GetData(std::string_view id) {
    for (const BattlePassSeasonInfo& season : seasons)
        if (season.BattlePassMemberID == id) return &season;
    return nullptr;
}
const BattlePassSeasonInfo* BattlePassSeasonInfo::GetAvalibleBattlePassInfo() {
    if (!FeatureUnlocking::isUnlockBattlePass()) return nullptr;
    for (const BattlePassSeasonInfo& season : seasons)
        if (season.isInEventTime()) return &season;
    return nullptr;
}

std::string_view BattlePassSeasonInfo::GetKey(BPType track) {
    return track == BPType::freemium ? "bp_freemium" : track == BPType::premium ? "bp_premium" : "";
}
engine::Texture* BattlePassSeasonInfo::GetBattlePassIcon(BPType track) {
    return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::BattlePass, GetKey(track));
}
