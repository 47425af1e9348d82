// What all heroes of a match share. Authored in the registry.
#pragma once
#include "engine/Node.h"

class CharacterManager : public engine::Behaviour {
public:
    float Ideltimes_min = 5, Ideltimes_max = 12;  // seconds between two idle habits

    static const CharacterManager* instant();  // none where the registry has none

    FIELDS_AFTER(engine::Behaviour, Ideltimes_min, Ideltimes_max);
};
