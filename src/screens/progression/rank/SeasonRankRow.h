// A rank, and what it brings when the season ends.
#pragma once
#include "engine/widgets/Grid.h"
#include "ui/lists/Obj.h"

class SeasonRankRow : public engine::Behaviour {
public:
    engine::Ref<engine::Image> emblem;
    engine::Ref<engine::Label> rankName;
    engine::Ref<engine::Node> here;
    engine::Ref<engine::Grid> grid;
    engine::Ref<Obj> rewardObj;
    FIELDS_AFTER(engine::Behaviour, emblem, rankName, here, grid, rewardObj);
};
