/*
 * Finds ranks by points or name and measures the way to the next one. The lookups share the one
 * list in Store::Game(), which SetUpRank() changes in place, so the list must be filled before
 * that call.
 */
#include "gamedata/progress/RankData.h"

#include "core/Letters.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/SeasonRankData.h"
#include "gamedata/reward/GameReward.h"
#include "gamedata/store/Store.h"

namespace {

engine::Texture* LoadPicture(const char* kind, const std::string& rank) {
    return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Rank, kind + core::ToLower(rank));
}

}  // namespace

std::vector<GameReward::RewardData> RankData::RankUpRewards() const {
    return SeasonRankData::GetRewardFirsttimeRankUp(this, SeasonRankData::GetAvalibleSeasonRankData());
}

std::string RankData::RankDisplayName() const { return LanguageTools::LoadName(RankName); }
engine::Texture* RankData::Icon() const { return LoadPicture("rank_", RankName); }
engine::Texture* RankData::RankFrame() const { return LoadPicture("frame_", RankName); }

const RankData* RankData::GetNextRank() const {
    // Rank serves as the index too, so the list must be in the order of its values, from 0 and
    // without gaps.
    const std::size_t next = std::size_t(Rank) + 1;
    return next < GetRanks().size() ? &GetRanks()[next] : nullptr;
}
std::int32_t RankData::GetNeedUpgradeRank(std::int32_t points) const {
    const RankData* next = GetNextRank();
    return next ? next->RankPoint - points : 0;
}
float RankData::GetPercentUpgradeRank(std::int32_t points) const {
    const RankData* next = GetNextRank();
    // With ranks at 100 and 300, 150 points give 50 / 200 = 0.25. Equal thresholds are excluded,
    // as they would divide by zero; the top rank gives 0.
    return next && next->RankPoint != RankPoint ? float(points - RankPoint) / float(next->RankPoint - RankPoint) : 0;
}

std::vector<RankData>& RankData::GetRanks() { return Store::Game().RankDatas; }

RankData* RankData::GetRank(std::int32_t points) {
    RankData* reached = nullptr;
    // Doesn't stop at the first match: the last one counts, so RankPoint must ascend along the
    // list. Below the first rank the result is null.
    for (RankData& rank : GetRanks())
        if (rank.RankPoint <= points) reached = &rank;
    return reached;
}
RankData* RankData::GetRank(std::string_view name) {
    for (RankData& rank : GetRanks())
        if (core::SameButCase(core::NameOf(rank.Rank), name)) return &rank;
    return nullptr;
}
RankData* RankData::GetCurrentRank() { return GetRank(SignedInPlayer::Get().RankExp()); }

void RankData::SetUpRank(const Service::Formula& formula) {
    for (const auto& entry : formula.GetFormulaDatas()) {
        // The entry "max" sets MaxExp instead of a rank; names that match no rank are ignored.
        if (entry->Name == "max") MaxExp = entry->ValueInt();
        else if (RankData* rank = GetRank(entry->Name)) rank->RankPoint = entry->ValueInt();
    }
}
