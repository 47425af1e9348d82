// One layer of an instrument or an effect: a tone, a noise or a plucked string, and how it begins, moves and dies away.
#pragma once
#include <cstdint>
#include <vector>

#include "builder/sound/Wave.h"

namespace builder {

// A value that changes while the layer sounds, passing through all of these.
struct Glide {
    std::vector<float> values;

    bool IsSet() const { return !values.empty(); }
    float At(float share) const;  // changes by equal factors, which sounds even
};

struct Note {
    float pitch = 440;     // hertz
    float length = 0.2f;   // seconds until its release
    float strength = 1;
};

struct Layer {
    enum class Source : std::uint8_t { sine, triangle, square, saw, noise, string };

    Source source = Source::sine;
    Glide pitch;              // factors of the note's pitch, or hertz when isFixed
    bool isFixed = false;
    float at = 0;             // seconds after the beginning of the note
    float length = 0;         // 0: as long as the note
    float attack = 0.002f, release = 0.03f;
    float fall = 0;           // seconds until it has died away by itself; 0: it stays
    float gain = 1, pan = 0;
    float wobbleRate = 0, wobbleDepth = 0;             // vibrato, in half tones
    float ringRatio = 0, ringDepth = 0, ringFall = 0;  // a second tone bends the first: bells and metal
    Glide low, high;          // hertz; only frequencies below `low` and above `high` are heard
    float drive = 0;          // 0 clean, 1 and more rough
    float spread = 0;         // detunes a twin on each side, in hundredths of a half tone

    Wave Play(const Note&) const;

private:
    void PlayTone(Wave&, const Note&, float detune, float left, float right) const;
    void PlayString(Wave&, const Note&) const;
    void Shape(Wave&, float held) const;
    float PitchAt(const Note&, float share, float time) const;
};

}  // namespace builder
