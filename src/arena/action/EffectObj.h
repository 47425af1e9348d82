// Shows an effect where the action happens, and removes itself.
#pragma once
#include "arena/action/ActionObj.h"
#include "engine/draw/Particles.h"

class EffectObj : public ActionObj {
public:
    engine::OptionalRef<engine::Particles> particlesystem;
    float waitingDisplay = 0;  // seconds before it is seen
    float waitingDestory = 4;  // seconds that it is seen; 0: until the caller removes it
    bool IsSheckCamera = false;
    bool IsOnetimeEnable = false;  // removed as soon as it is hidden and shown again

    void Enabled() override;
    void Start() override { Run(Show()); }
    void Des();

    FIELDS_AFTER(ActionObj, particlesystem, waitingDisplay, waitingDestory, IsSheckCamera, IsOnetimeEnable);
    CALLS_AFTER(ActionObj, Des);

private:
    engine::Routine Show();
    bool isStart = false;
};
