/*
 * Mixes, stretches, trims and measures stereo sound. The methods work on one list of samples in
 * which left and right alternate, so each keeps its length even and steps by whole frames. Those
 * that change the length, such as Add(), WrapAt() and CutSilentEnd(), change the wave itself,
 * while Faster() returns a new one.
 */
#include "builder/sound/Wave.h"

#include <algorithm>
#include <cmath>

#include "builder/sound/Filter.h"

namespace builder {

void Wave::Add(const Wave& other, std::size_t from, float gain, float pan) {
    if (samples.size() < from * 2 + other.samples.size()) samples.resize(from * 2 + other.samples.size());
    // Pan only lowers the far side: at 0.5 the left gets half the gain and the right all of it.
    const float left = gain * std::min(1 - pan, 1.f), right = gain * std::min(1 + pan, 1.f);
    for (std::size_t i = 0; i < other.samples.size(); i += 2) {
        samples[from * 2 + i] += other.samples[i] * left;
        samples[from * 2 + i + 1] += other.samples[i + 1] * right;
    }
}

void Wave::Scale(float gain) {
    for (float& s : samples) s *= gain;
}

void Wave::WrapAt(std::size_t frames) {
    const std::size_t length = frames * 2;
    // The length is even, so left stays on left. A tail longer than the sound wraps several times,
    // and a shorter sound is filled with silence. frames must be above 0.
    for (std::size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
}

Wave Wave::Faster(float factor) const {
    Wave other(std::size_t(float(Frames()) / factor));
    for (std::size_t i = 0; i < other.Frames(); ++i) {
        // With factor 1.5, frame 3 is read at 4.5, halfway between frames 4 and 5. The frame after
        // is held at the last one, so the end doesn't read beyond the samples.
        const double at = double(i) * factor;
        const std::size_t from = std::size_t(at), to = std::min(from + 1, Frames() - 1);
        const auto share = float(at - double(from));
        for (std::size_t side = 0; side < 2; ++side)
            other.samples[i * 2 + side] = samples[from * 2 + side] * (1 - share) + samples[to * 2 + side] * share;
    }
    return other;
}

void Wave::FadeEnd(double seconds) {
    const std::size_t count = std::min(std::size_t(seconds * soundRate), Frames());
    // Counts from the end: the last frame becomes 0.
    for (std::size_t i = 0; i < count; ++i)
        for (std::size_t side = 0; side < 2; ++side) samples[samples.size() - 1 - i * 2 - side] *= float(i) / float(count);
}

void Wave::CutSilentEnd() {
    std::size_t end = samples.size();
    while (end > 2 && std::abs(samples[end - 1]) < 0.0006f) --end;
    // Rounds up to a whole frame, so 7 samples become 8.
    samples.resize((end + 1) / 2 * 2);
    FadeEnd(0.01);
}

float Wave::Peak() const {
    float peak = 0;
    for (const float s : samples) peak = std::max(peak, std::abs(s));
    return peak;
}

// Low frequencies count less and those above 1,600 Hz more, as people hear them.
double Wave::Loudness(double seconds) const {
    std::vector<double> power(Frames());
    for (std::size_t side = 0; side < 2; ++side) {
        Filter deep, middle;
        deep.Set(90);
        middle.Set(1600);
        for (std::size_t i = 0; i < power.size(); ++i) {
            const float clear = deep.High(samples[i * 2 + side]), heard = clear + 0.58f * middle.High(clear);
            power[i] += double(heard) * heard;
        }
    }
    const auto window = std::size_t(seconds * soundRate);
    double now = 0, most = 1e-12;
    for (std::size_t i = 0; i < power.size(); ++i) {
        now += power[i];
        // Keeps a running sum over the window. A sound shorter than the window is still divided by
        // all of it and so counts as quieter.
        if (i >= window) now -= power[i - window];
        most = std::max(most, now);
    }
    return 10 * std::log10(most / double(window) / 2);
}

void Wave::Limit(float level) {
    constexpr std::size_t ahead = soundRate / 400;  // 2.5 ms
    const std::size_t frames = Frames();
    std::vector<float> gains(frames + ahead, 1.f);
    for (std::size_t i = 0; i < frames; ++i) {
        const float peak = std::max(std::abs(samples[i * 2]), std::abs(samples[i * 2 + 1]));
        // Asks for the lower gain already 110 frames before the peak, to give the gain time to get
        // there.
        if (peak > level)
            for (std::size_t k = i >= ahead ? i - ahead : 0; k <= i; ++k) gains[k] = std::min(gains[k], level / peak);
    }
    float gain = 1;
    for (std::size_t i = 0; i < frames; ++i) {
        // Falls by 8% of the distance in each frame, nearly all of it within the 110 frames, and
        // rises by 0.02%, which takes some tenths of a second. The clamp catches what is left.
        gain = gains[i] < gain ? gain + (gains[i] - gain) * 0.08f : gain + (gains[i] - gain) * 0.0002f;
        for (const std::size_t k : {i * 2, i * 2 + 1}) samples[k] = std::clamp(samples[k] * gain, -level, level);
    }
}

}  // namespace builder
