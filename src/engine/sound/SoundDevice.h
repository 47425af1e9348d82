// The sound device of this machine. If it is missing or unplugged, sound is consumed at the same speed and dropped, until
// there is a device again.
#pragma once
#include <chrono>
#include <cstdint>

namespace engine {

class SoundDevice {
public:
    SoundDevice();
    ~SoundDevice();

    // When enough is buffered, it waits a little and returns false.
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
