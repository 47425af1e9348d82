// How long heroes stand still between two idle habits. Authored in the registry.
#pragma once
#include "engine/Node.h"

class HabitTimes : public engine::Behaviour {
public:
    float Ideltimes_min = 5, Ideltimes_max = 12;  // seconds between two idle habits

    static const HabitTimes* instant();  // none when the registry has none

    FIELDS_AFTER(engine::Behaviour, Ideltimes_min, Ideltimes_max);
};
