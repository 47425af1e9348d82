// The abilities that the player brought into the match, side by side.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/hud/console/AbilityBtn.h"

class AbilityConsoleManager : public engine::Behaviour {
public:
    engine::Ref<engine::Grid> grid_ability;
    std::vector<engine::Ref<AbilityBtn>> btn_abilitys;  // the slots; one without an ability is hidden
    float cellwidth_2slot = 160, cellwidth_3slot = 160;
    engine::OptionalRef<engine::Node> above;  // makes room for a second row
    float secondRow = 154;

    void Init();
    void UpdateAllAbilitysBtn();
    AbilityBtn* GetAbilityBtn(std::string_view abilityID) const;

    FIELDS_AFTER(engine::Behaviour, grid_ability, btn_abilitys, cellwidth_2slot, cellwidth_3slot, above, secondRow);

private:
    AbilityBtn* GetChargeAbilityBtn(PassiveAbility) const;
    bool isRaised = false;
};
