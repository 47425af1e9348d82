/*
 * Plays effects and music through Sound and SongTools in a simulated engine and checks volumes,
 * mutes, lifetimes and the order in which pieces of music follow each other. The first fixture
 * sets up asset folders, volumes and two short sounds; the second adds a song player and turns its
 * changes of segment into a line of text that tests can compare. Time passes only when a test runs
 * frames, so every expectation depends on the frames run before it. References to sound sources
 * empty themselves when the source is destroyed, which is how the tests see that one has ended.
 */
#include "foundation/sound/Sound.h"
#include "ProjectPaths.h"

#include <gmock/gmock.h>

#include "engine/Bench.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/files/Assets.h"
#include "engine/sound/SoundWriter.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/sound/SongTools.h"

namespace {

using key = PlayerConfigs::key;

struct Sounds : testing::Test {
    // Members are built in this order, so the bench exists before the sounds are made and is
    // destroyed after them.
    engine::Bench bench;
    engine::Sound click = Make(0.5), bell = Make(0.5);

    Sounds() {
        engine::AddBehaviourKinds<SoundPlaylist>();
        engine::RemoveAssetSources();
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        // The two volumes differ so that a mix-up of music and effects shows in the numbers.
        PlayerConfigs::SetValue(key::volume_bgm, 0.8f);
        PlayerConfigs::SetValue(key::volume_sfx, 0.6f);
    }
    static engine::Sound Make(double seconds) {
        return engine::Sound(engine::WriteSound(std::vector<float>(std::size_t(seconds * engine::Sound::rate), 0.1f), 1));
    }
    // Whether a sound was played is read from the log: a refused Play leaves a line there, an
    // accepted one none. The log is emptied first so that older lines don't count as a refusal.
    bool IsPlayed(engine::Sound& sound) {
        bench.TakeLog();
        Sound::Play(&sound);
        return bench.TakeLog().empty();
    }
};

TEST_F(Sounds, TheMusicOfTheMenuPlaysAndOutlivesTheScene) {
    engine::AddScene("next", [] {});
    // Held as a Ref, so that the check after the change of scene fails cleanly if the source was
    // destroyed with the old one.
    const engine::Ref<engine::SoundSource> music = &Sound::Bgm();
    EXPECT_TRUE(music->loop);
    EXPECT_FLOAT_EQ(music->volume, 0.8f);
    engine::LoadScene("next");
    bench.Run(0.2);
    EXPECT_TRUE(music && music->IsPlaying());
}

TEST_F(Sounds, TheSameSoundIsHeardOnceInAFrameAlsoWhileGameTimeStands) {
    // With game time at a standstill, a guard measured in game time would never let the sound
    // through again. The guard is per sound, since the bell plays in the same frame as the click,
    // and the next frame lifts it.
    engine::SetSpeed(0);
    EXPECT_TRUE(IsPlayed(click));
    EXPECT_TRUE(IsPlayed(bell));
    EXPECT_FALSE(IsPlayed(click));
    bench.Frame();
    EXPECT_TRUE(IsPlayed(click));
}

// Dimming changes the source but not the chosen volume: volume_Bgm() stays at 0.8, and that is
// what the reset goes back to. A volume of 0.05 dims to exactly 0 and not below.
TEST_F(Sounds, MusicStepsBackAndReturns) {
    Sound::OnDimBgmVolume();
    EXPECT_FLOAT_EQ(Sound::Bgm().volume, 0.1f);
    EXPECT_FLOAT_EQ(Sound::volume_Bgm(), 0.8f);
    Sound::OnResetBgmVolume();
    EXPECT_FLOAT_EQ(Sound::Bgm().volume, 0.8f);
    Sound::OnChangeBgmVolume(0.05f, false);
    Sound::OnDimBgmVolume();
    EXPECT_EQ(Sound::Bgm().volume, 0);
    Sound::OnChangeBgmVolume(0.5f, false);
    // Each call flips the mute: the first gives 0, the second brings back the 0.5 chosen before.
    // Empty callbacks are allowed.
    for (const float volume : {0.f, 0.5f}) {
        Sound::OnBGMMute({}, {}, false);
        EXPECT_FLOAT_EQ(Sound::MusicVolume(), volume);  // for matches, too
    }
}

TEST_F(Sounds, SeparateSourcesIgnoreTheMuteAndEndOnTime) {
    std::string said;
    // Every call flips the mute and runs one of the two callbacks. The first call silences effects
    // and runs the second callback, the later call runs the first, hence "off on ".
    const auto mute = [&] { Sound::OnSFXMute([&] { said += "on "; }, [&] { said += "off "; }, false); };
    mute();
    EXPECT_TRUE(Sound::Sfx().mute);
    // With true as the third argument and no node, nothing is created and the result is null; the
    // same call with a node gives a source.
    EXPECT_EQ(Sound::CreatedAudio(&click, 0, true, nullptr), nullptr);
    const engine::Ref<engine::SoundSource> hum = Sound::CreatedAudio(&click, 0, true, engine::CreateNode("tank")),
                                           shout = Sound::CreatedAudio(&bell, 2);
    // A new effects volume reaches sources that already exist, while the mute set above does not
    // touch them.
    Sound::OnUpdateSfxVolume(0.3f);
    EXPECT_FLOAT_EQ(hum->volume, 0.3f);
    EXPECT_FALSE(hum->mute);
    // The bell lasts half a second, but its source was given 2 seconds: it is still there after
    // 1.9 and gone after 2.2.
    bench.Run(1.9);
    EXPECT_TRUE(shout);
    bench.Run(0.3);
    EXPECT_FALSE(shout);
    Sound::ClearAndStopAllCreatedAudio();
    EXPECT_FALSE(hum);
    mute();
    EXPECT_EQ(said, "off on ");
}

// The last argument is the index to fall back on when no tag matches. An empty tag with 0 gives
// the first entry, "a"; -1 means no fallback, so the result is null.
TEST_F(Sounds, EntriesAreFoundByTag) {
    const std::vector<SoundData> list{{.path = "a", .tag = "wood"}, {.path = "b", .tag = "steel"}};
    const auto find = [&](std::string_view tag, int otherwise) {
        const SoundData* found = SoundData::Find(list, tag, otherwise);
        return found ? found->path : "none";
    };
    EXPECT_EQ(find("steel", 0), "b");
    EXPECT_EQ(find("", 0), "a");
    EXPECT_EQ(find("glass", -1), "none");
}

// ---- the music of a match

// Bars of a quarter of a second. Parts are played as the song says; Listen() returns what began when.
struct Songs : Sounds {
    // 2 seconds over 8 bars and 1 second over 4 both give the same length of bar, so loops and
    // bridges can be reckoned together.
    engine::Sound eight = Make(2), four = Make(1);
    SongTools* songs = engine::CreateNode("songs")->Add<SongTools>();

    Songs() { engine::CreateNode("speaker", songs->GetNode())->Add<engine::SoundSource>(); }

    // Adds a part whose loops are all alike. Without bridges, BridgeIN and BridgeOut keep their
    // defaults, and the player passes over them. The song's node owns the part.
    SongPart* Add(std::string name, int loops, bool hasBridges) {
        auto* part = songs->GetNode()->Add<SongPart>();
        part->PartName = std::move(name);
        part->Loops.assign(std::size_t(loops), {.TotalBar = 8, .HeadBar = 1, .TailBar = 1, .AudioClip = &eight});
        if (hasBridges) part->BridgeIN = part->BridgeOut = {.TotalBar = 4, .HeadBar = 0, .TailBar = 0, .AudioClip = &four};
        return part;
    }
    // Segments have equal contents, so they are told apart by address. A null or unknown one is
    // called "silence".
    std::string Name(const SongPart::Segment* segment) const {
        for (const SongPart* part : songs->Parts()) {
            if (segment == &part->BridgeIN) return part->PartName + "-in";
            if (segment == &part->BridgeOut) return part->PartName + "-out";
            for (std::size_t i = 0; i < part->Loops.size(); ++i)
                if (segment == &part->Loops[i]) return part->PartName + std::to_string(i);
        }
        return "silence";
    }
    // A segment's clock starts again from zero, so a current_time lower than in the frame before
    // means that a new one has begun. The segment already playing when listening starts is
    // therefore not reported.
    std::string Listen(double seconds) {
        std::string heard;
        for (; seconds > 0; seconds -= 0.05) {
            const float before = songs->current_time;
            bench.Frame(0.05);
            if (songs->current_time < before) heard += Name(songs->currentSegment) + ' ';
        }
        return heard;
    }
};

TEST_F(Songs, SegmentsBeginUnderTheEndOfTheOneBefore) {
    Add("calm", 2, true);
    // Of 8 bars, the last one and the head bar of the next loop overlap: (8 - 1 - 1) / 8 = 0.75.
    // The next loop thus begins 1.5 seconds after this one.
    EXPECT_FLOAT_EQ(songs->Parts()[0]->Loops[0].PercentFade(&songs->Parts()[0]->Loops[1]), 0.75f);
    songs->Play();
    EXPECT_EQ(Name(songs->currentSegment), "calm-in");
    EXPECT_EQ(Listen(0.7), "") << "4 bars less the head of the loop take 0.75 seconds";
    EXPECT_EQ(Listen(0.2), "calm0 ");
    EXPECT_EQ(Listen(1.2), "");
    EXPECT_EQ(Listen(2), "calm1 calm0 ");
    engine::SetSpeed(0);
    EXPECT_EQ(Listen(3), "calm1 calm0 ") << "music keeps its pace while time slows down";
}

TEST_F(Songs, AnotherPartBeginsWhereTheMusicAllowsIt) {
    Add("calm", 1, true);
    Add("tense", 1, true);
    Add("wild", 1, false);
    songs->Play();
    Listen(1);
    // The change is only requested here. The running part first leaves through its bridge out, and
    // the new one enters through its bridge in before it loops. "wild" has no bridges, so
    // tense-out leads straight into wild0.
    songs->ChangeAlbum(songs->Find("tense"));
    EXPECT_EQ(Listen(6), "calm-out tense-in tense0 tense0 ");
    songs->ChangeAlbum(songs->Find("wild"));
    EXPECT_EQ(Listen(3), "tense-out wild0 ");
    songs->ChangeAlbum(songs->Find("calm"));
    EXPECT_EQ(Listen(2.2), "calm-in calm0 ") << "a part without a bridge out changes at once";
    songs->Stop();
    EXPECT_EQ(Listen(3), "");
    EXPECT_EQ(songs->Find("sad"), nullptr);
    EXPECT_THAT(bench.TakeLog(), testing::HasSubstr("SongID == null"));
}

}  // namespace
