/*
 * Adds an echo to a wave that holds the dry sound. Apply() mixes both sides into one quiet signal
 * and, for each side, sends it through eight combs side by side, then through four smearing delays
 * one after another. Both uses of a Delay read the oldest sample of the ring before Put()
 * overwrites it, so each needs a length above 0 and one call for each frame.
 */
#include "builder/sound/Room.h"

#include <cmath>

namespace builder {
namespace {

class Delay {
public:
    explicit Delay(std::size_t length) : ring(length) {}
    // A soft echo of an echo.
    float Comb(float in, float back) {
        const float out = ring[at];
        dull = out * 0.72f + dull * 0.28f;
        Put(in + dull * back);
        return out;
    }
    // Smears without colouring.
    float Smear(float in) {
        const float held = ring[at], out = held - in;
        Put(in + held * 0.5f);
        return out;
    }

private:
    void Put(float v) {
        ring[at] = v;
        at = (at + 1) % ring.size();
    }
    std::vector<float> ring;
    std::size_t at = 0;
    float dull = 0;
};

}  // namespace

void Room::Apply(Wave& wave) const {
    if (share <= 0) return;
    const float back = 0.70f + 0.25f * size;
    // A comb loses the factor back on each round of about 0.036 seconds, and 60 dB are a factor of
    // 1000, or 3 in log10. With size 0.5, back is 0.825 and the echo lasts about 1.3 seconds. At a
    // back of 1 it would never end, so size must stay below 1.2.
    const double lasting = 0.036 * -3 / std::log10(back);  // until it is 60 dB down
    const std::size_t dry = wave.Frames();
    wave.samples.resize((dry + std::size_t(lasting * soundRate)) * 2);
    // Taken before either side changes, or the right side would echo the echo of the left.
    std::vector<float> middle;
    for (std::size_t i = 0; i < wave.Frames(); ++i) middle.push_back((wave.Left(i) + wave.Right(i)) * 0.12f);
    for (std::size_t side = 0; side < 2; ++side) {
        std::vector<Delay> combs, smears;
        for (const std::size_t length : {1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617}) combs.emplace_back(length + side * 23);
        for (const std::size_t length : {556, 441, 341, 225}) smears.emplace_back(length + side * 23);
        for (std::size_t i = 0; i < wave.Frames(); ++i) {
            float echo = 0;
            for (Delay& comb : combs) echo += comb.Comb(middle[i], back);
            for (Delay& smear : smears) echo = smear.Smear(echo);
            wave.samples[i * 2 + side] += echo * share;
        }
    }
}

}  // namespace builder
