// A hero's progress to the next level, animated from the beginning.
#pragma once
#include "engine/widgets/Slider.h"
#include "gamedata/heroes/CharacterData.h"
#include "ui/widgets/LabelNumberRun_.h"

class ExpAlready : public engine::Behaviour {
public:
    engine::Ref<LabelNumberRun_> lb_exp_point;
    engine::Ref<engine::Slider> img_exp_bar;
    engine::Ref<engine::Node> t_exp_lvup;
    float speed = 0.75f;  // seconds

    void Show(const Character::CharacterData&);  // shows nothing for a hero that the player doesn't own
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, lb_exp_point, img_exp_bar, t_exp_lvup, speed);

private:
    float reached = 0, time = 0;
};
