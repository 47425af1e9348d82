// Types the text of its node anew whenever it is shown.
#pragma once
#include "engine/widgets/Typewriter.h"

class ResetTypewriterEffectOnAwake : public engine::Behaviour {
public:
    void Enabled() override {
        if (auto* typewriter = GetNode()->Get<engine::Typewriter>()) typewriter->Restart();
    }
    FIELDS_AFTER(engine::Behaviour);
};
