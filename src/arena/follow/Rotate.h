// Spins its node, 100 degrees a second.
#pragma once
#include "engine/Node.h"
#include "engine/Time.h"

// Turns its node about the vertical axis and keeps the other two angles as they were at Start.
class Rotate : public engine::Behaviour {
public:
    void Start() override { angle = GetNode()->GetLocalEuler(); }
    void Step() override {
        // Wrapping keeps the number small, and so precise: 359 + 2 becomes 1.
        angle.y = std::fmod(angle.y + 100 * engine::GameStep(), 360.f);
        GetNode()->SetLocalEuler(angle);
    }
    FIELDS_AFTER(engine::Behaviour);

private:
    engine::Vec3 angle;
};
