// The next level of a hero: what it costs, and what opens with it.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "player/views/UserCharacter.h"
#include "ui/lists/Obj.h"
#include "ui/widgets/TiledOffset.h"

class CharacterUpgradePage : public engine::Behaviour {
public:
    struct Timing {  // seconds until each step of what is shown afterwards
        float wait_openabilitytable = 0.25f, wait_unlockability = 0.25f;
        FIELDS(wait_openabilitytable, wait_unlockability);
    };
    engine::Ref<engine::Button> btn_Upgrade;
    engine::Ref<engine::Label> ui_txtCost, ui_txtLv;
    engine::Ref<engine::Image> ui_heroBody;
    engine::Ref<TiledOffset> tile_energy;
    engine::Ref<Obj> objAbility;         // a row for each ability that opens
    engine::Ref<engine::Grid> gridunlock;
    engine::Ref<engine::Node> objEmpty, t_new;  // shown when nothing opens; the heading above what does
    Timing time;

    void Open(const User::Inspector::UserCharacter&, std::function<void()> upgraded);
    void OnSumbit();
    void OnClose() { GetNode()->SetActive(false); }
    static std::vector<AbilityData*> WhatOpens(const Character::CharacterData&, std::int32_t level);

    FIELDS_AFTER(engine::Behaviour, btn_Upgrade, ui_txtCost, ui_txtLv, ui_heroBody, tile_energy, objAbility, gridunlock, objEmpty, t_new,
                 time);
    CALLS(OnSumbit);

private:
    void action();

    User::Inspector::UserCharacter m_uCharacter;
    std::function<void()> m_callback;
    std::vector<AbilityData*> unlockAbility;
};
