// Gets smaller the further it is from the middle of the world, along one axis.
// No template uses it yet; it is kept for future ones.
#pragma once
#include <cmath>

#include "engine/Node.h"

class UIAutoScaleSizeOnMoving : public engine::Behaviour {
public:
    float SpeedScale = 0;
    engine::Vec3 origenScale;  // zero: its scale at the start
    bool X = false, Y = false, Z = false;

    void Start() override {
        if (origenScale == engine::Vec3{}) origenScale = GetNode()->GetLocalScale();
    }
    void Step() override {
        const engine::Vec3 at = GetNode()->GetPosition();
        const float size = 1 - std::abs(X ? at.x : Y ? at.y : Z ? at.z : 0) * SpeedScale;
        if (size >= 0) GetNode()->SetLocalScale(origenScale * size);
    }
    FIELDS_AFTER(engine::Behaviour, SpeedScale, origenScale, X, Y, Z);
};
