/*
 * Shows where the player stands among the ranks, what the season brings and which rank reward
 * comes next. InitDisplayRank draws all three parts from the player's points and season record. A
 * claim redraws only the reward offer, since it changes neither rank nor road. At the end of the
 * season the RankTirePage above is initialised again.
 */
#include "screens/progression/rank/RankDisplay.h"

#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketProgression.h"
#include "player/tools/UtilsSeasonRank.h"
#include "player/views/Stat.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/shared/Claims.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/TimeCountDown.h"

using engine::Load, engine::Paint;

void RankDisplay::InitDisplayRank() {
    const std::int32_t points = std::int32_t(Owner::User->Stat->RankExp());
    const RankData* mine = RankData::GetRank(points);
    // Points that match no rank count as the first one, so mine is never null below. This needs a
    // list with at least one rank.
    if (!mine) mine = &RankData::GetRanks().front();
    const RankData* above = mine->GetNextRank();
    emblem->texture = mine->Icon();
    rankName->text = mine->RankDisplayName();
    // At the top rank the label shows MaxExp in place of the player's own points.
    ui_txtRankpoint->text = LanguageTools::LoadName("rank_points", function_string::WithGroups(above ? points : RankData::MaxExp));
    // The distance is what is missing: with the next rank at 300 and 260 points, it says 40. At
    // the top there is nothing to name, so the text is emptied.
    next->text = above ? LanguageTools::LoadDescription(
                             "rank_next", LanguageTools::Values{{"rank", above->RankDisplayName()},
                                                                {"points", function_string::WithGroups(above->RankPoint - points)}})
                       : "";
    ShowRoad(*mine, points);
    // Comes before BtnRewardRefresh, as it adds the player's record for the season that the offer
    // is then looked up in.
    ShowSeason();
    BtnRewardRefresh();
}

void RankDisplay::ShowRoad(const RankData& mine, std::int32_t points) {
    const auto& ranks = RankData::GetRanks();
    // Five ranks have four steps between them. Counting at least two ranks keeps the divisor from
    // being 0.
    const float steps = float(std::max<std::size_t>(ranks.size(), 2) - 1);
    // Takes Rank to count from 0. Halfway from rank 2 to rank 3 of five gives (2 + 0.5) / 4 =
    // 0.625 of the road.
    ui_imgBar->SetValue(mine.GetNextRank() ? (float(mine.Rank) + mine.GetPercentUpgradeRank(points)) / steps : 1);
    FillList(*road, Rankobj, ranks, [&](Obj& stop, const RankData& rank) {
        const bool isMine = rank.Rank == mine.Rank, isReached = rank.Rank <= mine.Rank;
        stop.icon->texture = rank.Icon();
        // An empty material takes the grey away again if the stop had it before.
        stop.icon->material = isReached ? engine::Asset<engine::Material>() : Load<engine::Material>("grey");
        stop.icon->SetAlpha(isReached ? 1 : 0.6f);
        stop.icon->SetSize(isMine ? 150 : 108, isMine ? 150 : 108);
        stop.label_header->text = function_string::WithGroups(rank.RankPoint);
        stop.spr->GetNode()->Get<engine::Piece>()->paint = Load<Paint>(isReached ? "sun" : "slate");
    });
}

void RankDisplay::ShowSeason() {
    const SeasonRankData* season = SeasonRankData::GetAvalibleSeasonRankData();
    // Without a season the whole block is hidden, and nothing in it is written.
    ending->SetActive(season);
    if (!season) return;
    const auto joined = Owner::Tools()->SeasonRank->AddUserRankData(*season);
    ui_txtSeasonName->text = LanguageTools::LoadName("season", std::to_string(season->SeasonNumber)) + ": " + season->Name();
    TimeCountDown::InitLabelTimeExpire(timeLeft.Get(), season->DatetimeEnd,
                                       engine::Bound(this, [this] { GetNode()->GetAbove<RankTirePage>()->OnInit(); }));
    FillList(*grid_currentRewards, rewardObj, Owner::Tools()->SeasonRank->CurrentRewards(*season),
             [](RewardObj& cell, const GameReward::RewardData& reward) {
                 cell.InitReward(reward);
                 if (reward.Amount < 2) cell.ui_textCount->text = "";
             });
}

// Shows the next unclaimed reward, whether its rank has been reached or not.
void RankDisplay::BtnRewardRefresh() {
    const UtilsSeasonRank& tools = *Owner::Tools()->SeasonRank;
    const auto season = tools.GetAvalibleUserSeasonRank();
    const RankData* offered = season ? tools.GetNextRankNotYetClaim(season) : nullptr;
    NextRewardObj->SetActive(offered);
    if (!offered) return;
    const auto rewards = SeasonRankData::GetRewardFirsttimeRankUp(offered, season.SeasonRankData());
    // Compares with the highest rank of the season and not the current one, so losing points
    // doesn't close an offer that was once reached.
    const bool isReached = tools.HighestRank(season).Rank >= offered->Rank;
    rewardTitle->text = LanguageTools::LoadName(isReached ? "rank_reached" : "rank_at", offered->RankDisplayName());
    // Only the first reward is shown, and the list must not be empty.
    rewardIcon->texture = rewards.front().Information().Icon();
    rewardCount->text = function_string::Times(rewards.front().Amount);
    btn_claim->GetNode()->SetActive(isReached);
}

void RankDisplay::OnCliamRankUp() {
    const UtilsSeasonRank& tools = *Owner::Tools()->SeasonRank;
    // The offer is looked up again at the press and not remembered from the drawing, so the claim
    // is for what is next in line now.
    const auto season = tools.GetAvalibleUserSeasonRank();
    const RankData* offered = season ? tools.GetNextRankNotYetClaim(season) : nullptr;
    // With nothing left to claim, the refresh hides the offer. After a claim it moves on to the
    // next rank.
    if (!offered) return BtnRewardRefresh();
    Claims::Take(*this, Bucket::UserProgression::CliamRankUpReward(season, *offered), [this](const auto&) { BtnRewardRefresh(); });
}
