/*
 * Checks lists of named functions, which are called together, by tag or by name, and the job
 * manager that runs steps in sequence. Most tests let each function append a letter to a story, so
 * the final string shows both what ran and in which order.
 */
#include "foundation/jobs/FunctionCalling.h"

#include <gtest/gtest.h>

#include "foundation/jobs/JobManager.h"

namespace {

using Service::Formula;
using Service::Tools::FunctionCalling;

TEST(FunctionCalling, AddingANameAgainReplacesItsFunctionAndTag) {
    FunctionCalling turns;
    std::string story;
    turns.Add("a", "t1", [&] { story += '1'; });
    turns.Add("a", "t2", [&] { story += '2'; });
    // Adds nothing, since "a" moved to t2 when it was added again.
    turns.CallAll("t1");
    turns.CallAll("t2");
    EXPECT_EQ(story, "2");
}

TEST(FunctionCalling, FunctionsMayBeAddedAndRemovedDuringACall) {
    FunctionCalling turns;
    std::string story;
    turns.Add("once", true, [&](const Formula& f) {
        story += f["who"].Text;
        turns.Add("next", [&] { story += 'n'; });
        turns.Des("last");
    });
    turns.Add("last", "lesson", [&] { story += 'l'; });
    turns.CallAll(Formula("who", "me"));
    EXPECT_EQ(story, "mel") << "functions removed during the call still run, added ones don't";
    // "once" was removed after its first call and "last" by Des, so only "next" adds its letter.
    turns.CallAll();
    EXPECT_EQ(story, "meln");
}

TEST(FunctionCalling, AFailingFunctionDoesNotStopTheOthers) {
    FunctionCalling turns;
    std::string story;
    turns.Add("once", true, [] { throw std::runtime_error("told in the log"); });
    turns.Add("other", [&] { story += 'o'; });
    turns.CallAll();
    EXPECT_EQ(story, "o");
    // A function added to run once is removed even when it throws.
    EXPECT_FALSE(turns.Get("once"));
}

TEST(JobManager, AFailingStepCountsAsDone) {
    SequenceJobManager jobs;
    std::string story;
    jobs.AddJob("ask", [&](auto done) {
        // done() runs what is left, including the final callback, before it returns, so '3' comes
        // last.
        done();
        story += '3';
    });
    jobs.AddJob("gift", [](auto) { throw std::runtime_error("told in the log"); });
    jobs.AddJob("save", [&](auto done) {
        story += '1';
        done();
    });
    jobs.Run([&] { story += '2'; });
    EXPECT_EQ(story, "123");
}

TEST(FunctionCalling, OnlyAnEmptyListFinishesByItself) {
    FunctionCalling turns;
    int finished = 0;
    const auto done = [&] { ++finished; };
    turns.CallAll({}, done);
    EXPECT_EQ(finished, 1);
    turns.CallAll({}, [&] { turns.Add("late", [&] { finished = 9; }); });
    EXPECT_EQ(finished, 1) << "a function added at the end waits for the next call";
    turns.Clear();
    // This one reports its own end; "b" takes no callback and reports nothing, so finished rises
    // by one, from 1 to 2.
    turns.Add("a", "", [](const Formula&, const FunctionCalling::OnFinish& f) { f(); });
    turns.Add("b", "lesson", [] {});
    turns.CallAll({}, done);
    EXPECT_EQ(finished, 2);
    // A tag or name without a match does not call done, as the list itself is not empty.
    turns.CallAll("nobody", {}, done);
    turns.Call("missing", {}, done);
    EXPECT_EQ(finished, 2);
    // The empty string is a tag like any other here: "a" goes and "b" stays.
    turns.Clear("");
    EXPECT_FALSE(turns.Get("a"));
    EXPECT_TRUE(turns.Get("b"));
}

}  // namespace
