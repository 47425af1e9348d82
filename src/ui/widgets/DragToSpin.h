// Turns an object about its vertical axis with the pointer: used for heroes on menu screens.
#pragma once
#include "engine/widgets/Pointer.h"

class DragToSpin : public engine::Behaviour, public engine::PointerHooks {
public:
    engine::OptionalRef<engine::Node> target;
    float speedFactor = 1;

    void OnDrag(engine::Vec2 moved) override {
        if (target) target->SetLocalRotation(engine::Quat::About({0, 1, 0}, -0.5f * moved.x * speedFactor) * target->GetLocalRotation());
    }
    bool KeepsDrag() const override { return true; }
    FIELDS_AFTER(engine::Behaviour, target, speedFactor);
};
