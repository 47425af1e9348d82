// The surroundings of an island: the colour at the edge of the picture, and the background sounds.
#pragma once
#include "engine/Node.h"
#include "foundation/sound/Sound.h"

class BackgroundObj : public engine::Behaviour {
public:
    engine::Color VignettColor{0, 0, 0, 1};
    std::vector<SoundData> Ambients;

    void Init() {
        for (const SoundData& sound : Ambients) Sound::CreatedAudio(sound, 0, true, GetNode());
    }
    FIELDS_AFTER(engine::Behaviour, VignettColor, Ambients);
};
