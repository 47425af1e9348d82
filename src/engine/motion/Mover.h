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

// Moves all that run; the engine calls it in the motion phase.
void MoveAll();

}  // namespace engine
