/*
 * Plays generated tones and measures what the mixer puts out, with no need for a sound device.
 * RunFrame moves the game on and lets changed settings of a source take effect, while Loudness
 * pulls samples from the mixer. After a change the tests throw away 512 frames of sound, in which
 * the old state may still be heard, and only then measure. The last tests read sound files without
 * a source.
 */
#include <gtest/gtest.h>
#include <ogg/ogg.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/files/Bytes.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/SoundWriter.h"

using namespace engine;

namespace {

Sound MakeTone(double seconds) {
    std::vector<float> samples(std::size_t(seconds * Sound::rate));
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = 0.5f * std::sin(float(i) * 0.05f);
    return Sound(WriteSound(samples, 1));
}

// Takes the root mean square over both channels, which lie interleaved, hence two samples a frame.
// A steady sine of height 0.5 gives 0.5 / √2, about 0.35.
float Loudness(int frames) {
    std::vector<float> heard(std::size_t(frames) * 2);
    Mixer::Get().Mix(heard.data(), frames);
    return std::sqrt(std::inner_product(heard.begin(), heard.end(), heard.begin(), 0.f) / float(heard.size()));
}

class SoundTest : public testing::Test {
protected:
    SoundTest() {
        World::Get().Reset();
        StartSound();
        source = CreateNode("speaker")->Add<SoundSource>();
    }
    ~SoundTest() override { World::Get().Reset(); }
    SoundSource* source;
};

}  // namespace

TEST_F(SoundTest, SoundsRunOnAndEndOnTimeWithoutADeviceAndWhileTheGameStandsStill) {
    Sound tone = MakeTone(0.5);
    EXPECT_DOUBLE_EQ(tone.GetLength(), 0.5);
    source->PlayOnce(&tone);
    SetSpeed(0);
    // After 0.4 s the tone of 0.5 s still plays, after 0.6 s it is over; at speed 0 this has to
    // follow real time.
    for (int i = 0; i < 4; ++i) RunFrame(0.1);
    EXPECT_TRUE(source->IsPlaying());
    for (int i = 0; i < 2; ++i) RunFrame(0.1);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, TheOutputFollowsTheSettingsOfTheSource) {
    Sound tone = MakeTone(0.3), longTone = MakeTone(6);
    source->sound = &longTone;
    source->loop = true;
    source->Play();
    const float full = Loudness(4410);
    EXPECT_NEAR(full, 0.35, 0.02);
    source->volume = 0.5f;
    RunFrame(0.01);
    Loudness(512);
    EXPECT_NEAR(Loudness(4410), full / 2, 0.02);
    source->mute = true;
    RunFrame(0.01);
    Loudness(512);
    EXPECT_EQ(Loudness(4410), 0);
    source->mute = false;
    // These 8 s are more than the 6 s of the tone, so without loop it would be over.
    for (int i = 0; i < 80; ++i) RunFrame(0.1);
    EXPECT_TRUE(source->IsPlaying());  // it began again
    source->PlayOnce(&tone);
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
    Loudness(512);
    EXPECT_EQ(Loudness(4410), 0);
}

TEST_F(SoundTest, ASoundEndsWithItsNode) {
    Sound tone = MakeTone(6);
    source->PlayOnce(&tone);
    Destroy(source->GetNode());
    RunFrame(0.1);
    Loudness(512);
    EXPECT_EQ(Loudness(4410), 0);
}

TEST_F(SoundTest, ASoundCanBeRemovedBeforeItStarts) {
    Sound tone = MakeTone(1);
    source->sound = &tone;
    source->playsAtOnce = true;
    auto* silenced = CreateNode("other")->Add<SoundSource>();
    silenced->sound = &tone;
    silenced->playsAtOnce = true;
    // The sound is taken away before the first frame, and playsAtOnce must not have started it by
    // then.
    silenced->sound = nullptr;
    RunFrame(0.01);
    RunFrame(0.01);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_FALSE(silenced->IsPlaying());
}

// The file with another serial number, so that it can be appended to the original.
std::string Renumbered(std::string file) {
    for (std::size_t at = 0; at < file.size();) {
        auto* bytes = reinterpret_cast<unsigned char*>(file.data() + at);
        // Byte 26 of an Ogg page counts its segments, and a byte with the length of each follows.
        // Two segments of 255 and 40 make a head of 29 bytes and a body of 295, so the next page
        // starts 324 further on.
        const long headBytes = 27 + bytes[26], bodyBytes = std::accumulate(bytes + 27, bytes + headBytes, 0l);
        // The serial number starts at byte 14. The checksum covers it and has to be set anew, or
        // the page would count as damaged.
        bytes[14] ^= 1;
        ogg_page page{bytes, headBytes, bytes + headBytes, bodyBytes};
        ogg_page_checksum_set(&page);
        at += std::size_t(headBytes + bodyBytes);
    }
    return file;
}

TEST(SoundFile, MayGoOnWithFewerChannels) {
    std::vector<float> samples(20'000);
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = 0.5f * std::sin(float(i) * 0.05f);
    Sound sound(WriteSound(samples, 2) + Renumbered(WriteSound(samples, 1)));
    const auto data = sound.GetData();
    // The 20,000 samples are 10,000 frames in stereo and 20,000 in mono. The data stays stereo
    // throughout, so the mono part starts at sample 20,000 and the range searched below lies
    // within it.
    EXPECT_EQ(data->frames, 30'000);
    ASSERT_EQ(data->samples.size(), 60'000u);
    EXPECT_GT(*std::max_element(data->samples.begin() + 30'000, data->samples.end()), 10'000);
}

TEST(SoundFile, IsRefusedWhenBroken) {
    EXPECT_THROW(Sound("noise"), BadBytes);
    EXPECT_THROW(Sound(""), BadBytes);
}
