// SoundSource plays sounds and ends with its node. Sounds use real time: they continue while the game is paused.
//
//     source->sound = music;
//     source->loop = true;
//     source->Play();
//     source->PlayOnce(coin);                  // over whatever sounds here
//
// All fields may be written at any time and are heard at once.
#pragma once
#include "engine/Behaviour.h"
#include "engine/sound/Mixer.h"

namespace engine {

class SoundSource : public Behaviour {
public:
    Asset<Sound> sound;
    float volume = 1;
    bool loop = false, mute = false;
    bool playsAtOnce = false;  // when the node starts and whenever it becomes active again

    void Play();  // its own sound, from the beginning
    void PlayOnce(Sound*, float share = 1);  // none plays nothing
    void Stop();  // silences all that it plays
    bool IsPlaying() const;

    void Start() override;
    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, sound, volume, loop, mute, playsAtOnce);
    CALLS(Play, Stop);

private:
    friend void UpdateSources();
    struct Voice {
        VoiceNumber number = 0;
        float share = 1;
    };
    void Add(Voice&, Sound*);
    void Update();

    Voice own;
    std::vector<Voice> others;
    bool hasStarted = false;
};

// Adds sound to the frame. On a player's machine, also open the device: Mixer::Get().Open().
void StartSound();

}  // namespace engine
