// Turns its node towards another one: slowly, as long as there is a target, or at once.
#pragma once
#include "engine/Node.h"

class RotateLookAt : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Node> Target;
    float RotationSpeed = 5;
    bool LockX = false, LockY = false, LockZ = false, LockW = false;  // parts of the rotation that stay as they are

    void LootAtTo(const engine::Node*);
    engine::Quat GetRotate(engine::Quat) const;  // with the locked parts of the current rotation

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, Target, RotationSpeed, LockX, LockY, LockZ, LockW);

private:
    void Aim(const engine::Node&);
    engine::Quat _lookRotation;
};
