// The mixer adds up all playing sounds. With an open device it does so on a thread of its own; without one, or when the
// device is unplugged, every sound continues silently and ends on time.
#pragma once
#include <list>
#include <mutex>
#include <thread>

#include "engine/sound/SoundReader.h"

namespace engine {

using VoiceNumber = std::uint64_t;  // 0 is none; never used twice

class Mixer {
public:
    static Mixer& Get();

    // Looks for a device and plays on it from now on. Without this call, the frames advance all sounds.
    void Open();
    void Close();
    void RunSilently(double seconds);  // once in each frame; does nothing while a thread mixes

    VoiceNumber Play(Sound&, float volume, bool isLoop);
    void Set(VoiceNumber, float volume, bool isLoop);
    void Stop(VoiceNumber);
    bool IsPlaying(VoiceNumber) const;

    // Writes the next stereo frames.
    void Mix(float* stereo, int frames);

private:
    struct Voice {
        VoiceNumber number;
        std::unique_ptr<SoundReader> reader;
        float volume, heard;  // the wanted one, and the one of the last frame
        bool isLoop, isEnding = false;
    };
    Mixer() = default;
    Voice* Find(VoiceNumber) const;
    static bool AddVoice(Voice&, float* stereo, int frames);  // false when it is over
    void Work(std::stop_token);

    mutable std::mutex mutex;  // of the voices
    mutable std::list<Voice> voices;
    VoiceNumber last = 0;
    double owed = 0;
    std::jthread thread;
};

}  // namespace engine
