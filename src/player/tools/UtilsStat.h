// The player's statistics: matches, wins, rank points.
#pragma once
#include "foundation/formula/Formula.h"
#include "gamedata/reward/EndgameRewardData.h"
#include "player/OwnerTools.h"

class UtilsStat : public OwnerTools::ObjectUtility {
public:
    std::int64_t GetStat(std::string_view key) const;
    void AddStat(std::string_view key, std::int32_t n);
    void UpdateStat(std::string_view key, std::int32_t n);

    // What a match changes: entries named after statistics, tagged "add", "update" or "keepmax". Batch() applies them, "keepmax"
    // last: it raises the statistic that the entry's text names to at least the entry's own.
    Service::Formula NewRecord(const GameReward::Endgame::EndgameRewardData&);
    void Batch(const Service::Formula&);
};
