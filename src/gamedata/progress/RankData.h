// The ranks of ranked play, from bronze to master, and the rank points that each takes. Authored in the registry, in
// ascending order.
//
//     const RankData* rank = RankData::GetRank(1750);
//     rank->GetPercentUpgradeRank(1750);       // progress to the next one
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "foundation/formula/Formula.h"

namespace GameReward {
struct RewardData;
}
namespace engine {
class Texture;
}

struct RankData {
    ENUM_IN_CLASS(Ranks, BRONZE, SILVER, GOLD, PLATINUM, DIAMOND, MASTER)

    std::string RankName;  // the key of its name; its pictures are named after it too
    Ranks Rank{};
    std::int32_t RankPoint = 0;

    std::string RankDisplayName() const;
    engine::Texture* Icon() const;
    engine::Texture* RankFrame() const;
    const RankData* GetNextRank() const;  // none at the top
    std::int32_t GetNeedUpgradeRank(std::int32_t points) const;
    float GetPercentUpgradeRank(std::int32_t points) const;
    std::vector<GameReward::RewardData> RankUpRewards() const;  // given when the rank is first reached in this season

    static std::vector<RankData>& GetRanks();
    static RankData* GetRank(std::int32_t points);      // none below the first one
    static RankData* GetRank(std::string_view name);    // ignores case
    static RankData* GetCurrentRank();                  // of the signed-in player
    static void SetUpRank(const Service::Formula&);     // points by the names of ranks, and "max"

    static inline std::int32_t MaxExp = 4000;  // the maximum of rank points
    FIELDS(RankName, Rank, RankPoint);
};
