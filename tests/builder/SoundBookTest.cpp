/*
 * Builds sound books from short texts and checks what they hold and how they sound. Read adds one
 * text under a file name and then finishes the book; the tests look into its songs and phrases or
 * let Perform turn an effect or a part into a wave. Faults in a text come out of Read as an
 * exception, which the last test relies on.
 */
#include <gmock/gmock.h>

#include "builder/sound/Performance.h"

using namespace builder;

namespace {

SoundBook Read(const std::string& text) {
    SoundBook book;
    book.Add("sounds/a.txt", text);
    book.Finish();
    return book;
}

constexpr const char* band = "instrument flute\nsine pitch 1\n";

}  // namespace

TEST(SoundBook, EffectsAreEquallyLoudAndNeverClip) {
    const SoundBook book = Read(
        "sound quiet\nsine hertz 800 for .3 gain .01\nsound harsh\nnoise for .3 gain 9 drive 2\nsound soft loud -12\nsine hertz A5 for .3");
    const auto loudness = [&](const char* name) {
        const Wave wave = Perform(book.effects.at(name));
        EXPECT_LE(wave.Peak(), 0.9f) << name;
        return wave.Loudness(0.2);
    };
    EXPECT_NEAR(loudness("quiet"), loudness("harsh"), 1);
    EXPECT_NEAR(loudness("quiet") - loudness("soft"), 12, 0.5);
}

TEST(SoundBook, APartLastsItsBarsToTheFrameAndALoopHasNoSeam) {
    const SoundBook book =
        Read(std::string(band) +
             "song s\ntempo 112\nroom .2 .5\nphrase p\nA4 - C5+E5! . | x? . . -\npart once 2 tail 1\nflute p\npart round 2 loop\nflute p");
    const Song& song = book.songs.at("s");
    // A bar has 4 beats of 60 / 112 seconds, which at 44100 frames a second makes 94500 frames.
    // The tail adds a third bar to the two of the part.
    EXPECT_EQ(Perform(song, song.parts.at("once")).Frames(), 3u * 94500);
    Wave round = Perform(song, song.parts.at("round"));
    EXPECT_EQ(round.Frames(), 2u * 94500);
    const std::size_t end = round.Frames();
    EXPECT_NEAR(round.Left(0), 2 * round.Left(end - 1) - round.Left(end - 2), 0.01);  // the wave continues smoothly from its end
}

TEST(SoundBook, APhraseSharesEachBarEvenly) {
    const SoundBook book = Read("song s\nphrase p\nA4 - . C5 | D5! E5 F5");
    const Phrase& phrase = book.songs.at("s").phrases.at("p");
    ASSERT_EQ(phrase.notes.size(), 5u);
    EXPECT_EQ(phrase.notes[0].length, 2);
    // The dash lengthens A4 to two beats and the dot is a rest, so C5 begins at 3. The second bar
    // shares its 4 beats among three notes, which puts E5 at 4 + 4 / 3.
    EXPECT_EQ(phrase.notes[1].beat, 3);
    EXPECT_NEAR(phrase.notes[3].beat, 4 + 4 / 3.0, 1e-9);
    EXPECT_GT(phrase.notes[2].strength, phrase.notes[3].strength);
    EXPECT_EQ(phrase.bars, 2);
}

TEST(SoundBook, AllFaultsNameTheirLine) {
    try {
        // The text goes in without the band in front of it, so its flute is unknown too.
        Read("sound a\nsine hertz 200 volume 3\ntuba\nsound b\nsine pitch 2\nplay horn A4\nsong s\nphrase p\nH4\npart q 4\nflute p");
        FAIL();
    } catch (const Faults& faults) {
        std::vector<int> lines;
        for (const Fault& fault : faults.list) lines.push_back(fault.line);
        EXPECT_THAT(lines, testing::ElementsAre(2, 3, 5, 6, 9, 11)) << faults.what();
    }
}
