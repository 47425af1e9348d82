// In the menu: the current pass, the player's level on it, and how many rewards wait.
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"

class BattlePassWidget : public engine::Behaviour {
public:
    engine::Ref<engine::Label> passLevel, ui_textNotifCount;
    engine::Ref<engine::Slider> bar;

    void Init();
    FIELDS_AFTER(engine::Behaviour, passLevel, ui_textNotifCount, bar);
};
