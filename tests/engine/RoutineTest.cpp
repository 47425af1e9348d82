/*
 * Pins down in which frame and phase a waiting routine goes on, and what becomes of it when it is
 * stopped or its node is destroyed or hidden. Marks added to the frame write step, draw and a bar
 * into the shared story, and the routines put their own words between them. The order of a whole
 * run can so be compared as one string, which Told hands out and empties.
 */
#include "engine/Routine.h"

#include <gtest/gtest.h>

#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "Story.h"

namespace {

using namespace engine;

struct Host : Behaviour {
    bool isReady = false;
    WebCall call;
    Running other;

    Routine Quiet() { co_await Until([this] { return isReady; }); }
    Routine Short() { co_await NextFrame(); }
    Routine Wait(std::string what) {
        if (what == "next frame") co_await NextFrame();
        if (what == "frame end") co_await FrameEnd();
        if (what == "fixed step") co_await NextFixedStep();
        if (what == "seconds") co_await Seconds(0.15);
        if (what == "real seconds") co_await RealSeconds(0.15);
        if (what == "condition") co_await Until([this] { return isReady; });
        if (what == "condition met") co_await Until([] { return true; });
        if (what == "a part") co_await Short();
        if (what == "another") co_await Ended(other);
        if (what == "an answer") co_await Answered(call);
        story += "* ";
    }
    Routine Stops(bool itself) {
        // A shared_ptr calls its deleter even for a null pointer, so this writes to the host when
        // the routine's variables are destroyed, whichever way the routine ends.
        const std::shared_ptr<void> guard(nullptr, [this](void*) { isReady = true; });  // while the host still exists
        co_await NextFrame();
        // The test keeps this very routine in other, which is assigned only after Run returns;
        // that is why a wait has to come first.
        itself ? Stop(other) : Destroy(GetNode());
        story += "rest ";
        co_await NextFrame();
        story += "NEVER ";
    }
};

void Step() { story += "step "; }
void Draw() { story += "draw "; }
void End() { story += "| "; }
void AddMarks() {
    AddFrameWork(Phase::step, Step);
    AddFrameWork(Phase::draw, Draw);
    AddFrameWork(Phase::frameEnd, End);
}

// Three frames of 0.1 s; the star marks where the routine went on. Before the second, the condition is met and the
// answer arrives.
TEST(Routines, ResumeInTheFrameAndPhaseThatTheyWaitFor) {
    AddMarks();
    struct Case {
        const char *what, *expected;
        float speed = 1;
    };
    // With frames of 0.1 s, a wait of 0.15 s ends in the second. At half speed a frame counts 0.05
    // s and it takes three; at speed 0 only real seconds pass. A condition is looked at after
    // draw, so the other routine ends there in the second frame and the one waiting for it goes on
    // in the third.
    for (const Case& c : {Case{"next frame", "step * draw | step draw | step draw | "},          //
                          Case{"a part", "step * draw | step draw | step draw | "},              //
                          Case{"frame end", "step draw * | step draw | step draw | "},           //
                          Case{"fixed step", "* step draw | step draw | step draw | "},          //
                          Case{"fixed step", "step draw | step draw | step draw | ", 0},         //
                          Case{"seconds", "step draw | step * draw | step draw | "},             //
                          Case{"seconds", "step draw | step draw | step draw | ", 0},            //
                          Case{"seconds", "step draw | step draw | step * draw | ", 0.5f},       //
                          Case{"real seconds", "step draw | step * draw | step draw | ", 0},     //
                          Case{"condition met", "* step draw | step draw | step draw | "},       //
                          Case{"condition", "step draw | step draw * | step draw | "},           //
                          Case{"another", "step draw | step draw | step * draw | "},             //
                          Case{"an answer", "step draw | step * draw | step draw | "}}) {
        Bench bench;
        SetSpeed(c.speed);
        auto* host = CreateNode("host")->Add<Host>();
        host->call = SendWeb({.address = "http://game/list"});
        host->other = host->Run(host->Quiet());
        // Run carries a routine to its first wait at once. So other and call have to be set by
        // now, and the story has to be empty for a star before the first step to count.
        Told();
        host->Run(host->Wait(c.what));
        bench.Frame(0.1);
        host->isReady = true;
        bench.Answer("list", {.status = 200});
        bench.Frame(0.1);
        bench.Frame(0.1);
        EXPECT_EQ(Told(), c.expected) << c.what << " at speed " << c.speed;
    }
}

TEST(Routines, RunToTheirNextWaitAfterStoppingThemselvesOrDestroyingTheirHost) {
    AddMarks();
    for (const bool itself : {true, false}) {
        Bench bench;
        Ref<Host> host = CreateNode("host")->Add<Host>();
        host->other = host->Run(host->Stops(itself));
        Told();
        for (int i = 0; i < 3; ++i) bench.Frame();
        EXPECT_EQ(bool(host), itself);
        EXPECT_EQ(Told(), "step rest draw | step draw | step draw | ");
    }
}

TEST(Routines, ARoutineOfAHiddenNodeEndsAtItsFirstWait) {
    AddMarks();
    Bench bench;
    auto* host = CreateNode("host")->Add<Host>();
    host->GetNode()->SetActive(false);
    Told();
    EXPECT_FALSE(host->Run(host->Wait("next frame")));
    EXPECT_TRUE(bench.TakeLog().starts_with("host: a routine"));
    // A condition that is already met is no wait, so this routine reaches its star although the
    // node is hidden.
    host->Run(host->Wait("condition met"));
    host->GetNode()->SetActive(true);
    bench.Frame();
    // The one star is from the second routine; the first does not come back when the node is shown
    // again.
    EXPECT_EQ(Told(), "* step draw | ");
}

}  // namespace
