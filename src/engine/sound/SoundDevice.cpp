/*
 * Takes mixed blocks and queues them on the SDL device, or just counts them while there is none.
 * The caller asks WantsMore in a loop and calls Write when it says yes; WantsMore also sets the
 * pace, notices a lost device and looks for a new one.
 */
#include "engine/sound/SoundDevice.h"

#include <SDL.h>

#include <thread>

#include "engine/Log.h"
#include "engine/sound/Sound.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
constexpr int framesAhead = Sound::rate / 40;  // a buffer of 25 ms: short enough for the sound of a tap, long enough to bridge a delay

}  // namespace

SoundDevice::SoundDevice() : silentSince(Clock::now()) {
    hasSystem = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    // This raises the priority of the calling thread, so the object should be created on the
    // thread that mixes.
    SDL_SetThreadPriority(SDL_THREAD_PRIORITY_HIGH);
    Open();
    if (!device) LogInfo("No sound device: the game plays on without sound");
}

SoundDevice::~SoundDevice() {
    Close();
    if (hasSystem) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::Open() {
    // Set before the early return, so that a failed search too is repeated after 3 seconds at the
    // earliest.
    nextTry = Clock::now() + 3s;
    if (!hasSystem || SDL_GetNumAudioDevices(0) == 0) return;
    SDL_AudioSpec wanted{}, got{};
    wanted.freq = Sound::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, &got, 0);
    if (device) SDL_PauseAudioDevice(device, 0);
}

void SoundDevice::Close() {
    if (device) SDL_CloseAudioDevice(device);
    device = 0;
    // Time and count start again together; with an old starting time, the whole period with a
    // device would seem due at once.
    silentSince = Clock::now();
    silentFrames = 0;
}

bool SoundDevice::WantsMore() {
    if (device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) {
        LogInfo("The sound device is gone: the game plays on without sound");
        Close();
    }
    if (!device && Clock::now() >= nextTry) Open();
    const std::int64_t due = std::int64_t(std::chrono::duration<double>(Clock::now() - silentSince).count() * Sound::rate);
    // 1102 frames of two floats make 8816 bytes; below that, the queue wants another block.
    // Without a device, the clock decides: one second after the silence began, 44100 frames are
    // due.
    const bool wants = device ? SDL_GetQueuedAudioSize(device) < framesAhead * 2 * sizeof(float) : silentFrames < due;
    if (!wants) std::this_thread::sleep_for(3ms);
    return wants;
}

void SoundDevice::Write(const float* stereo, int frames) {
    if (device) SDL_QueueAudio(device, stereo, std::uint32_t(frames) * 2 * sizeof(float));
    else silentFrames += frames;
}

}  // namespace engine
