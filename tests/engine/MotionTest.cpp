/*
 * Runs frames over clips, tweens, shakes and state charts, and checks where nodes stand and which
 * calls they hear. Clip events reach a listener on the same node, which notes them and can act on
 * the player from within the call. In these tests the first frame after a start only sets the
 * beginning, and time counts from the second. World and motion are set up anew for each test.
 */
#include <gmock/gmock.h>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Moves.h"
#include "engine/motion/StateAnimator.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Panel.h"

using namespace engine;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

// Notes what the clips of a node call.
struct Listener : Behaviour {
    std::vector<std::string> heard;
    std::function<void(const std::string&)> onCall;
    void OnTake(const Cause& c) { Take("take", c); }
    void OnEnd(const Cause& c) { Take("end", c); }
    void Take(std::string method, const Cause& c) {
        // The event's text is joined to the name, so "take0" tells which event it was. It is noted
        // before the callback runs, which may stop the clip or hide the node.
        heard.push_back(method + c.text);
        if (onCall) onCall(method);
    }
    FIELDS_AFTER(Behaviour);
    // Clip events give their method as text, so a method must be listed here to be found.
    CALLS(OnTake, OnEnd);
};

class Motion : public testing::Test {
protected:
    Motion() {
        World::Get().Reset();
        StartMotion();
        node = CreateNode("thing");
        listener = node->Add<Listener>();
    }
    // Runs before the members are destroyed, so the players are gone by the time the clips they
    // point to are freed.
    ~Motion() override { World::Get().Reset(); }

    ClipPlayer* Play(ClipData data) {
        auto* player = node->Add<ClipPlayer>();
        // The player gets a bare pointer. Each clip has its own allocation, so its address holds
        // when the list grows.
        clips.push_back(std::make_unique<Clip>(std::move(data)));
        player->AddClip(clips.back().get());
        player->Play();
        return player;
    }

    std::vector<std::unique_ptr<Clip>> clips;
    Node* node;
    Listener* listener;
};

ClipData Timeline(float length, bool isLoop = false) {
    return {.name = "show",
            .length = length,
            .isLoop = isLoop,
            .curves = {},
            .events = {{0, "OnTake", "0"}, {0.3f, "OnTake", "1"}, {length, "OnEnd", ""}}};
}

}  // namespace

TEST_F(Motion, EachEventIsCalledOnceInOrderHoweverLongTheFrame) {
    for (const double frame : {0.016, 0.1, 5.0}) {
        listener->heard.clear();
        auto* player = Play(Timeline(1));
        for (double time = 0; time < 1.2; time += frame) RunFrame(frame);
        // One more frame, since the first did not advance the clip. At 5 s per frame the loop runs
        // once, and this frame alone passes all the later events.
        RunFrame(frame);
        EXPECT_THAT(listener->heard, ElementsAre("take0", "take1", "end")) << frame;
        EXPECT_FALSE(player->IsPlaying());
        Destroy(player);
    }
}

TEST_F(Motion, ARepeatingClipCallsItsEventsInEachRound) {
    Play(Timeline(0.5f, true));
    RunFrame(0.1);
    RunFrame(1.2);
    // 1.2 s make two whole rounds of 0.5 s and 0.2 s of a third, which has called its event at 0
    // but not yet the one at 0.3.
    EXPECT_THAT(listener->heard, ElementsAre("take0", "take1", "end", "take0", "take1", "end", "take0"));
}

TEST_F(Motion, AClipCanBeStartedAgainFromItsOwnEvent) {
    auto* player = Play(Timeline(0.4f));
    int rounds = 0;
    listener->onCall = [&](const std::string& method) {
        // Restarts after the first two ends; the third is left alone, so the player must stop by
        // itself.
        if (method == "end" && ++rounds < 3) {
            player->Stop();
            player->Play();
        }
    };
    for (int i = 0; i < 30; ++i) RunFrame(0.1);
    EXPECT_EQ(rounds, 3);
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(Motion, AHiddenNodeHearsNothingMoreFromItsClip) {
    Play(Timeline(1));
    // Hides the node in the middle of the event's own call; the 5 s frame would otherwise pass
    // both later events.
    listener->onCall = [&](const std::string&) { node->SetActive(false); };
    RunFrame(0.1);
    RunFrame(5);
    EXPECT_THAT(listener->heard, ElementsAre("take0"));
}

TEST_F(Motion, AClipMovesNodesFromWhereTheyStand) {
    Node* hand = CreateNode("hand", node);
    hand->SetLocalPosition({1, 0, 0});
    auto* player = Play({.name = "wave",
                         .length = 1,
                         .isLoop = false,
                         .curves = {{"hand", ClipChannel::py, {{0, 0}, {1, 2}}}, {"hand", ClipChannel::sx, {{0, 1}, {1, 3}}}},
                         .events = {}});
    RunFrame(0.1);
    RunFrame(1);
    // No curve drives x, so it keeps the 1 given above, and the 5 given below.
    EXPECT_EQ(hand->GetLocalPosition(), Vec3(1, 2, 0));
    EXPECT_EQ(hand->GetLocalScale(), Vec3(3, 1, 1));
    hand->SetLocalPosition({5, 0, 0});
    player->Play();
    RunFrame(0.1);
    RunFrame(0.5);
    EXPECT_EQ(hand->GetLocalPosition(), Vec3(5, 1, 0));

    Destroy(hand);
    hand = CreateNode("hand", node);
    // The clip is now at 0.75 s, beyond the middle where y was 1, so the node has to be looked up
    // again by its name.
    RunFrame(0.25);
    EXPECT_GT(hand->GetLocalPosition().y, 1) << "a new one of the same name is moved too";
}

TEST_F(Motion, TweensEndExactlyAndReportInBothDirections) {
    auto* tween = node->Add<TweenPosition>();
    tween->to = {3, 0, 0};
    tween->duration = 0.25f;
    std::vector<std::string> ends;
    tween->onFinished.Set([&] {
        ends.push_back(tween->IsForward() ? "there" : "back");
        // Turns round from within its own report. On the way back nothing restarts it, so it
        // reports once more and switches itself off.
        if (tween->IsForward()) tween->PlayBack();  // a boomerang
    });
    RunFrame(0.1);
    EXPECT_EQ(node->GetLocalPosition(), Vec3());
    // 0.3 s overshoot the duration of 0.25, yet the end value must be met exactly.
    RunFrame(0.3);
    EXPECT_EQ(node->GetLocalPosition(), Vec3(3, 0, 0));
    for (int i = 0; i < 4; ++i) RunFrame(0.1);
    EXPECT_EQ(node->GetLocalPosition(), Vec3());
    EXPECT_THAT(ends, ElementsAre("there", "back"));
    EXPECT_FALSE(tween->IsEnabled());
}

TEST_F(Motion, ATweenWithoutDurationEndsOnItsNextStepAndFinishNowEndsItAtOnce) {
    auto* tween = node->Add<TweenScale>();
    tween->to = {2, 2, 2};
    tween->duration = 0;
    int ends = 0;
    tween->onFinished.Set([&] { ++ends; });
    EXPECT_EQ(ends, 0);
    RunFrame(0.1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(node->GetLocalScale(), Vec3(2, 2, 2));

    tween->duration = 10;
    tween->delay = 1;
    tween->ResetToBeginning();
    tween->PlayForward();
    EXPECT_EQ(node->GetLocalScale(), Vec3(2, 2, 2));  // a reset shows on the next step
    // Skips both the delay of 1 s and the duration of 10 s, and reports without a frame.
    tween->FinishNow();
    EXPECT_EQ(ends, 2);
}

TEST_F(Motion, AHiddenTweenGoesOnWhereItStood) {
    auto* tween = node->Add<TweenPosition>();
    tween->to = {1, 0, 0};
    tween->delay = 0.1f;
    for (int i = 0; i < 5; ++i) RunFrame(0.1);
    node->SetActive(false);
    RunFrame(5);
    // Five frames count 0.4 s, less 0.1 of delay: 0.3. The 5 s spent hidden add nothing.
    EXPECT_THAT(node->GetLocalPosition().x, FloatNear(0.3f, 1e-5f));
    node->SetActive(true);
    for (int i = 0; i < 3; ++i) RunFrame(0.1);
    // The first frame after showing only resumes, so three frames add 0.2.
    EXPECT_THAT(node->GetLocalPosition().x, FloatNear(0.5f, 1e-5f));
}

TEST_F(Motion, EachAngleTurnsByItself) {
    auto* tween = node->Add<TweenRotation>();
    tween->from = {0, 360, 0};
    tween->to = {0, 300, 0};
    RunFrame(0.1);
    RunFrame(0.5);
    // The angles are blended as plain numbers: halfway from 360 to 300 is 330.
    EXPECT_THAT(node->GetLocalEuler().y, FloatNear(330, 0.01f));
}

TEST_F(Motion, MovementStandsStillWithTheGameUnlessItGoesByRealTime) {
    auto* game = node->Add<TweenPosition>();
    auto* real = node->Add<TweenScale>();
    game->to = {1, 0, 0};
    real->to = {2, 1, 1};
    real->clock = MotionClock::real;
    RunFrame(0.1);
    SetSpeed(0);
    RunFrame(0.5);
    EXPECT_EQ(game->GetProgress(), 0);
    EXPECT_EQ(real->GetProgress(), 0.5f);
    SetSpeed(0.5f);
    RunFrame(0.2);
    // 0.2 s at half speed are 0.1 s of game time, on top of none while the game stood still.
    EXPECT_THAT(game->GetProgress(), FloatNear(0.1f, 1e-5f));
}

TEST_F(Motion, OnAScreenThingsMoveWhileTheGameStandsStill) {
    // The panel above the image is what makes the fade run at speed 0; its clock is not set here.
    node->Add<Panel>();
    auto* image = CreateNode("image", node)->Add<Image>();
    auto* fade = image->GetNode()->Add<TweenAlpha>();
    fade->from = 0;
    fade->to = 1;
    SetSpeed(0);
    RunFrame(0.1);
    EXPECT_EQ(image->color.a, 0);
    RunFrame(0.5);
    EXPECT_EQ(image->color.a, 0.5f);
}

TEST_F(Motion, ATemplateIsRefusedWhenNoClipCallsWhatCodeWaitsFor) {
    // "show" has events for both methods; under other names a clip comes without events, so what
    // is awaited cannot be called.
    AddLoader<Clip>([](const std::string& name) { return new Clip(name == "show" ? Timeline(1) : ClipData{.name = "mute", .length = 1}); });
    EXPECT_THAT(CheckTemplate("a", R"(<ClipPlayer name="door" clip="show" awaits="OnEnd"/>)"), ElementsAre());
    // Missing calls are reported in one fault, in the order in which they are awaited.
    EXPECT_THAT(CheckTemplate("a", R"(<ClipPlayer name="door" clip="mute" awaits="OnEnd OnTake"/>)"),
                ElementsAre("a:1:2: door: no clip calls OnEnd, OnTake"));
    UnloadResources();
}

TEST_F(Motion, AShakeEndsExactlyWhereItBegan) {
    const Vec3 rest{1.1f, 2.2f, 3.3f};
    node->SetLocalPosition(rest);
    ShakePosition(node, {1, 1, 1}, 1);
    RunFrame(0.1);
    RunFrame(0.13);
    EXPECT_NE(node->GetLocalPosition(), rest);
    ShakePosition(node, {5, 0, 0}, 0.5f);  // from the same place, not from where the first one is
    RunFrame(0.1);
    RunFrame(1);
    // Compared exactly, with fractions that floats cannot hold, so the place must be put back as
    // it was and not reached by taking offsets away.
    EXPECT_EQ(node->GetLocalPosition(), rest);
    RunFrame(0.1);
    // Only the listener is left; whatever did the shaking has removed itself.
    EXPECT_EQ(node->GetBehaviours().size(), 1u);
}

namespace {
constexpr const char* chartText = R"(
flag fly
number animstate
layer body
state idle_main
state idle_0 clip wink     # a short one
state fly speed 2
any to idle_0 when animstate is 10
any to fly when fly
idle_0 to idle_main at end
fly to idle_main when not fly fade 0.1
)";
}

TEST_F(Motion, AStateAnimatorFollowsTheWaysOfItsChart) {
    StateChart chart(chartText);
    Clip idle({.name = "idle", .length = 1, .isLoop = true}), wink({.name = "wink", .length = 0.5f, .events = {{0.1f, "OnTake", "!"}}});
    auto* animator = node->Add<StateAnimator>();
    animator->chart = &chart;
    animator->SetClip("idle_main", &idle);
    // The state idle_0 names its clip "wink", so the clip is set under that name; idle_main names
    // none and goes by its own.
    animator->SetClip("wink", &wink);
    animator->SetClip("fly", nullptr);
    RunFrame(0.1);
    EXPECT_EQ(animator->GetState(), "idle_main");
    animator->SetNumber("animstate", 10);
    RunFrame(0.1);
    EXPECT_EQ(animator->GetState(), "idle_0");
    // Left at 10, the way from any state to idle_0 would hold again after the return to idle_main.
    animator->SetNumber("animstate", 0);
    RunFrame(0.3);
    EXPECT_THAT(listener->heard, ElementsAre("take!"));
    // Brings the clip to 0.6 s, past its length of 0.5, so the way "at end" can be taken.
    RunFrame(0.3);
    RunFrame(0.1);
    EXPECT_EQ(animator->GetState(), "idle_main");
    animator->SetFlag("fly", true);
    RunFrame(0.1);
    EXPECT_EQ(animator->GetState(), "fly");
    EXPECT_TRUE(animator->HasEvent("wink", "OnTake"));
    EXPECT_FALSE(animator->HasEvent("idle_main", "OnTake"));

    node->SetActive(false);
    node->SetActive(true);
    // Being shown again puts the animator in its first state at once, before a frame runs.
    EXPECT_EQ(animator->GetState(), "idle_main");
    EXPECT_FALSE(animator->Play("swim"));
    EXPECT_TRUE(animator->Play("idle_main", 0.5f));
    // The second argument of Play() is the share of the clip at which it begins.
    EXPECT_EQ(animator->GetShare(), 0.5f);
}

TEST_F(Motion, AStateBlendsInFromThePoseOfTheMomentEvenInTheMiddleOfAnotherFade) {
    StateChart chart("layer body\nstate low fade 0.2\nstate high fade 0.2\nstate higher fade 0.2");
    // The path "." means the animator's own node, and a single key holds one height for the whole
    // clip.
    const auto at = [](float height) { return ClipData{.length = 1, .curves = {{".", ClipChannel::py, {{0, height}}}}}; };
    Clip low(at(0)), high(at(1)), higher(at(2));
    auto* animator = node->Add<StateAnimator>();
    animator->chart = &chart;
    for (const auto& [name, clip] : {std::pair{"low", &low}, {"high", &high}, {"higher", &higher}}) animator->SetClip(name, clip);
    RunFrame(0.01);
    float before = node->GetLocalPosition().y;
    // A fade takes 20 frames, so the changes at 7, 15 and 22 each fall into the fade before. Even
    // the full height of 2 gives only 0.1 per frame, so a step beyond 0.11 would be a jump.
    for (int frame = 0; frame < 60; ++frame) {
        if (frame == 0) animator->Play("high");
        if (frame == 7) animator->Play("higher");
        if (frame == 15) animator->Play("low");
        if (frame == 22) animator->Play("high");
        RunFrame(0.01);
        const float now = node->GetLocalPosition().y;
        EXPECT_THAT(now, FloatNear(before, 0.11f)) << frame;
        before = now;
    }
    EXPECT_EQ(before, 1);
}

TEST(StateChartTest, AllFaultsAreReportedTogether) {
    try {
        StateChart("number a\nlayer x\nstate s\nstate s\ns to t when a is 1\ns to s\ns to s when b");
        FAIL();
    } catch (const StateChart::Faults& faults) {
        std::vector<int> lines;
        for (const auto& fault : faults.list) lines.push_back(fault.line);
        EXPECT_THAT(lines, ElementsAre(4, 6, 7, 5));
    }
}

TEST(CurveTest, IsWrittenAsANameOrAsPoints) {
    // The text must come back unchanged, and the curve must begin at 0 and end at 1 even if it
    // rises above 1 on the way.
    for (const std::string text : {"linear", "backOut", "0 0, 0.5 1.2, 1 1"}) {
        Curve curve;
        EXPECT_TRUE(ReadText(text, curve));
        std::string written;
        WriteText(written, curve);
        EXPECT_EQ(written, text);
        EXPECT_FLOAT_EQ(curve.At(0), 0);
        EXPECT_FLOAT_EQ(curve.At(1), 1);
    }
    // Among the refused are an unknown name, two points at the same time, and a point that is no
    // pair of numbers.
    for (const std::string text : {"", "fast", "0 0, 0 1", "0 0, x"}) {
        Curve curve;
        EXPECT_FALSE(ReadText(text, curve)) << text;
    }
}
