// A ring that grows and begins again, by a step each frame.
// No template of the game has one today: it is there for those to come.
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
