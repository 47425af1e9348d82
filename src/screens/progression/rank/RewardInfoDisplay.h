// What the season brings when it ends, for each rank; the player's best rank is marked.
#pragma once
#include "screens/progression/rank/SeasonRankRow.h"

class RewardInfoDisplay : public engine::Behaviour {
public:
    engine::Ref<engine::Grid> grid_rankInfo;
    engine::Ref<SeasonRankRow> p_rankInfoObj;
    engine::Ref<engine::Label> timeLeft;

    void InitDisplayInfo();
    FIELDS_AFTER(engine::Behaviour, grid_rankInfo, p_rankInfoObj, timeLeft);
};
