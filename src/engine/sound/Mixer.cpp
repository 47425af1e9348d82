/*
 * Adds up the playing voices into stereo blocks, on a thread that feeds the sound device after
 * Open, or through RunSilently, which drops the result. Play, Set and Stop change just the voice
 * list under the mutex; the next block glides to the new volumes and removes voices that are over.
 * Callers hold numbers instead of voices, so one that has ended is simply not found.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/sound/SoundDevice.h"

namespace engine {
namespace {

constexpr std::size_t mostVoices = 48;
constexpr int blockFrames = 256;  // about 6 ms

// Leaves quiet values unchanged and compresses loud ones, so that many simultaneous sounds never clip.
float Bend(float v) {
    // The part above 0.75 approaches 1 without passing it: 1.0 becomes 0.75 + 0.25 * tanh(1),
    // about 0.94.
    constexpr float straight = 0.75f;
    const float size = std::abs(v);
    return size <= straight ? v : std::copysign(straight + (1 - straight) * std::tanh((size - straight) / (1 - straight)), v);
}

}  // namespace

Mixer& Mixer::Get() {
    static auto* mixer = new Mixer;  // never destroyed: nodes may end after it
    return *mixer;
}

Mixer::Voice* Mixer::Find(VoiceNumber number) const {
    const auto found = std::ranges::find(voices, number, &Voice::number);
    return found == voices.end() ? nullptr : &*found;
}

VoiceNumber Mixer::Play(Sound& sound, float volume, bool isLoop) {
    // Made before the lock is taken: the first play of a short sound unpacks it, and the mixing
    // thread should not wait for that.
    auto reader = std::make_unique<SoundReader>(sound.GetData());
    const std::lock_guard hold(mutex);
    if (voices.size() >= mostVoices) {
        // New voices go to the back, so the first one that doesn't loop is the oldest. If all of
        // them loop, none is removed.
        const auto oldest = std::ranges::find(voices, false, &Voice::isLoop);
        if (oldest != voices.end()) voices.erase(oldest);
    }
    voices.push_back({.number = ++last, .reader = std::move(reader), .volume = volume, .heard = volume, .isLoop = isLoop});
    return last;
}

void Mixer::Set(VoiceNumber number, float volume, bool isLoop) {
    const std::lock_guard hold(mutex);
    if (Voice* voice = Find(number); voice && !voice->isEnding) {
        voice->volume = volume;
        voice->isLoop = isLoop;
    }
}

void Mixer::Stop(VoiceNumber number) {
    const std::lock_guard hold(mutex);
    if (Voice* voice = Find(number)) {
        // The voice stays in the list for one more block, in which it fades to 0; cutting it off
        // at once could click.
        voice->volume = 0;
        voice->isEnding = true;
    }
}

bool Mixer::IsPlaying(VoiceNumber number) const {
    const std::lock_guard hold(mutex);
    const Voice* voice = Find(number);
    return voice && !voice->isEnding;
}

bool Mixer::AddVoice(Voice& voice, float* stereo, int frames) {
    float own[blockFrames * 2];
    int count = voice.reader->Read(own, frames);
    // A short loop may fit several times into a block: 100 frames fill 256 as 100, 100 and 56. If
    // nothing can be read even after Rewind, the loop has to end or it would spin forever.
    for (bool isStuck = false; count < frames && voice.isLoop && !isStuck;) {
        voice.reader->Rewind();
        const int more = voice.reader->Read(own + count * 2, frames - count);
        isStuck = more == 0;
        count += more;
    }
    const float change = (voice.volume - voice.heard) / float(frames);  // in steps too small to be heard
    for (int i = 0; i < count; ++i) {
        voice.heard += change;
        stereo[i * 2] += own[i * 2] * voice.heard;
        stereo[i * 2 + 1] += own[i * 2 + 1] * voice.heard;
    }
    voice.heard = voice.volume;
    return count == frames && !voice.isEnding;
}

void Mixer::Mix(float* stereo, int frames) {
    std::fill_n(stereo, frames * 2, 0.f);
    {
        const std::lock_guard hold(mutex);
        for (int done = 0; done < frames; done += blockFrames) {
            const int count = std::min(blockFrames, frames - done);
            voices.remove_if([&](Voice& voice) { return !AddVoice(voice, stereo + done * 2, count); });
        }
    }
    std::transform(stereo, stereo + frames * 2, stereo, Bend);
}

void Mixer::RunSilently(double seconds) {
    if (thread.joinable()) return;
    float unheard[blockFrames * 2];
    // The remainder is kept for the next call: 1/60 s is 735 frames, so two blocks are mixed and
    // 223 frames stay owed.
    for (owed += seconds * Sound::rate; owed >= blockFrames; owed -= blockFrames) Mix(unheard, blockFrames);
}

void Mixer::Open() {
    if (!thread.joinable()) thread = std::jthread([this](std::stop_token stop) { Work(std::move(stop)); });
}
void Mixer::Close() { thread = {}; }

void Mixer::Work(std::stop_token stop) {
    SoundDevice device;
    float block[blockFrames * 2];
    while (!stop.stop_requested())
        if (device.WantsMore()) {
            Mix(block, blockFrames);
            device.Write(block, blockFrames);
        }
}

}  // namespace engine
