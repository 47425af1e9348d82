// Mover: a behaviour that takes its step in the motion phase, after all routines and before layout and drawing: clips,
// animators, tweens, particles, scroll momentum. One that starts to run in that phase still takes its first step in it.
#pragma once
#include "engine/Behaviour.h"

namespace engine {

class Mover : public Behaviour {
public:
    virtual void Move() = 0;

    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour);

private:
    friend void MoveAll();
    std::uint64_t lastMoved = 0;  // frame
};

// Hangs all movers into the frame, and tells templates and resources about tweens, clips and animators.
void StartMotion();

}  // namespace engine
