// The boosters that help the player right now, each with the time that it has left.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "screens/shared/bar/BoosterBarObj.h"

class BoosterBar : public engine::Behaviour {
public:
    engine::Ref<engine::Grid> grid;
    engine::Ref<BoosterBarObj> bBoosterBar;

    void InitBooster();
    void OpenBooster();
    FIELDS_AFTER(engine::Behaviour, grid, bBoosterBar);
    CALLS(OpenBooster);
};
