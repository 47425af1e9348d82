// The contents of content/sounds/: instruments, effects, and songs with their phrases and parts.
// docs/sounds.md describes the format.
#pragma once
#include <map>
#include <string>

#include "builder/Fault.h"
#include "builder/model/LineReader.h"
#include "builder/sound/Layer.h"
#include "builder/sound/Room.h"

namespace builder {

struct Instrument {
    std::vector<Layer> layers;
    float strum = 0;  // seconds between the notes of a chord

    Wave Play(const Note&) const;
};

// An instrument that plays a sequence of notes in an effect.
struct Run {
    const Instrument* instrument = nullptr;
    std::vector<float> pitches;
    float at = 0, every = 0.1f, length = 0.2f, gain = 1;
};

struct Effect {
    Instrument own;
    std::vector<Run> runs;
    Room room;
    float loud = 0;  // decibels more or less than other effects
    int takes = 1;   // the number of slightly different versions
    float loop = 0;  // seconds after which it repeats; its fading end overlaps the beginning. 0: it doesn't repeat
};

struct PhraseNote {
    double beat = 0, length = 0;  // in beats from the beginning
    std::vector<float> pitches;   // several are a chord
    float strength = 1;
};
struct Phrase {
    std::vector<PhraseNote> notes;
    int bars = 0;
};

// An instrument that plays a phrase again and again in a part.
struct Track {
    const Instrument* instrument = nullptr;
    const Phrase* phrase = nullptr;
    float gain = 1, pan = 0;
    int up = 0;            // half tones
    int from = 0, to = 0;  // bars
};
struct SongPart {
    std::vector<Track> tracks;
    int bars = 8, tail = 0;
    bool isLoop = false;  // its fading end overlaps the beginning
};
struct Song {
    float tempo = 120, swing = 0, loud = 0;
    Room room;
    std::map<std::string, std::vector<float>> chords;  // by their names in phrases
    std::map<std::string, Phrase> phrases;
    std::map<std::string, SongPart> parts;
};

class SoundBook {
public:
    // Adds the texts in any order; Finish() reads them and throws Faults with all that is wrong.
    void Add(const std::string& file, const std::string& text);
    void Finish();

    std::map<std::string, Instrument> instruments;
    std::map<std::string, Effect> effects;
    std::map<std::string, Song> songs;

private:
    struct Line {
        std::string file;
        int number = 0;
        std::vector<std::string> words;
    };
    struct Block {
        Line head;
        std::vector<Line> lines;
        std::string song;  // that a phrase or part belongs to
    };

    template <class F> void Try(const Line&, F read);
    void ReadInstrument(const Block&);
    void ReadEffect(const Block&);
    void ReadSong(const Block&);
    void ReadPhrase(const Block&);
    void ReadPart(const Block&);
    Run ReadRun(LineReader&) const;
    Track ReadTrack(const Song&, const SongPart&, LineReader&) const;
    const Instrument& FindInstrument(const std::string& name) const;

    std::vector<Block> blocks;
    std::vector<Fault> faults;
};

}  // namespace builder
