// A ring that grows by one step each frame, then starts over.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Node.h"

class ShockwaveScript : public engine::Behaviour {
public:
    void Step() override {
        const engine::Vec3 least{0.01f, 0.01f, 0.01f}, grown = GetNode()->GetLocalScale() + least;
        GetNode()->SetLocalScale(grown.x > 2 ? least : grown);
    }
    FIELDS_AFTER(engine::Behaviour);
};
