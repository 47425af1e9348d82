// A stretch of stereo sound while it is being made.
#pragma once
#include <cstddef>
#include <vector>

namespace builder {

inline constexpr int soundRate = 44100;

class Wave {
public:
    Wave() = default;
    explicit Wave(std::size_t frames) : samples(frames * 2) {}

    std::size_t Frames() const { return samples.size() / 2; }
    float& Left(std::size_t i) { return samples[i * 2]; }
    float& Right(std::size_t i) { return samples[i * 2 + 1]; }

    // Adds the other one to this from that frame on, and grows when needed. Pan goes from -1 (left) to 1 (right).
    void Add(const Wave& other, std::size_t from, float gain = 1, float pan = 0);
    void Scale(float gain);
    // Adds the part beyond this length to the beginning, so that the sound can repeat without a seam.
    void WrapAt(std::size_t frames);
    // Played faster, and higher by as much.
    Wave Faster(float factor) const;
    void FadeEnd(double seconds);
    void CutSilentEnd();

    float Peak() const;
    // How loud the loudest stretch of that length seems to people, in decibels below full scale.
    double Loudness(double seconds) const;
    // Keeps peaks below the level, with a gain that drops before a peak and recovers slowly.
    void Limit(float level);

    std::vector<float> samples;  // left and right in turn
};

}  // namespace builder
