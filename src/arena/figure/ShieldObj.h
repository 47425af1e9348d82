// A shield that bursts when it has done its work; the prop's template calls OnBreak when it ends.
#pragma once
#include "arena/figure/ParentBodyObj.h"

class ShieldObj : public engine::Behaviour {
public:
    engine::Color colorA{1, 1, 1, 0}, colorB{1, 1, 1, 0};  // splinters get a colour between these; both transparent: as authored
    StoreObject BreakShield;

    void OnBreak();

    FIELDS_AFTER(engine::Behaviour, colorA, colorB, BreakShield);
    CALLS(OnBreak);
};
