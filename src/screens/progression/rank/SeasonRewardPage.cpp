/*
 * Shows the reward that is still due for a season and lets the player claim it. OnInit gets the
 * season from GetSeason and keeps it, then writes the text, the emblem and the reward cells from
 * it. The claim later uses the same kept season, so it belongs to a page whose OnInit has found
 * one.
 */
#include "screens/progression/rank/SeasonRewardPage.h"

#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketProgression.h"
#include "player/tools/AllTools.h"
#include "screens/shared/Claims.h"
#include "ui/lists/FillList.h"

const SeasonRankData* SeasonRewardPage::GetSeason() {
    return Owner::User ? Owner::Tools()->SeasonRank->GetRemainingRewardSeasonRankData() : nullptr;
}

void SeasonRewardPage::OnInit() {
    m_seasonRankData = GetSeason();
    // Without a user or an unclaimed season the page closes before anything is read from the
    // season.
    if (!m_seasonRankData) return ClosePage();
    PlaySfx(Sound::Playlist().sfx_reward_medium, true);
    const UtilsSeasonRank& tools = *Owner::Tools()->SeasonRank;
    const RankData* best = tools.FindInspector(m_seasonRankData->ID).BestRank();
    // The bracketed tags colour just the name between them: "Gold" becomes "[D97A00]Gold[-]".
    const auto marked = [](const std::string& name) { return "[D97A00]" + name + "[-]"; };
    ui_txtSeasonInfo->text = LanguageTools::LoadDescription(
        "ssrank_endreward", LanguageTools::Values{{"rank", marked(best ? best->RankDisplayName() : "–")},
                                                  {"season", marked(m_seasonRankData->Name())},
                                                  {"number", std::to_string(m_seasonRankData->SeasonNumber)}});
    // If no best rank is found the emblem stays empty, as the text above shows a dash for it.
    emblem->texture = best ? best->Icon() : nullptr;
    FillList(*grid_rewards, rewardObj, tools.CurrentRewards(*m_seasonRankData),
             [](RewardObj& cell, const GameReward::RewardData& reward) { cell.InitReward(reward); });
}

void SeasonRewardPage::OnClaimSeasonReward() {
    // Closing is left to the callback, so the page stays while the claim is under way.
    Claims::Take(*this, Bucket::UserProgression::CliamSeasonRankReward(*m_seasonRankData), [this](const auto&) { ClosePage(); });
}

std::vector<Page::Sample> SeasonRewardPage::GetSamples() {
    return {{"", [] {
                 // The first season outside its event time is recorded for the user, and the
                 // return ends the loop there.
                 for (const SeasonRankData* season : SeasonRankData::SeasonRankDatas.All())
                     if (!season->isInEventTime()) return void(Owner::Tools()->SeasonRank->UpdateSeasonRank(*season, false));
             }}};
}
