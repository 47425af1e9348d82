// One passive ability of a hero: its name, what it does, and how much the hero has gained of it so far.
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
