// A critter of an example shows what it does: it makes no sound, and nobody gets hit.
#pragma once
#include "engine/Behaviour.h"

class Mime : public engine::Behaviour {
public:
    void Voice() {}
    void CG() {}
    void OnTake() {}
    FIELDS_AFTER(engine::Behaviour);
    CALLS(Voice, CG, OnTake);
};
