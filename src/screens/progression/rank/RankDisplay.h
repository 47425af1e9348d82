// The player's rank: the road from bronze to master, what a new rank has brought, and what the season will bring when it ends.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Slider.h"
#include "player/views/Progression.h"
#include "screens/shared/rewards/RewardObj.h"
#include "ui/lists/Obj.h"

class RankDisplay : public engine::Behaviour {
public:
    engine::Ref<engine::Image> emblem;
    engine::Ref<engine::Label> rankName, ui_txtRankpoint, next;
    engine::Ref<engine::Slider> ui_imgBar;
    engine::Ref<engine::Grid> road;
    engine::Ref<Obj> Rankobj;  // a rank on it

    engine::Ref<engine::Node> NextRewardObj;  // for a rank that is reached for the first time in this season
    engine::Ref<engine::Label> rewardTitle, rewardCount;
    engine::Ref<engine::Image> rewardIcon;
    engine::Ref<engine::Button> btn_claim;

    engine::Ref<engine::Node> ending;  // shown while a season runs
    engine::Ref<engine::Label> ui_txtSeasonName, timeLeft;
    engine::Ref<engine::Grid> grid_currentRewards;
    engine::Ref<RewardObj> rewardObj;

    void InitDisplayRank();
    void OnCliamRankUp();
    FIELDS_AFTER(engine::Behaviour, emblem, rankName, ui_txtRankpoint, next, ui_imgBar, road, Rankobj, NextRewardObj, rewardTitle,
                 rewardCount, rewardIcon, btn_claim, ending, ui_txtSeasonName, timeLeft, grid_currentRewards, rewardObj);
    CALLS(OnCliamRankUp);

private:
    void ShowRoad(const RankData& mine, std::int32_t points);
    void ShowSeason();
    void BtnRewardRefresh();
};
