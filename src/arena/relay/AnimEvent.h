// A table of steps: what each plays, shows or hides. Clips call them by name: event 0.4 Event burst.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/CallList.h"
#include "engine/draw/Particles.h"
#include "foundation/sound/SoundData.h"

class AnimEvent : public engine::Behaviour {
public:
    struct StepData {
        std::string stepName;
        bool active = false;  // shows `tran` and plays `paticle`, or ends both
        std::string anim;     // a clip of this node
        SoundData clip;
        engine::OptionalRef<engine::Node> tran;
        engine::OptionalRef<engine::Particles> paticle;
        bool stoploop = false;  // the particles below `paticle` end after this round
        engine::CallList eventDele;
        FIELDS(stepName, active, anim, clip, tran, paticle, stoploop, eventDele);
    };
    std::vector<StepData> StepDatas;

    void Event(const engine::Cause&);

    FIELDS_AFTER(engine::Behaviour, StepDatas);
    CALLS(Event);
};
