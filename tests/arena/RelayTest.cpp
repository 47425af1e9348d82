/*
 * Checks behaviours that sit beside a clip player or particles and react to events or to being
 * shown. Play builds a short clip whose events name a method and an argument, and the player calls
 * that method on the behaviours of its node while time runs. So each test first adds the behaviour
 * and its callbacks, then starts the clip, and looks at the results between the event times. The
 * last two tests deal with timing and chance instead of events.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "arena/relay/AnimEvent.h"
#include "arena/relay/AnimLoop.h"
#include "arena/relay/AnimationCallBack.h"
#include "arena/relay/ParticleReReady.h"
#include "arena/relay/SceneAnimationRandom.h"

namespace {

using testing::ElementsAre;

// Behaviours that react to the events of a clip.
class Relays : public testing::Test, protected ArenaBench {
protected:
    // Plays a clip of 0.4 s that doesn't loop and has no curves, so its events are all it does.
    // Events have to lie within those 0.4 s to be reached.
    engine::ClipPlayer* Play(engine::Node* node, std::vector<engine::ClipEvent> events) {
        clips.push_back(std::make_unique<engine::Clip>(
            engine::ClipData{.name = "show", .length = 0.4f, .isLoop = false, .curves = {}, .events = std::move(events)}));
        auto* player = node->GetOrAdd<engine::ClipPlayer>();
        player->AddClip(clips.back().get());
        player->Play("show");
        return player;
    }
    // Players get only raw pointers, so the clips are owned here. Each lies in its own allocation
    // and stays in place when the vector grows.
    std::vector<std::unique_ptr<engine::Clip>> clips;
    engine::Node *scene = Put("scene", {}), *part = Put("part", {}, scene);
};

TEST_F(Relays, TellTheOwnerWhatTheClipCalls) {
    auto* relay = scene->Add<AnimationCallBack>();
    std::vector<std::string> heard;
    relay->CallbackIndex[3] = [&] { heard.push_back("3"); };
    relay->CallbackState = [&](const std::string& s) { heard.push_back(s); };
    relay->FunctionCalling.Add("open", [&] { heard.push_back("function"); });
    relay->SimpleCallBacks = {{.callbackname = "away", .disable = part}};
    // Nothing was set for 7 and 99, so these two have to pass without a sound and without stopping
    // the later events.
    relay->anim = Play(scene, {{0.1f, "Take", "3"},
                               {0.1f, "Take", "7"},
                               {0.1f, "Take", "99"},
                               {0.2f, "TakeState", "shown"},
                               {0.2f, "OnFunctionCalling", "open"},
                               {0.3f, "OnSimpleCallback", "away"},
                               {0.3f, "OnAnimFinish", ""}});
    bench.Run(0.5);
    EXPECT_THAT(heard, ElementsAre("3", "shown", "function"));
    EXPECT_FALSE(part->IsActive());
    // The test doesn't set this name, so the relay has to have filled it in itself.
    EXPECT_EQ(relay->AnimClip, "show");
}

TEST_F(Relays, StepsShowAndHide) {
    auto* table = scene->Add<AnimEvent>();
    auto* sparks = part->Add<engine::Particles>();
    sparks->playsAtStart = false;
    table->StepDatas = {{.stepName = "burst", .active = true, .paticle = sparks}, {.stepName = "gone", .tran = part}};
    // At 0.2 s only the burst is due, and at 0.4 s the part is gone. The name without a step must
    // be ignored.
    Play(scene, {{0.1f, "Event", "burst"}, {0.3f, "Event", "gone"}, {0.3f, "Event", "unknown"}});
    bench.Run(0.2);
    EXPECT_TRUE(sparks->IsPlaying());
    bench.Run(0.2);
    EXPECT_FALSE(part->IsActive());
}

TEST_F(Relays, AStretchRepeatsUntilItIsLetGo) {
    auto* loop = scene->Add<AnimLoop>();
    loop->loopclip = "show";
    loop->anim = Play(scene, {{0.1f, "Begin", ""}, {0.3f, "End", ""}});
    // Played once, the clip would be over after 0.4 s. After 3 s it can only be playing because
    // the stretch from 0.1 to 0.3 repeats.
    bench.Run(3);
    EXPECT_TRUE(loop->anim->IsPlaying());
    loop->IsUnloop = true;
    bench.Run(0.5);
    EXPECT_FALSE(loop->anim->IsPlaying());
}

TEST_F(Relays, ParticlesPlayAnewWheneverTheyAreShown) {
    auto* sparks = part->Add<engine::Particles>();
    sparks->playsAtStart = false;
    auto* replay = part->Add<ParticleReReady>();
    replay->particlesystem = sparks;
    // The two times add up: particles start 0.2 s after the part is shown, and the part hides at
    // 0.2 + 0.5 = 0.7 s. The checks at 0.6 and 0.8 s below lie on both sides of that.
    replay->Delay = 0.2f;
    replay->autoDeactive = 0.5f;
    part->SetActive(false);
    for (int i = 0; i < 2; ++i) {
        part->SetActive(true);
        bench.Run(0.1);
        EXPECT_FALSE(sparks->IsPlaying());
        bench.Run(0.3);
        EXPECT_TRUE(sparks->IsPlaying()) << i;
        part->SetActive(false);  // hidden early: next time it gets its full time again
    }
    part->SetActive(true);
    bench.Run(0.6);
    EXPECT_TRUE(part->IsActive());
    bench.Run(0.2);
    EXPECT_FALSE(part->IsActive());
}

TEST_F(Relays, ABirdReappearsAtRandomPlaces) {
    auto* bird = scene->Add<SceneAnimationRandom>();
    bird->root = part;
    bird->anim = Play(part, {});
    bird->random_clips = {"show"};
    bird->isRandomAnimClip = bird->isRandomPosition = bird->isRandomTimeRefresh = true;
    // The two positions are the ends of a range and not a list to choose from, or the seven
    // different places expected below could not appear.
    bird->random_positions = {{1, 0, 0}, {5, 0, 0}};
    bird->random_times = {0.5f, 0.6f};
    std::set<float> places;
    for (int i = 0; i < 600; ++i) {
        // Hiding the scene breaks off whatever the bird is waiting for, and it has to go on once
        // it is shown again.
        if (i == 300) {
            scene->SetActive(false);
            scene->SetActive(true);
        }
        bench.Frame();
        if (part->IsActive()) places.insert(part->GetLocalPosition().x);
    }
    EXPECT_GE(places.size(), 7u);
}

}  // namespace
