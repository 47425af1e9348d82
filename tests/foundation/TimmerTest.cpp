/*
 * Tests the timers, step chains, routines, web fetches and background jobs that call back as
 * frames go by. The fixture runs frames of known length and counts them, and callbacks write what
 * happened and in which frame into one string, so a single comparison covers order, number and
 * timing of calls. Timers live in a shared service rather than in the test, which is why each test
 * ends by clearing it.
 */
#include "foundation/time/Timmer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/jobs/Task.h"
#include "foundation/time/GameService.h"
#include "foundation/time/IEnume.h"

namespace {

using namespace Service;

// Counts frames of half a second; calls note the frame in which they came.
class Timers : public testing::Test {
protected:
    // Callbacks hold references to this fixture's members, so the timers have to be cleared before
    // those members go. The speed is restored because a test may have stopped game time.
    ~Timers() override {
        Clear();
        engine::SetSpeed(1);
        engine::RunFrame(0);
    }
    void Run(int frames, double length = 0.5) {
        for (int i = 0; i < frames; ++i) {
            // Counted before the frame runs, so that a callback in the very first frame notes 1.
            ++frame;
            engine::RunFrame(length);
        }
    }
    void Note(const std::string& what) { story += what + "@" + std::to_string(frame) + " "; }

    int frame = 0;
    std::string story;
};

// At half a second per frame, a wait of 1 second is filled by two frames and fires in the third.
// That third frame adds nothing to the next round, so rounds come 3 frames apart: 3, 6, 9. A wait
// of 0 fires in the first frame.
TEST_F(Timers, TheFiringFrameAddsNoTime) {
    Timmer::Wait(1, 3, [&](int round) { Note(std::to_string(round)); });
    Timmer::Wait(0, [&] { Note("once"); });
    Run(12);
    EXPECT_EQ(story, "once@1 0@3 1@6 2@9 ");
}

TEST_F(Timers, AStoppedClockStopsGameTimeOnly) {
    engine::SetSpeed(0);
    const auto still = Timmer::Wait(1, [&] { Note("game"); });
    // The true at the end makes this timer run on real time, so it fires in frame 3 although the
    // speed is 0. The other one neither fires nor ends.
    Timmer::Wait(1, [&] { Note("real"); }, true);
    Run(6);
    EXPECT_EQ(story, "real@3 ");
    EXPECT_TRUE(still);
}

TEST_F(Timers, ChainsRunTheirStepsInOrderIncludingThoseAddedMeanwhile) {
    const auto chain = Timmer::WaitStep(nullptr);
    chain->AddTimmerStep(0.5, [&] { Note("a"); });
    // Steps added while the chain runs queue up behind those already there, so "e" still comes
    // before "c" and "d". Each step takes a firing frame of its own: 0.5 seconds end in frame 2, 1
    // second in frame 5, 0.5 in frame 7, and the two empty waits in 8 and 9.
    chain->AddTimmerStep(1, [&] {
        Note("b");
        chain->AddTimmerStep(0, [&] { Note("c"); });
        chain->AddTimmerStep(0, [&] { Note("d"); });
    });
    chain->AddTimmerStep(0.5, [&] { Note("e"); });
    chain->StartTimmerStep();
    Run(12);
    EXPECT_EQ(story, "a@2 b@5 e@7 c@8 d@9 ");
    EXPECT_FALSE(chain);
}

TEST_F(Timers, ACallbackMayDoAnythingToItsOwnTimer) {
    const auto endless = Timmer::WaitInfinity(0, nullptr, [&](AddOn::Timmer& t) {
        Note("poll");
        if (frame == 2) t.ForceFinish();
    });
    endless->ID = "poll";
    const auto again = Timmer::Wait(0, [] {});
    // Three things happen inside one callback in frame 1: "old" is noted, a timer is added and
    // "poll" is forced. Forcing calls poll's callback once more at once, hence the second poll@1,
    // and then ends it. The added timer waits for the next frame.
    again->m_callback = [&] {
        Note("old");
        Timmer::Wait(0, [&] { Note("new"); });
        Timmer::ForceFinish("poll");
    };
    Run(1);
    EXPECT_EQ(story, "poll@1 old@1 poll@1 ");
    EXPECT_FALSE(endless);
    Run(3);
    EXPECT_EQ(story, "poll@1 old@1 poll@1 new@2 ");
}

// The exception is caught around the callback, so it neither leaves the frame nor ends the timer,
// which fires again in frame 2.
TEST_F(Timers, AFailingCallbackLeavesItsTimerGoing) {
    Timmer::WaitInfinity(0, nullptr, [&](AddOn::Timmer&) {
        Note("x");
        throw std::runtime_error("told in the log");
    });
    Run(2);
    EXPECT_EQ(story, "x@1 x@2 ");
}

// A step that throws counts as done. The next one fires a frame later, and the chain ends as
// usual.
TEST_F(Timers, AFailingStepDoesNotStopTheNext) {
    const auto chain = Timmer::WaitStep(nullptr);
    chain->AddTimmerStep(0, [] { throw std::runtime_error("told in the log"); });
    chain->AddTimmerStep(0, [&] { Note("next"); });
    chain->StartTimmerStep();
    Run(3);
    EXPECT_EQ(story, "next@2 ");
    EXPECT_FALSE(chain);
}

TEST_F(Timers, IdsFindTimersAndForcingFinishesTheRoundInProgress) {
    engine::Node* node = engine::CreateNode("page");
    const auto rounds = Timmer::Wait(0.5, 3, node, [&](int round) { Note(std::to_string(round)); });
    const auto second = Timmer::Wait(0.5, node, [&] { Note("NEVER"); });
    rounds->ID = second->ID = "wait";
    // Raised so that the second timer doesn't fire in frame 2 along with the first; NEVER would
    // show it.
    second->timerMaximum = 100;
    Run(2);
    // Only the first timer with this id is forced. Its round 1 is called at once, in frame 2, and
    // the timer ends without its last round. Find then gives the second one, which
    // StopAndDeleteAll removes without a call.
    Timmer::ForceFinish("wait");
    EXPECT_EQ(story, "0@2 1@2 ");
    EXPECT_EQ(Timmer::Find("wait"), second);
    Timmer::StopAndDeleteAll("wait");
    EXPECT_EQ(Timmer::Find("wait"), nullptr);
    engine::Destroy(node);
}

// A timer tied to a node dies with it and stays silent, while WaitDestoryActive waits for just
// that and fires in the next frame. Clear() drops waiting timers without calling them.
TEST_F(Timers, TimersEndWithTheirNodeAndTheServiceCanBeCleared) {
    engine::Node* node = engine::CreateNode("page");
    Timmer::Wait(0, node, [&] { Note("NEVER"); });
    Timmer::WaitDestoryActive(node, [&] { Note("gone"); });
    engine::Destroy(node);
    Run(1);
    Timmer::Wait(0, [&] { Note("NEVER"); });
    Clear();
    Run(2);
    EXPECT_EQ(story, "gone@1 ");
}

TEST_F(Timers, CountedWaitsGrowAndTheirHostGoes) {
    // The last argument lengthens each wait by half a second. The waits of 0.5, 1 and 1.5 seconds
    // take 2, 3 and 4 frames, so the calls come in frames 2, 5 and 9.
    const auto host = IEnume::WaitLoop(0.5, 3, [&](int i) { Note(std::to_string(i)); }, 0.5);
    Run(10);
    EXPECT_EQ(story, "0@2 1@5 2@9 ");
    EXPECT_FALSE(host);
}

TEST_F(Timers, AStoppedRoutineNeverCallsBack) {
    const auto host = IEnume::Wait(0.5, [&] { Note("NEVER"); });
    host->StopAndDeleteIEnumerator();
    Run(3);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(host);
}

TEST_F(Timers, WebFetchesCallBackWhateverTheResult) {
    // The sender stands in for the network and answers each call with an error. The callback has
    // to run all the same, with the error in its answer. Only the start of the story is compared,
    // which leaves the exact frame open.
    engine::SetWebSender([](const auto& call) { engine::FinishWeb(call, {.status = 404, .error = "404"}); });
    IEnume::WWW("http://x/y", [&](const engine::WebAnswer& a) { Note(a.error); });
    Run(3);
    engine::SetWebSender({});
    EXPECT_THAT(story, testing::StartsWith("404@"));
}

TEST_F(Timers, AJobThatFailsStillCallsBackOnce) {
    int ended = 0, done = 0;
    const auto count = [&](bool isDone) {
        ++ended;
        done += isDone;
    };
    Task::RunJob([] { throw std::runtime_error("told in the log"); }, count);
    Task::RunJob([] {}, count);
    while (ended < 2) engine::RunFrame(0.01);
    // One more frame would reveal a job calling back twice, and it lets the routines that waited
    // for the jobs go, so that none is left in the service.
    engine::RunFrame(0.01);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(done, 1);
    EXPECT_TRUE(Tools::gameservice()->GetAll<AddOn::IEnume>().empty());
}

}  // namespace
