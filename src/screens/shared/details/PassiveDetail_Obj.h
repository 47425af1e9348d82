// One thing that always works for a hero: what it is called, what it does, and how much more of it he has by now.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/heroes/AbilityData.h"
#include "match/buffs/PassiveManager.h"

class PassiveDetail_Obj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> label_name, label_data, label_rate;
    engine::OptionalRef<engine::Image> icon;

    void AddPassiveData(const PassiveManager::PassiveData& passive) {
        if (icon) icon->texture = passive.ability->AbilityIcon();
        label_name->text = passive.ability->Name();
        label_data->text = passive.ability->Description();
        label_rate->text = PassiveManager::GetPercentValueIncreaseDisplay(*passive.ability, passive.Level);
    }
    FIELDS_AFTER(engine::Behaviour, label_name, label_data, label_rate, icon);
};
