// Plays one of its clips now and then, and the first of them soon: a greeting.
#pragma once
#include <string>
#include <vector>

#include "engine/Behaviour.h"

class Lively : public engine::Behaviour {
public:
    std::vector<std::string> clips;
    float first = 1;                   // seconds until the greeting
    float pauseFrom = 3, pauseTo = 8;  // seconds between clips

    void Start() override { Run(Live()); }
    void Voice() {}  // clips call it; here they play without a sound
    FIELDS_AFTER(engine::Behaviour, clips, first, pauseFrom, pauseTo);
    CALLS(Voice);

private:
    engine::Routine Live();
};
