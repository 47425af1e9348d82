// Rain over the whole island, with thunder now and then. While it falls there is less light.
#pragma once
#include "arena/action/ActionObj.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Surroundings.h"
#include "engine/sound/SoundSource.h"

class RainObj : public ActionObj {
public:
    std::vector<engine::Ref<engine::Particles>> rains;
    engine::OptionalRef<engine::Node> thunder;  // flashes when it becomes active
    std::vector<float> thundertiming;           // seconds from one thunder to the next, from and to
    SoundData thunderClip, RainClip;

    void RainStart();
    void RainStop();  // the last drops fall, then it goes
    void Step() override;
    void Disabled() override;

    FIELDS_AFTER(ActionObj, rains, thunder, thundertiming, thunderClip, RainClip);

private:
    engine::Routine Thunder();
    void Flash();

    engine::Ref<engine::SoundSource> audio;
    engine::Running coroRainActive;
    engine::Ref<engine::Scenery> scenery;  // whose light it dims
    bool isRaining = false;
    float clouded = 0;  // 0 to 1
};
