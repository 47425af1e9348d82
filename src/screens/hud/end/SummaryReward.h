// One reward on the board after a match: how much of it there is, and how much more a rested hero has earned.
#pragma once
#include "screens/shared/rewards/RewardObj.h"
#include "ui/widgets/LabelNumberRun_.h"

class SummaryReward : public engine::Behaviour {
public:
    engine::Ref<RewardObj> cell;
    engine::Ref<LabelNumberRun_> count, bonusCount;
    engine::Ref<engine::Node> bonus;

    void Init(const GameReward::RewardData&, bool isBlessing);
    FIELDS_AFTER(engine::Behaviour, cell, count, bonusCount, bonus);
};
