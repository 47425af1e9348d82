/*
 * Writes the player's rank, progress and count of waiting rewards, or hides itself when there is
 * no user, season or list of ranks.
 */
#include "screens/progression/rank/SeasonalRankWidget.h"

#include "foundation/text/function_string.h"
#include "player/tools/UtilsSeasonRank.h"
#include "player/views/Stat.h"

void SeasonalRankWidget::Init() {
    const SeasonRankData* season = Owner::User ? SeasonRankData::GetAvalibleSeasonRankData() : nullptr;
    GetNode()->SetActive(season && !RankData::GetRanks().empty());
    // Everything below reads the user, the season and the first rank, which exist only if the node
    // was just switched on.
    if (!GetNode()->IsActiveSelf()) return;
    const std::int32_t own = std::int32_t(Owner::User->Stat->RankExp());
    const RankData* rank = RankData::GetRank(own);
    // Points that match no rank are shown under the first one.
    if (!rank) rank = &RankData::GetRanks().front();
    const RankData* next = rank->GetNextRank();
    const auto write = [](std::int32_t number) { return function_string::WithGroups(number); };
    rankName->text = rank->RankDisplayName();
    // With 450 points and the next rank at 600 this reads "450 / 600". At the last rank there is
    // no next, so the label shows MaxExp and the bar is full.
    points->text = next ? write(own) + " / " + write(next->RankPoint) : write(RankData::MaxExp);
    bar->SetValue(next ? rank->GetPercentUpgradeRank(own) : 1);

    const UtilsSeasonRank& tools = *Owner::Tools()->SeasonRank;
    const std::int32_t waiting = tools.CountRankRewards(Owner::Tools()->SeasonRank->AddUserRankData(*season));
    text_notifcount->text = std::to_string(waiting);
    text_notifcount->GetNode()->GetParent()->SetActive(waiting > 0);
}
