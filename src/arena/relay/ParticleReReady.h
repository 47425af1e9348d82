// Plays particles whenever their node is shown: after a delay, once or repeatedly at random intervals.
#pragma once
#include "engine/draw/Particles.h"
#include "foundation/time/Timmer.h"

class ParticleReReady : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Particles> particlesystem;
    bool isLoop = false;
    float Delay = 0;                      // seconds before the first round
    float MinTime = 1, MaxTime = 1;       // seconds between two rounds
    float autoDes = 0, autoDeactive = 0;  // seconds after which the node is destroyed, or hidden; 0: never

    void Active();
    void RePlay();
    static void RePlay(engine::Node*);
    static void RePlayAllParent(const engine::Node* root);    // on all of its children
    static void StopLoopAllParent(const engine::Node* root);  // the particles of its children end after this round

    void Enabled() override { Begin(); }
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, particlesystem, isLoop, Delay, MinTime, MaxTime, autoDes, autoDeactive);
    CALLS(Active);

private:
    void Begin();
    float time = 0, maxtime = 0;
    Service::Timmer::Timer waiting, hiding;
};
