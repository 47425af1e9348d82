// What plays the sound on this machine. One that is missing or was pulled out takes the sound just as fast and drops it;
// when there is one again, it is used.
#pragma once
#include <chrono>
#include <cstdint>

namespace engine {

class SoundDevice {
public:
    SoundDevice();
    ~SoundDevice();

    // Waits a little when there is enough for now; then it is false.
    bool WantsMore();
    void Write(const float* stereo, int frames);

private:
    using Clock = std::chrono::steady_clock;
    void Open();
    void Close();

    std::uint32_t device = 0;  // 0 is none
    bool hasSystem = false;
    Clock::time_point nextTry, silentSince;
    std::int64_t silentFrames = 0;
};

}  // namespace engine
