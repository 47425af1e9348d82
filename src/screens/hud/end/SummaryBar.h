// How far the player's level or rank has come. First a pale bar runs ahead to the new value, then the real one follows. At a new
// level it fills up and starts again from zero.
//
//     level->Init({.Exp = 80, .CurrentExp = 0.6f, .NextExp = 0.75f, .FinalLevel = 27});
//     Run(level->RunExpUpdate());
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Slider.h"
#include "ui/widgets/LabelNumberRun_.h"

class SummaryBar : public engine::Behaviour {
public:
    struct Gain {
        std::int32_t Exp = 0;               // what is shown
        float CurrentExp = 0, NextExp = 0;  // the share of its level, before and after
        std::int32_t FinalLevel = 0;        // the number that it ends with
        bool isUp = false;                  // it reaches another level
    };

    engine::Ref<engine::Label> ui_textLv, ui_textName;
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Slider> ui_ExpBar, ui_imgExpPilot;
    engine::Ref<LabelNumberRun_> lbrun_ExpBonus;
    engine::Ref<engine::Node> t_lvupEffect;

    void Init(const Gain&);
    engine::Routine RunExpUpdate();
    bool isAtLevel() const { return isLevelReached; }  // the bar has reached the new level

    FIELDS_AFTER(engine::Behaviour, ui_textLv, ui_textName, ui_imgIcon, ui_ExpBar, ui_imgExpPilot, lbrun_ExpBonus, t_lvupEffect);

private:
    engine::Routine Fill(engine::Ref<engine::Slider>, float from, float to);

    Gain gain;
    bool isLevelReached = false;
};
