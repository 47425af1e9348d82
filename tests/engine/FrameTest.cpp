/*
 * Drives whole frames through a Bench and checks in which frame and order behaviours are called.
 * Hooks append their name and the frame number to one shared string, which the tests take and
 * compare, so one wrong text shows a shift in order or time. The parameterised tests repeat the
 * same act from each phase of a frame. The others cover fixed steps, thrown errors and the wait
 * before the end.
 */
#include "engine/Frame.h"

#include <gtest/gtest.h>

#include <array>

#include "engine/Bench.h"
#include "engine/Scene.h"
#include "engine/Time.h"

namespace {

using namespace engine;

std::string frameStory;
// Empties the story as it hands it over, so each expectation sees only what was told since the
// last call.
std::string FrameTold() { return std::exchange(frameStory, {}); }

struct FrameTeller : Behaviour {
    void Tell(const char* what) { frameStory += what + std::to_string(FrameNumber()) + " "; }
    void Wake() override { Tell("wake"); }
    void Enabled() override { Tell("enabled"); }
    void Start() override { Tell("start"); }
    void FixedStep() override { Tell("fixed"); }
    void Step() override { Tell("step"); }
    void Disabled() override { Tell("disabled"); }
    void Removed() override { Tell("removed"); }
    void OnInit() { Tell("init"); }
    void OnClose() {
        Tell("close");
        // Posts a call from within a posted call; the tests expect it one frame later (close4,
        // then init5).
        if (afterClose) Later(this, "OnInit");
    }
    bool afterClose = false;
    CALLS(OnInit, OnClose);
};

// Does something once, in a certain phase of the next frame.
class InPhase : public testing::TestWithParam<int> {
protected:
    InPhase() {
        // Frame work outlives the fixture, so it is added once per process; adding it in each
        // constructor would pile up callbacks. For the same reason the slots it reads are static.
        static const bool isAdded = [] {
            for (std::size_t i = 0; i < std::size_t(Phase::count); ++i) AddFrameWork(Phase(i), [i] {
                // The slot is emptied before the call, so the work runs in one frame only.
                if (auto run = std::exchange(work[i], {})) run();
            });
            return true;
        }();
        (void)isAdded;
        FrameTold();
    }
    void Do(std::function<void()> run) { work[std::size_t(phase)] = std::move(run); }

    static inline std::array<std::function<void()>, std::size_t(Phase::count)> work;
    Bench bench;
    const Phase phase = Phase(GetParam());
};

TEST_P(InPhase, WhatIsMadeInAFrameStartsAndStepsInTheNext) {
    Do([] { CreateNode("new")->Add<FrameTeller>(); });
    bench.Frame(0.02);
    bench.Frame(0.02);
    // The first frame run here has number 2. What is made during it wakes in 2 and starts in 3,
    // while work done between frames still counts as frame 1 and so starts in 2.
    const std::string all = "wake2 enabled2 start3 fixed3 step3 ";
    const std::string between = "wake1 enabled1 start2 fixed2 step2 fixed3 step3 ";  // before the first frame begins
    EXPECT_EQ(FrameTold(), phase == Phase::between ? between : all);
}

TEST_P(InPhase, APageClosedInAnyPhaseHearsItOnceBeforeItGoes) {
    Ref<FrameTeller> page = CreateNode("page")->Add<FrameTeller>();
    bench.Frame(0.02);
    bench.Frame(0.02);
    FrameTold();
    Do([&] {
        page->afterClose = true;
        Later(page.Get(), "OnClose");
        Destroy(page->GetNode());
        // Drops the steps told before the page was closed, leaving only its end to compare.
        FrameTold();
    });
    for (int i = 0; i < 4; ++i) bench.Frame(0.02);
    // Posted calls run in the queued phase. Work done in that phase or after it has missed the
    // round of frame 4, so the whole end moves to frame 5.
    const bool isLate = phase >= Phase::queued;
    EXPECT_EQ(FrameTold(), isLate ? "close5 init6 disabled6 removed6 " : "close4 init5 disabled5 removed5 ");
    EXPECT_EQ(page.Peek(), nullptr);
}

// Indexed by the phase number without a check: keep one name per phase, in the order of the enum.
constexpr const char* phases[] = {"between", "sample", "start",   "pointer", "fixedStep", "step",    "routines",
                                  "motion",  "queued", "removal", "layout",  "draw",      "frameEnd"};
INSTANTIATE_TEST_SUITE_P(Phases, InPhase, testing::Range(0, int(Phase::count)), [](const auto& info) { return phases[info.param]; });

// The number of fixed steps depends on the time that has passed, not on the frames.
TEST(Frames, FixedStepsAreCountedOverUnevenFrames) {
    struct Counter : Behaviour {
        int steps = 0, fixed = 0;
        float length = 0;
        void Step() override { ++steps; }
        void FixedStep() override {
            ++fixed;
            length += GameStep();
        }
    };
    struct Case {
        std::vector<double> frames;
        float speed;
        int expected;
    };
    // Expected is the sum of the frames times the speed, divided by 0.02 and rounded down: 0.15 s
    // gives 7, and 0.2 s at speed 0.15 is 0.03 s, which gives 1.
    for (const Case& c : {Case{{0.02, 0.02, 0.02}, 1, 3}, Case{{0.005, 0.005, 0.005, 0.005, 0.005}, 1, 1},
                          Case{{0.1, 0.001, 0.019, 0.03}, 1, 7}, Case{{0.1, 0.1}, 0.15f, 1}, Case{{0.1, 0.1}, 0, 0}}) {
        Bench bench;
        auto* counter = CreateNode("counter")->Add<Counter>();
        // Lets the counter start while no game time passes. The length is not reset below, so this
        // frame must make no fixed step.
        SetSpeed(0);
        bench.Frame(1);
        SetSpeed(c.speed);
        counter->fixed = counter->steps = 0;
        for (const double length : c.frames) bench.Frame(length);
        EXPECT_EQ(counter->fixed, c.expected);
        EXPECT_NEAR(counter->length, 0.02 * c.expected, 1e-6);
        EXPECT_EQ(counter->steps, int(c.frames.size()));
    }
}

TEST(Frames, WhatAHookThrowsIsLoggedWithItsPlaceAndTheFrameGoesOn) {
    struct Faulty : Behaviour {
        void Step() override { throw std::runtime_error("no such card"); }
        Routine Run3() {
            co_await NextFrame();
            throw std::runtime_error("in a routine");
        }
        void Start() override { Run(Run3()); }
    };
    Bench bench;
    Node* child = CreateNode("child", CreateNode("menu"));
    child->Add<Faulty>();
    FrameTeller* after = child->Add<FrameTeller>();
    (void)after;
    FrameTold();
    bench.Frame();
    bench.Frame();
    // The step throws in both frames, while the routine gets past its wait only in the second,
    // after the steps.
    EXPECT_EQ(bench.TakeLog(), "menu/child: no such card\nmenu/child: no such card\nmenu/child: in a routine\n");
    EXPECT_NE(FrameTold().find("step3"), std::string::npos);
}

// Quitting() is called first; then frames go on until all open saves have ended, or ten seconds have passed.
TEST(Frames, TheEndWaitsForOpenSaves) {
    struct Saver : Behaviour {
        std::shared_ptr<void> save;
        void Quitting() override { save = HoldQuit(); }
        void FocusChanged(bool has) override { frameStory += has ? "focus " : "away "; }
        void PauseChanged(bool is) override { frameStory += is ? "paused " : "back "; }
    };
    for (const bool isSaved : {true, false}) {
        Bench bench;
        Ref<Saver> saver = CreateNode("saver")->Add<Saver>();
        FrameTold();
        TellFocus(false);
        TellPause(true);
        TellPause(false);
        // Focus and pause changes are held back until a frame runs, then heard in the order they
        // were told.
        EXPECT_EQ(FrameTold(), "");
        bench.Run(1);
        EXPECT_EQ(FrameTold(), "away paused back ");
        Quit();
        bench.Run(5);
        EXPECT_TRUE(IsQuitting());
        EXPECT_FALSE(HasEnded());
        if (isSaved) saver->save = {};
        // Letting go of the hold ends the wait at once, without another frame; otherwise 5 + 5.1
        // seconds pass the limit of ten.
        EXPECT_EQ(HasEnded(), isSaved);
        bench.Run(5.1);
        EXPECT_TRUE(HasEnded());
    }
}

}  // namespace
