// Called by the clips of an environment when it lands, is triggered or bursts. Sits on the node that plays the clips.
#pragma once
#include "foundation/sound/Sound.h"
#include "gamedata/store/StoreObject.h"

class EnvironmentEvents : public engine::Behaviour {
public:
    StoreObject landed, pExplode;
    std::string sfxTrigger, sfxExplode;  // sounds by their names

    void DropFinish() { landed.PoolEffectAt(GetNode(), 3); }
    void Trigger() { Hear(sfxTrigger); }
    void Explode() {
        pExplode.PoolEffectAt(GetNode(), 5);
        Hear(sfxExplode);
    }

    FIELDS_AFTER(engine::Behaviour, landed, pExplode, sfxTrigger, sfxExplode);
    CALLS(DropFinish, Trigger, Explode);

private:
    static void Hear(const std::string& sound) {
        if (!sound.empty()) Sound::Play(SoundData{.path = sound});
    }
};
