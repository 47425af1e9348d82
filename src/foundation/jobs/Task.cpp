/*
 * Runs the work as an engine job while a coroutine waits for its end and then reports the result.
 */
#include "foundation/jobs/Task.h"

#include "engine/Job.h"
#include "foundation/time/IEnume.h"

namespace Service::Task {
namespace {

// Parameters are taken by value, since the coroutine outlives the call.
engine::Routine Follow(std::function<void()> work, std::function<void(bool)> callback) {
    const engine::Job job("job", std::move(work));
    co_await engine::Until([&job] { return job.HasEnded(); });
    if (callback) callback(job.IsDone());
}

}  // namespace

void RunJob(std::function<void()> job, std::function<void(bool)> callback) {
    // An empty function would throw when called.
    if (!job) job = [] {};
    IEnume::StartCorotine(Follow(std::move(job), std::move(callback)));
}

}  // namespace Service::Task
