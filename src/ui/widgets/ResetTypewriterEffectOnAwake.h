// Restarts the typewriter effect of its node whenever it is shown.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/Typewriter.h"

class ResetTypewriterEffectOnAwake : public engine::Behaviour {
public:
    void Enabled() override {
        if (auto* typewriter = GetNode()->Get<engine::Typewriter>()) typewriter->Restart();
    }
    FIELDS_AFTER(engine::Behaviour);
};
