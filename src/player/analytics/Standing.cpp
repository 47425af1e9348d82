/*
 * Looks up the running pass and season, then the player's own entry in each; player.Tools must be
 * set.
 */
#include "player/analytics/Standing.h"

#include "player/tools/UtilsBattlePass.h"
#include "player/tools/UtilsSeasonRank.h"

Standing::Standing(const User::UserData& player) {
    if (const auto* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo())
        if (const auto own = player.Tools->BattlePass->FindUserBattlePass(pass->BattlePassMemberID())) passLevel = own.BPLevel();
    const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData(true);
    if (!season) return;
    seasonID = season->ID;
    // A season without an entry for this player still sets seasonID, with rank left at 0.
    if (const auto own = player.Tools->SeasonRank->FindInspector(season->ID)) rank = own.CurrentRank();
}
