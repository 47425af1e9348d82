/*
 * Turns season rows into records and tells which season is running and what a rank earns in it.
 * Loading a row reads its dates and plain columns at once, but the two reward sets stay JSON text
 * until a rank's list is first asked for. The season found by date is what the lookup of
 * first-time rewards takes as its argument.
 */
#include "gamedata/progress/SeasonRankData.h"

#include "foundation/time/Time.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/progress/FeatureUnlocking.h"

namespace {

struct SeasonRankRewardRaw {
    std::vector<RawReward> BRONZE, SILVER, GOLD, PLATINUM, DIAMOND, MASTER;
    FIELDS(BRONZE, SILVER, GOLD, PLATINUM, DIAMOND, MASTER);
};

}  // namespace

const SeasonRankData::RewardList* SeasonRankData::SeasonRankReward::Get(RankData::Ranks rank) const {
    // IDs become pointers into the tables here and the result is kept, so the item, costume, hero
    // and durable tables must be loaded before the first call.
    if (!lists) {
        SeasonRankRewardRaw raw;
        if (!json.empty()) core::FromJson(json, raw, {.file = "season rewards"});
        const auto read = [](const std::vector<RawReward>& rewards) { return GameReward::RewardData::JsonToRewards(rewards); };
        // The lists stand in the order of RankData::Ranks, because the rank's number is used as
        // the index below.
        lists = {read(raw.BRONZE), read(raw.SILVER), read(raw.GOLD), read(raw.PLATINUM), read(raw.DIAMOND), read(raw.MASTER)};
        if (const auto* costume = Costume::CostumeData::GetCostumeData(prize)) lists->back().emplace(lists->back().begin(), *costume);
    }
    // A negative rank turns into a huge unsigned number, so this one comparison rejects both ends.
    return std::size_t(rank) < lists->size() ? &(*lists)[std::size_t(rank)] : nullptr;
}

bool SeasonRankData::PushData(const GameData& row) {
    initData(row, "SeasonID");
    if (!isEnable) return false;
    ReadColumns(row);
    ParseDateTime(row.GetValue("DatetimeStart"), "dd/MM/yyyy", DatetimeStart);
    ParseDateTime(row.GetValue("DatetimeEnd"), "dd/MM/yyyy", DatetimeEnd);
    // The number follows the last underscore: "rank_season_7" gives 7. An ID without an underscore
    // keeps 0.
    if (const std::size_t at = ID.rfind('_'); at != ID.npos) SeasonNumber = Service::String::Parse(std::string_view(ID).substr(at + 1), 0);
    if (const std::string& exchange = row.GetValue("SeasonalExchange"); !exchange.empty())
        core::FromJson(exchange, m_SeasonalExchange, {.file = "SeasonalExchange"});
    Rewards = SeasonRankReward(row.GetValue("Rewards"), Prize);
    FirsttimeRewards = SeasonRankReward(row.GetValue("RewardsFirstRankup"));
    return true;
}

bool SeasonRankData::isInEventTime() const {
    return Service::Time::isInPeriodTime(Service::Time::TimeServer::master.Time(), DatetimeStart, DatetimeEnd);
}

SeasonRankData* SeasonRankData::GetAvalibleSeasonRankData(bool isIgnoreUnlockFeature) {
    if (!isIgnoreUnlockFeature && !FeatureUnlocking::isUnlockedFeature(FeatureDefine::rank)) return nullptr;
    // If periods overlap, the earliest record in the table's order wins.
    for (SeasonRankData* season : SeasonRankDatas.All())
        if (season->isInEventTime()) return season;
    return nullptr;
}

GameReward::RewardData::List SeasonRankData::GetRewardFirsttimeRankUp(const RankData* rank, const SeasonRankData* season) {
    const auto* rewards = rank && season ? season->FirsttimeRewards.Get(rank->Rank) : nullptr;
    return rewards ? *rewards : GameReward::RewardData::List();
}

engine::Texture* SeasonRankData::Banner() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::SeasonalRank, ID); }
engine::Texture* SeasonRankData::HighlightItemIcon() const {
    if (engine::Texture* own = LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::SeasonalRank, m_Highlight)) return own;
    return Highlight() ? Highlight()->CostumeIcon() : nullptr;
}
