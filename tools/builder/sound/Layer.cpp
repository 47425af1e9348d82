/*
 * Renders one layer of a sound for a note. Play makes the raw wave with PlayTone, or PlayString
 * for a plucked string, then Shape roughens it, filters it and gives it its rise and fall, and
 * last it is placed in time and between the sides. Pitch and filters follow a Glide by the share
 * of the wave that has passed, while attack, fall and release go by seconds.
 */
#include "builder/sound/Layer.h"

#include <algorithm>
#include <cmath>

#include "builder/sound/Filter.h"

namespace builder {
namespace {

constexpr float turn = 6.2831853f;

// The same noise in every build.
class Noise {
public:
    float Next() {
        state = state * 1664525 + 1013904223;
        return float(std::int32_t(state)) / 2147483648.f;
    }

private:
    std::uint32_t state = 20261222;
};

// Smooths a jump of the wave, which would otherwise cause aliasing.
float Round(float phase, float step) {
    // Phase and step are in periods, and only one step on each side of the jump is changed. A saw
    // at phase 0 gives -1 - (-1) = 0, the middle of its jump.
    if (phase < step) {
        phase /= step;
        return phase + phase - phase * phase - 1;
    }
    if (phase > 1 - step) {
        phase = (phase - 1) / step;
        return phase * phase + phase + phase + 1;
    }
    return 0;
}

float WaveAt(Layer::Source source, float phase, float step) {
    switch (source) {
        case Layer::Source::triangle: return 1 - 4 * std::abs(phase - 0.5f);
        case Layer::Source::saw: return 2 * phase - 1 - Round(phase, step);
        case Layer::Source::square: return (phase < 0.5f ? 1.f : -1.f) + Round(phase, step) - Round(std::fmod(phase + 0.5f, 1.f), step);
        default: return std::sin(phase * turn);
    }
}

}  // namespace

float Glide::At(float share) const {
    // Without values the factor is 1, which leaves the note's pitch as it is.
    if (values.size() < 2) return values.empty() ? 1 : values[0];
    const float at = std::clamp(share, 0.f, 1.f) * float(values.size() - 1);
    const std::size_t i = std::min(std::size_t(at), values.size() - 2);
    // From 100 to 400, half way gives 200, not 250. The values must not be 0, since they are
    // divided.
    return values[i] * std::pow(values[i + 1] / values[i], at - float(i));
}

float Layer::PitchAt(const Note& note, float share, float time) const {
    const float hertz = pitch.At(share) * (isFixed ? 1 : note.pitch);
    // The wobble grows to its full depth over the first 0.2 seconds; the 12 turns half tones into
    // octaves.
    return wobbleDepth > 0 ? hertz * std::exp2(std::sin(time * turn * wobbleRate) * wobbleDepth * std::min(time * 5, 1.f) / 12) : hertz;
}

void Layer::PlayTone(Wave& wave, const Note& note, float detune, float left, float right) const {
    const std::size_t frames = wave.Frames();
    Noise noise;
    float phase = 0, ringPhase = 0;
    for (std::size_t i = 0; i < frames; ++i) {
        // The cap keeps the two zones that Round smooths from overlapping.
        const float time = float(i) / soundRate, step = std::min(PitchAt(note, float(i) / float(frames), time) * detune / soundRate, 0.45f);
        float value;
        if (source == Source::noise) {
            value = noise.Next();
        } else {
            float bend = 0;
            if (ringDepth > 0) {
                // exp(-6.9) is about 0.001, so after ringFall seconds the bend is practically
                // gone.
                bend = std::sin(ringPhase * turn) * ringDepth / turn * (ringFall > 0 ? std::exp(-6.9f * time / ringFall) : 1);
                ringPhase = std::fmod(ringPhase + step * ringRatio, 1.f);
            }
            const float bent = phase + bend;
            // floor also brings a negative phase into range: -0.2 becomes 0.8, where fmod would
            // keep the sign.
            value = WaveAt(source, bent - std::floor(bent), step);
            // Adding up steps keeps the wave unbroken while the pitch changes.
            phase = std::fmod(phase + step, 1.f);
        }
        wave.Left(i) += value * left;
        wave.Right(i) += value * right;
    }
}

// A burst of noise repeats in a loop as long as one period of the tone, and is smoothed each time.
void Layer::PlayString(Wave& wave, const Note& note) const {
    // The averaging below delays by half a sample, which is taken off here. The ring holds the
    // whole samples and the tune filter adds the rest: for 100.3 the ring has 100 and tune is 0.7
    // / 1.3 = 0.54.
    const float period = float(soundRate) / PitchAt(note, 0, 0) - 0.5f;
    const auto whole = std::size_t(period);
    const float part = period - float(whole), tune = (1 - part) / (1 + part);
    std::vector<float> ring(std::max<std::size_t>(whole, 2));
    Noise noise;
    Filter soft;
    soft.Set(low.IsSet() ? low.values[0] : 6000);
    for (float& value : ring) value = soft.Low(noise.Next());
    // The loss for one trip round the loop, chosen so that about a thousandth is left after fall
    // seconds.
    const float back = std::exp(-6.9f * period / soundRate / std::max(fall, 0.05f));
    float last = 0, lastIn = 0, lastOut = 0;
    for (std::size_t i = 0, at = 0; i < wave.Frames(); ++i, at = (at + 1) % ring.size()) {
        const float now = ring[at], mean = (now + last) * 0.5f * back;
        last = now;
        lastOut = tune * (mean - lastOut) + lastIn;
        lastIn = mean;
        ring[at] = lastOut;
        wave.Left(i) = wave.Right(i) = now * 2;
    }
}

void Layer::Shape(Wave& wave, float held) const {
    const std::size_t frames = wave.Frames();
    for (std::size_t side = 0; side < 2; ++side) {
        Filter below, above;
        for (std::size_t i = 0; i < frames; ++i) {
            const float time = float(i) / soundRate, share = float(i) / float(frames);
            float& value = wave.samples[i * 2 + side];
            // The coefficients need a tangent, so they are renewed only every 16 frames.
            if (i % 16 == 0) {
                if (low.IsSet()) below.Set(low.At(share));
                if (high.IsSet()) above.Set(high.At(share));
            }
            // A value of 1 stays 1 while quiet ones are lifted: with drive 1, 0.2 becomes 0.76. It
            // comes before the level, so the roughness does not fade with the sound.
            if (drive > 0) value = std::tanh(value * (1 + drive * 4)) / std::tanh(1 + drive * 4);
            if (low.IsSet()) value = below.Low(value);
            if (high.IsSet()) value = above.High(value);
            float level = attack > 0 ? std::min(time / attack, 1.f) : 1;
            // A string already dies away in its own loop.
            if (fall > 0 && source != Source::string) level *= std::exp(-6.9f * std::max(time - attack, 0.f) / fall);
            if (time > held) level *= std::max(1 - (time - held) / release, 0.f);
            value *= level;
        }
    }
}

Wave Layer::Play(const Note& note) const {
    const float held = length > 0 ? length : note.length;
    Wave wave(std::size_t((held + release) * soundRate));
    if (source == Source::string) PlayString(wave, note);
    else if (spread > 0) {
        // 1200 hundredths make an octave. The higher twin leans left, the lower one right.
        const float detune = std::exp2(spread / 1200);
        PlayTone(wave, note, detune, 0.8f, 0.3f);
        PlayTone(wave, note, 1 / detune, 0.3f, 0.8f);
    } else {
        PlayTone(wave, note, 1, 1, 1);
    }
    Shape(wave, held);
    Wave placed;
    // Moved only after shaping, so that attack and fall count from the layer's own beginning.
    placed.Add(wave, std::size_t(at * soundRate), gain * note.strength, pan);
    return placed;
}

}  // namespace builder
