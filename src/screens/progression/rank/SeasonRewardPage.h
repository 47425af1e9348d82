// A season is over: the reward for the player's best rank in it.
//
// It opens by itself on the way into the menu, and before a ranked match, until the player has taken it.
#pragma once
#include "engine/widgets/Grid.h"
#include "gamedata/progress/SeasonRankData.h"
#include "screens/shared/rewards/RewardObj.h"
#include "ui/Screen.h"

class SeasonRewardPage : public Screen<SeasonRewardPage> {
public:
    static constexpr std::string_view source = "pages/SeasonRewardPage";

    engine::Ref<engine::Label> ui_txtSeasonInfo;
    engine::Ref<engine::Image> emblem;
    engine::Ref<engine::Grid> grid_rewards;
    engine::Ref<RewardObj> rewardObj;

    static const SeasonRankData* GetSeason();  // with rewards that aren't claimed yet

    void OnInit() override;
    void OnClaimSeasonReward();
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ui_txtSeasonInfo, emblem, grid_rewards, rewardObj);
    CALLS_AFTER(Page, OnClaimSeasonReward);

private:
    const SeasonRankData* m_seasonRankData = nullptr;
};
