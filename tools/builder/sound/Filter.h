// A two-pole filter that stays stable while its frequency changes.
#pragma once
#include <algorithm>
#include <cmath>

#include "builder/sound/Wave.h"

namespace builder {

// Splits a wave into low and high parts, one sample per call. The state carries over between
// calls, so each channel needs its own filter and its samples in order; Set changes only the
// coefficients.
class Filter {
public:
    void Set(float hertz, float ring = 0.7f) {
        // Stays below half the sample rate, where the tangent would grow without bound.
        g = std::tan(3.14159265f * std::clamp(hertz, 10.f, soundRate * 0.47f) / soundRate);
        k = 1 / ring;
        a = 1 / (1 + g * (g + k));
    }
    float Low(float in) {
        Step(in);
        return low;
    }
    float High(float in) {
        Step(in);
        return in - k * band - low;
    }

private:
    void Step(float in) {
        const float v = in - second;
        band = a * (first + g * v);
        low = second + g * band;
        first = 2 * band - first;
        second = 2 * low - second;
    }
    float g = 0.1f, k = 1.4f, a = 1, first = 0, second = 0, band = 0, low = 0;
};

}  // namespace builder
