// Types the text of its node anew whenever it is shown.
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/widgets/Typewriter.h"

class ResetTypewriterEffectOnAwake : public engine::Behaviour {
public:
    void Enabled() override {
        if (auto* typewriter = GetNode()->Get<engine::Typewriter>()) typewriter->Restart();
    }
    FIELDS_AFTER(engine::Behaviour);
};
