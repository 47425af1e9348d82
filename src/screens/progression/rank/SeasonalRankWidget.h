// In the menu: the player's rank, how far the next one is, and how many rewards wait for new ranks.
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"

class SeasonalRankWidget : public engine::Behaviour {
public:
    engine::Ref<engine::Label> rankName, points, text_notifcount;
    engine::Ref<engine::Slider> bar;

    void Init();
    FIELDS_AFTER(engine::Behaviour, rankName, points, text_notifcount, bar);
};
