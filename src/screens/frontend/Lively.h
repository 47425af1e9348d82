// Plays one of its player's clips now and then, and the first of them soon: a greeting.
#pragma once
#include <string>
#include <vector>

#include "engine/Behaviour.h"

class Lively : public engine::Behaviour {
public:
    std::vector<std::string> clips;
    float first = 1;                   // seconds until then
    float pauseFrom = 3, pauseTo = 8;  // in between

    void Start() override { Run(Live()); }
    void Voice() {}  // here they move without a sound
    FIELDS_AFTER(engine::Behaviour, clips, first, pauseFrom, pauseTo);
    CALLS(Voice);

private:
    engine::Routine Live();
};
