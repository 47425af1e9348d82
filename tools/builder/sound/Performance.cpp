#include "builder/sound/Performance.h"

#include <cmath>

namespace builder {
namespace {

constexpr double effectLoudness = -17;  // decibels below full scale, of the loudest stretch
constexpr float highestPeak = 0.89f;                        // leaves room for what packing adds

float GainOf(double decibels) { return float(std::pow(10, decibels / 20)); }

// Phrases repeat, and so do their notes: each different note is rendered once and reused.
class Band {
public:
    Band(const Song& s, const SongPart& p) : song(s), part(p) {}

    Wave Play() {
        Wave wave(FrameAt(part.bars * 4));
        for (const Track& track : part.tracks)
            for (int bar = track.from; bar < track.to; bar += track.phrase->bars)
                for (const PhraseNote& note : track.phrase->notes)
                    if (bar * 4 + note.beat < track.to * 4) PlayNote(wave, track, bar * 4 + note.beat, note);
        return wave;
    }
    std::size_t FrameAt(double beat) const { return std::size_t(std::llround(beat * 60 / song.tempo * soundRate)); }

private:
    // The second half of each beat comes a little late.
    double Swung(double beat) const {
        const double whole = std::floor(beat), rest = beat - whole, middle = 0.5 * (1 + song.swing);
        return whole + (rest < 0.5 ? rest * 2 * middle : middle + (rest - 0.5) * 2 * (1 - middle));
    }

    void PlayNote(Wave& wave, const Track& track, double beat, const PhraseNote& note) {
        const std::size_t from = FrameAt(Swung(beat)), length = FrameAt(Swung(beat + note.length)) - from;
        // Notes differ slightly in strength, and their timing by a few milliseconds, as with real players.
        const float touch = 0.94f + 0.06f * float(std::sin(beat * 12.9898 + note.pitches[0]));
        std::size_t late = std::size_t(0.005 * (1 + std::sin(beat * 78.233 + note.pitches[0] + track.pan * 40)) * soundRate);
        for (const float pitch : note.pitches) {
            const float hertz = pitch * std::exp2(float(track.up) / 12);
            wave.Add(Sounded(*track.instrument, hertz, length), from + late, note.strength * touch * track.gain, track.pan);
            late += std::size_t(track.instrument->strum * soundRate);
        }
    }

    const Wave& Sounded(const Instrument& instrument, float hertz, std::size_t length) {
        length = (length + 255) / 256 * 256;
        Wave& wave = played[{&instrument, hertz, length}];
        if (wave.samples.empty()) wave = instrument.Play({.pitch = hertz, .length = float(length) / soundRate});
        return wave;
    }

    const Song& song;
    const SongPart& part;
    std::map<std::tuple<const Instrument*, float, std::size_t>, Wave> played;
};

}  // namespace

Wave Perform(const Effect& effect, int take) {
    Wave wave = effect.own.Play({});
    for (const Run& run : effect.runs)
        for (std::size_t i = 0; i < run.pitches.size(); ++i)
            wave.Add(run.instrument->Play({.pitch = run.pitches[i], .length = run.length}),
                     std::size_t((run.at + run.every * float(i)) * soundRate), run.gain);
    // Higher and lower in turn: 1, 1.07, 0.94, 1.14, 0.88 ..
    if (take > 0) wave = wave.Faster(std::pow(1.07f, float((take + 1) / 2) * (take % 2 ? 1.f : -1.f)));
    effect.room.Apply(wave);
    if (effect.loop > 0) wave.WrapAt(std::size_t(effect.loop * soundRate));
    wave.Scale(GainOf(effectLoudness + effect.loud - wave.Loudness(0.2)));
    wave.Limit(highestPeak);
    if (effect.loop == 0) wave.CutSilentEnd();
    return wave;
}

// All parts of a song have the same gain, so that the quiet ones stay quiet.
Wave Perform(const Song& song, const SongPart& part) {
    Band band(song, part);
    Wave wave = band.Play();
    song.room.Apply(wave);
    if (part.isLoop) {
        wave.WrapAt(band.FrameAt(part.bars * 4));
    } else {
        wave.samples.resize(band.FrameAt((part.bars + part.tail) * 4) * 2);
        wave.FadeEnd(part.tail > 0 ? 0.5 : 0.005);
    }
    wave.Scale(GainOf(song.loud));
    wave.Limit(highestPeak);
    return wave;
}

}  // namespace builder
