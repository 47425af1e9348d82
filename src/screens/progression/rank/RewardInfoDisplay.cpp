/*
 * Fills the season list with one row for each rank, in the reverse of the order GetRanks has, and
 * sets the row of the player's best rank apart. The season is asked for the rewards of each rank,
 * and a nested FillList writes them into that row's own grid. Without an available season nothing
 * is changed.
 */
#include "screens/progression/rank/RewardInfoDisplay.h"

#include "engine/widgets/Piece.h"
#include "foundation/text/function_string.h"
#include "player/tools/UtilsSeasonRank.h"
#include "player/views/Progression.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/TimeCountDown.h"

void RewardInfoDisplay::InitDisplayInfo() {
    const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData();
    if (!season) return;
    const RankData* best = Owner::Tools()->SeasonRank->AddUserRankData(*season).BestRank();
    TimeCountDown::InitLabelTimeExpire(timeLeft.Get(), season->DatetimeEnd);

    // Reversing a copy leaves GetRanks in its own order, whose front other code takes as the
    // lowest rank.
    std::vector<RankData> ranks = RankData::GetRanks();
    std::ranges::reverse(ranks);
    FillList(*grid_rankInfo, p_rankInfoObj, ranks, [&](SeasonRankRow& row, const RankData& rank) {
        const bool isHere = best && best->Rank == rank.Rank;
        auto* piece = row.GetNode()->Get<engine::Piece>();
        // Both cases are written, so a row that was marked before can't keep its ring.
        piece->paint = engine::Load<engine::Paint>(isHere ? "own" : "white");
        piece->ring = isHere ? 6 : 0;
        row.emblem->texture = rank.Icon();
        row.rankName->text = rank.RankDisplayName();
        row.here->SetActive(isHere);
        const auto* rewards = season->Rewards.Get(rank.Rank);
        // A rank without rewards passes an empty list, so its grid is still brought up to date.
        FillList(*row.grid, row.rewardObj, rewards ? *rewards : GameReward::RewardData::List(), [](Obj& each, const auto& reward) {
            each.icon->texture = reward.Information().Icon();
            each.label_count->text = function_string::Times(reward.Amount);
        });
    });
}
