// Rain over the whole island, with occasional thunder. It dims the light while it lasts.
#pragma once
#include "arena/action/ActionObj.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Surroundings.h"
#include "engine/sound/SoundSource.h"

class RainObj : public ActionObj {
public:
    std::vector<engine::Ref<engine::Particles>> rains;
    engine::OptionalRef<engine::Node> thunder;  // flashes when it becomes active
    std::vector<float> thundertiming;           // seconds between thunderclaps: least and most
    SoundData thunderClip, RainClip;

    void RainStart();
    void RainStop();  // lets the last drops fall, then removes it
    void Step() override;
    void Disabled() override;

    FIELDS_AFTER(ActionObj, rains, thunder, thundertiming, thunderClip, RainClip);

private:
    engine::Routine Thunder();
    void Flash();

    engine::Ref<engine::SoundSource> audio;
    engine::Running coroRainActive;
    engine::Ref<engine::Scenery> scenery;  // its light is dimmed
    bool isRaining = false;
    float clouded = 0;  // 0 to 1
};
