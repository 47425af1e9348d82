// What the clips of an environment call: it has landed, it was set off, it bursts. Lies beside the player of the clips.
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
