/*
 * Turns the text of sound files into instruments, effects and songs. Add() cuts each text into
 * blocks, a head line with the lines below it, and Finish() hands them to one reader for each
 * kind, instruments first and parts last. The readers work through Try(), which turns a BadLine
 * into a fault with its file and line, so that reading goes on and Finish() can throw the faults
 * together. Runs and tracks point into the maps of the book, so what they name must be entered
 * before them and stay there.
 */
#include "builder/sound/SoundBook.h"

#include <cmath>
#include <set>
#include <sstream>

namespace builder {
namespace {

// "A4" is 440 hertz; "#" and "b" move by a half tone.
float PitchOf(const std::string& note) {
    // Half tones from the A of the same octave. Octaves begin at C, so C to G lie below their A
    // and B lies above it.
    static const std::map<char, int> steps = {{'C', -9}, {'D', -7}, {'E', -5}, {'F', -4}, {'G', -2}, {'A', 0}, {'B', 2}};
    const auto step = steps.find(note.empty() ? ' ' : note[0]);
    const bool isMoved = note.size() == 3 && (note[1] == '#' || note[1] == 'b');
    // An empty note fails the first test, which keeps back() from being called on it. The length
    // test refuses anything between the letter and the octave but one "#" or "b".
    if (step == steps.end() || note.size() != (isMoved ? 3u : 2u) || note.back() < '0' || note.back() > '8')
        throw BadLine("no note " + note);
    // "C5" gives -9 + 0 + 12 = 3 half tones above A4, about 523 hertz; "Bb3" gives 2 - 1 - 12 =
    // -11, about 233 hertz.
    const int half = step->second + (isMoved ? (note[1] == '#' ? 1 : -1) : 0) + (note.back() - '4') * 12;
    return 440 * std::exp2(float(half) / 12);
}

// "G4" or "D4+G4+B4".
std::vector<float> PitchesOf(const std::string& word) {
    std::vector<float> pitches;
    for (std::size_t from = 0; from < word.size();) {
        // Without a further "+", find() gives npos and min() turns that into the end of the word.
        // For "D4+G4" the pieces are 0 to 2 and 3 to 5, and then from is 6 and the loop ends.
        const std::size_t end = std::min(word.find('+', from), word.size());
        pitches.push_back(PitchOf(word.substr(from, end - from)));
        from = end + 1;
    }
    return pitches;
}

// Looks at the first letter only. A misspelled note such as "A9" still counts as one, so that
// PitchOf() refuses it by name.
bool IsNote(const std::string& word) { return !word.empty() && word[0] >= 'A' && word[0] <= 'G'; }

// Notes and hertz up to the next other word.
std::vector<float> ReadPitches(LineReader& words) {
    // Numbers and notes may alternate, and the pitches keep the order in which they are written.
    std::vector<float> pitches = words.Numbers();
    while (IsNote(words.Peek())) {
        pitches.push_back(PitchOf(words.Word("a note")));
        const auto more = words.Numbers();
        pitches.insert(pitches.end(), more.begin(), more.end());
    }
    if (pitches.empty()) throw BadLine("expected notes or hertz");
    return pitches;
}

Glide ReadGlide(LineReader& words) {
    Glide glide{words.Numbers()};
    if (glide.values.empty()) throw BadLine("expected numbers");
    // Zero and negative values are refused here for pitch, low and high alike, since all three are
    // read as a Glide.
    for (const float value : glide.values)
        if (value <= 0) throw BadLine("expected numbers above 0");
    return glide;
}

Room ReadRoom(LineReader& words) {
    Room room{.share = words.Number("the share of the echo")};
    room.size = words.Number("the size of the room");
    // The limits keep the feedback in Room::Apply() between 0.70 and 0.95, where the echo dies
    // away.
    if (room.size < 0 || room.size > 1) throw BadLine("the size of a room goes from 0 to 1");
    return room;
}

const std::map<std::string, Layer::Source> sources = {{"sine", Layer::Source::sine},     {"triangle", Layer::Source::triangle},
                                                      {"square", Layer::Source::square}, {"saw", Layer::Source::saw},
                                                      {"noise", Layer::Source::noise},   {"string", Layer::Source::string}};

void ReadOption(Layer& layer, LineReader& words) {
    // Options that are a single number need only a row here: the pointer to member says which
    // field of the layer receives it.
    static const std::map<std::string, float Layer::*> numbers = {
        {"at", &Layer::at},     {"for", &Layer::length}, {"attack", &Layer::attack}, {"release", &Layer::release}, {"fall", &Layer::fall},
        {"gain", &Layer::gain}, {"pan", &Layer::pan},    {"drive", &Layer::drive},   {"spread", &Layer::spread}};
    const std::string option = words.Word("an option");
    if (const auto number = numbers.find(option); number != numbers.end()) {
        layer.*number->second = words.Number("a number");
    } else if (option == "pitch") {
        layer.pitch = ReadGlide(words);
    } else if (option == "hertz") {
        layer.pitch = {ReadPitches(words)};
        // Marks the pitch as given in hertz instead of relative to a note. ReadEffect() relies on
        // it to tell the two apart.
        layer.isFixed = true;
    } else if (option == "low") {
        layer.low = ReadGlide(words);
    } else if (option == "high") {
        layer.high = ReadGlide(words);
    } else if (option == "wobble") {
        layer.wobbleRate = words.Number("how often in a second");
        layer.wobbleDepth = words.Number("how far, in half tones");
    } else if (option == "ring") {
        layer.ringRatio = words.Number("the pitch of the second tone");
        layer.ringDepth = words.Number("how strongly it bends");
        // The third number may be left out, and then ringFall keeps its default.
        if (const auto fall = words.Numbers(); !fall.empty()) layer.ringFall = fall[0];
    } else {
        throw BadLine("no option " + option);
    }
}

Layer ReadLayer(LineReader& words) {
    const std::string name = words.Word("a layer");
    const auto source = sources.find(name);
    if (source == sources.end()) throw BadLine("no layer " + name + "; there are sine triangle square saw noise string");
    Layer layer{.source = source->second};
    while (!words.AtEnd()) ReadOption(layer, words);
    // Checked once all options are read, as they come in any order. An attack of 0 is allowed, but
    // a release of 0 is not.
    if (layer.at < 0 || layer.length < 0 || layer.attack < 0 || layer.release <= 0) throw BadLine("a time below 0");
    return layer;
}

// The words of a bar divide it evenly.
void AddBar(Phrase& phrase, const std::vector<std::string>& bar, const Song& song) {
    // A bar has four beats however many words it holds. Three words in the second bar, where
    // phrase.bars is still 1, last 4/3 beats each and begin at beats 4, 5.33 and 6.67.
    for (std::size_t i = 0; i < bar.size(); ++i) {
        const double length = 4.0 / double(bar.size()), beat = phrase.bars * 4 + double(i) * length;
        std::string word = bar[i];
        if (word == ".") continue;
        if (word == "-") {
            // Stretches the last note to the end of this word's place. In "C4 - . E4" each place
            // is one beat, so C4 gets 1 + 1 - 0 = 2 beats. It works across bars too, because the
            // notes of the whole phrase are in one list, and does nothing before the first note.
            if (!phrase.notes.empty()) phrase.notes.back().length = beat + length - phrase.notes.back().beat;
            continue;
        }
        PhraseNote note{.beat = beat, .length = length, .pitches = {}, .strength = 1};
        // The marks for loud and soft come off before the word is looked up, so "Am!" finds the
        // chord "Am".
        if (word.back() == '!') {
            note.strength = 1.35f;
            word.pop_back();
        }
        if (word.back() == '?') {
            note.strength = 0.6f;
            word.pop_back();
        }
        const auto chord = song.chords.find(word);
        // A chord of the song wins over a note of the same name, and "x" over both. "x" stands for
        // a hit without a pitch of its own and is given 440 hertz, the same as A4.
        note.pitches = word == "x" ? std::vector<float>{440} : chord != song.chords.end() ? chord->second : PitchesOf(word);
        phrase.notes.push_back(std::move(note));
    }
    // A bar without words takes no time. That lets a line begin or end with "|" without adding a
    // silent bar; a bar of rest has to be written with ".".
    phrase.bars += bar.empty() ? 0 : 1;
}

}  // namespace

Wave Instrument::Play(const Note& note) const {
    Wave wave;
    // All layers start at frame 0 and the wave grows to the longest of them. The delay in a
    // layer's own "at" is left to Layer::Play().
    for (const Layer& layer : layers) wave.Add(layer.Play(note), 0);
    return wave;
}

void SoundBook::Add(const std::string& file, const std::string& text) {
    static const std::set<std::string> heads = {"instrument", "sound", "song", "phrase", "part"};
    std::istringstream in(text);
    // The current song is forgotten at the end of each text, so phrases and parts must be in the
    // same file as their song.
    std::string written, song;
    for (int number = 1; std::getline(in, written); ++number) {
        Line line{file, number, SplitWords(written)};
        if (line.words.empty()) continue;
        if (!heads.contains(line.words[0])) {
            // Without the comparison of files, loose lines at the top of a file would join the
            // last block of the file added before it.
            if (blocks.empty() || blocks.back().head.file != file)
                faults.push_back({file, number, "expected instrument, sound or song first"});
            else blocks.back().lines.push_back(std::move(line));
            continue;
        }
        // Must come before the block is made, which moves the words out of line. A song's own
        // block carries its name too, and blocks of other kinds don't change it.
        if (line.words[0] == "song") song = line.words.size() > 1 ? line.words[1] : "";
        blocks.push_back({std::move(line), {}, song});
    }
}

// Runs one reader on one line and then calls End() for what it left over. Only BadLine is caught;
// other exceptions leave Finish(). What the reader stored before it failed stays stored, which is
// harmless because the fault makes Finish() throw in the end.
template <class F> void SoundBook::Try(const Line& line, F read) {
    try {
        LineReader words(line.words);
        read(words);
        words.End();
    } catch (const BadLine& fault) {
        faults.push_back({line.file, line.number, fault.what()});
    }
}

void SoundBook::Finish() {
    using Reader = void (SoundBook::*)(const Block&);
    // Each kind may refer to those before it.
    static const std::pair<const char*, Reader> order[] = {{"instrument", &SoundBook::ReadInstrument},
                                                           {"sound", &SoundBook::ReadEffect},
                                                           {"song", &SoundBook::ReadSong},
                                                           {"phrase", &SoundBook::ReadPhrase},
                                                           {"part", &SoundBook::ReadPart}};
    // Goes through all blocks once for each kind, so the order of files and of blocks in them
    // doesn't matter: a sound in the first file may play an instrument from the last.
    for (const auto& [kind, read] : order)
        for (const Block& block : blocks)
            if (block.head.words[0] == kind) (this->*read)(block);
    if (!faults.empty()) throw Faults(std::move(faults));
}

void SoundBook::ReadInstrument(const Block& block) {
    Instrument instrument;
    std::string name;
    Try(block.head, [&](LineReader& words) {
        words.Word("instrument");
        name = words.Word("a name");
        if (words.Take("strum")) instrument.strum = words.Number("seconds");
        // Checked after the name and strum are read, and before this instrument is entered below.
        if (instruments.contains(name)) throw BadLine("a second instrument " + name);
    });
    for (const Line& line : block.lines) Try(line, [&](LineReader& words) { instrument.layers.push_back(ReadLayer(words)); });
    // Entered even when a line of it was wrong, so that sounds and tracks that name it don't add
    // faults of their own. With two of the same name, emplace() keeps the first.
    instruments.emplace(name, std::move(instrument));
}

void SoundBook::ReadEffect(const Block& block) {
    Effect effect;
    std::string name;
    Try(block.head, [&](LineReader& words) {
        words.Word("sound");
        name = words.Word("a name");
        // The options of the head are asked for one after another, so they must be written in this
        // order: loud, takes, room, loop.
        if (words.Take("loud")) effect.loud = words.Number("decibels");
        if (words.Take("takes")) effect.takes = int(words.Number("a number"));
        // Stands outside the option, which is fine because the default of 1 passes. The fraction
        // is already cut off: 9.5 counts as 9.
        if (effect.takes < 1 || effect.takes > 9) throw BadLine("there are 1 to 9 takes");
        if (words.Take("room")) effect.room = ReadRoom(words);
        if (words.Take("loop") && (effect.loop = words.Number("seconds")) <= 0) throw BadLine("a loop lasts longer than 0 seconds");
        if (effects.contains(name)) throw BadLine("a second sound " + name);
        if (block.lines.empty()) throw BadLine("a sound needs a layer");
    });
    for (const Line& line : block.lines)
        Try(line, [&](LineReader& words) {
            // Lines with "play" add a run of an instrument; the others are layers of the effect
            // itself. An effect may have both.
            if (words.Take("play")) return effect.runs.push_back(ReadRun(words));
            Layer layer = ReadLayer(words);
            // The layers of an instrument may use pitch, since a Note gives them something to be
            // relative to.
            if (layer.pitch.IsSet() && !layer.isFixed) throw BadLine("a sound has no note to follow: write hertz in place of pitch");
            effect.own.layers.push_back(std::move(layer));
        });
    effects.emplace(name, std::move(effect));
}

// Throws BadLine, so it may only be called inside Try(), where the fault gets the line that names
// the instrument.
const Instrument& SoundBook::FindInstrument(const std::string& name) const {
    const auto found = instruments.find(name);
    if (found == instruments.end()) throw BadLine("no instrument " + name);
    return found->second;
}

Run SoundBook::ReadRun(LineReader& words) const {
    // A std::map doesn't move its elements when it grows, so this pointer holds as long as the
    // book does. A copy of the book would still point into the old one.
    Run run{.instrument = &FindInstrument(words.Word("an instrument"))};
    run.pitches = ReadPitches(words);
    // The options come in any order, and a repeated one replaces the earlier value. An unknown
    // word ends the loop and is left for End() in Try().
    while (!words.AtEnd()) {
        if (words.Take("at")) run.at = words.Number("seconds");
        else if (words.Take("every")) run.every = words.Number("seconds");
        else if (words.Take("for")) run.length = words.Number("seconds");
        else if (words.Take("gain")) run.gain = words.Number("a gain");
        else break;
    }
    return run;
}

void SoundBook::ReadSong(const Block& block) {
    Song song;
    std::string name;
    Try(block.head, [&](LineReader& words) {
        words.Word("song");
        name = words.Word("a name");
        if (songs.contains(name)) throw BadLine("a second song " + name);
    });
    for (const Line& line : block.lines)
        Try(line, [&](LineReader& words) {
            // One setting for each line. When no word fits, nothing is taken and the line is left
            // for End() in Try().
            if (words.Take("tempo")) song.tempo = words.Number("beats in a minute");
            else if (words.Take("swing")) song.swing = words.Number("a share");
            else if (words.Take("loud")) song.loud = words.Number("decibels");
            else if (words.Take("room")) song.room = ReadRoom(words);
            else if (words.Take("chord")) {
                const std::string chord = words.Word("a name");
                // A chord written twice takes the later notes without a fault, unlike a second
                // song, phrase or part.
                song.chords[chord] = PitchesOf(words.Word("notes"));
            }
            if (song.tempo < 30 || song.tempo > 300) throw BadLine("a tempo goes from 30 to 300");
        });
    songs.emplace(name, std::move(song));
}

void SoundBook::ReadPhrase(const Block& block) {
    Phrase phrase;
    std::string name;
    Try(block.head, [&](LineReader& words) {
        words.Word("phrase");
        name = words.Word("a name");
        if (!songs.contains(block.song)) throw BadLine("a phrase belongs below a song");
        if (songs[block.song].phrases.contains(name)) throw BadLine("a second phrase " + name);
    });
    // When the song doesn't exist, this makes an empty one so that the bars can still be read; the
    // fault from the head keeps it from being used.
    const Song& song = songs[block.song];
    std::vector<std::string> bar;
    const auto endBar = [&] {
        AddBar(phrase, bar, song);
        bar.clear();
    };
    for (const Line& line : block.lines)
        Try(line, [&](LineReader& words) {
            // A line holds one or more bars, and its end closes the last one, so a bar can't run
            // on into the next line. "C4 E4 | G4" makes two bars: two notes of two beats, then one
            // of four.
            while (!words.AtEnd())
                if (words.Take("|")) endBar();
                else bar.push_back(words.Word("a note"));
            endBar();
        });
    if (block.lines.empty()) faults.push_back({block.head.file, block.head.number, "a phrase needs a bar"});
    songs[block.song].phrases.emplace(name, std::move(phrase));
}

void SoundBook::ReadPart(const Block& block) {
    SongPart part;
    std::string name;
    Try(block.head, [&](LineReader& words) {
        words.Word("part");
        name = words.Word("a name");
        // Read before the tracks, because ReadTrack() takes the number of bars as the default end
        // of a track.
        part.bars = int(words.Number("a number of bars"));
        if (words.Take("tail")) part.tail = int(words.Number("a number of bars"));
        part.isLoop = words.Take("loop");
        if (part.bars < 1 || part.tail < 0) throw BadLine("a part needs a bar");
        if (!songs.contains(block.song)) throw BadLine("a part belongs below a song");
        if (songs[block.song].parts.contains(name)) throw BadLine("a second part " + name);
    });
    Song& song = songs[block.song];
    for (const Line& line : block.lines) Try(line, [&](LineReader& words) { part.tracks.push_back(ReadTrack(song, part, words)); });
    song.parts.emplace(name, std::move(part));
}

Track SoundBook::ReadTrack(const Song& song, const SongPart& part, LineReader& words) const {
    // Without "from" and "to" the track plays from the first bar to the last one of the part.
    Track track{.instrument = &FindInstrument(words.Word("an instrument")), .to = part.bars};
    const std::string phrase = words.Word("a phrase");
    const auto found = song.phrases.find(phrase);
    if (found == song.phrases.end()) throw BadLine("no phrase " + phrase);
    // Points into the song's own map. The phrases are complete by now, as Finish() reads every
    // phrase before the first part.
    track.phrase = &found->second;
    while (!words.AtEnd()) {
        if (words.Take("gain")) track.gain = words.Number("a gain");
        else if (words.Take("pan")) track.pan = words.Number("a side");
        else if (words.Take("up")) track.up = int(words.Number("half tones"));
        else if (words.Take("from")) track.from = int(words.Number("a bar")) - 1;
        else if (words.Take("to")) track.to = int(words.Number("a bar"));
        else break;
    }
    return track;
}

}  // namespace builder
