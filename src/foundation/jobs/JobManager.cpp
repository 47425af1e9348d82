/*
 * Counts finished jobs against added ones and runs the final callback when the two meet. AddJob
 * gives each action a done callback, which marks the job, runs the job's own callback and calls
 * OnActionComplete. There and in OnAdded, the subclasses decide what starts next. Clear also
 * replaces the life token, so that earlier done callbacks have no effect.
 */
#include "foundation/jobs/JobManager.h"

#include "engine/Guarded.h"
#include "engine/Log.h"

void JobManager::Job::Run() {
    // Run can meet jobs that were already started when they were added.
    if (jobStatus != JobStatus::Idle) return;
    jobStatus = JobStatus::Running;
    if (jobAction) jobAction();
}

JobManager::Entry JobManager::AddJob(std::string name, JobAction action, Action callback) {
    auto job = std::make_shared<Job>();
    job->stackname = std::move(name);
    // Weak, because the job owns its action and the action owns done; a strong pointer would keep
    // the job alive in a cycle.
    const std::weak_ptr<Job> weak = job;
    const std::weak_ptr<int> alive = life;
    const auto done = [this, alive, weak, callback = std::move(callback)] {
        const Entry job = weak.lock();
        if (!alive.lock() || !job || job->jobStatus == JobStatus::Done) return;
        job->jobStatus = JobStatus::Done;
        if (callback) callback();
        // The callback may have cleared or destroyed the manager.
        if (alive.lock()) OnActionComplete();
    };
    job->jobAction = [action = std::move(action), done] {
        try {
            action(done);
        } catch (...) {  // later jobs still run
            engine::LogThrown(nullptr);
            done();
        }
    };
    jobs.push_back(job);
    // Counted before OnAdded, since a job started there can finish at once and compare the counts.
    ++jobCount;
    OnAdded(job);
    return job;
}

void JobManager::Run(Action onfinish) {
    if (jobCount == 0) {
        if (onfinish) onfinish();
        return;
    }
    onFinish = std::move(onfinish);
    Run();
}

void JobManager::Clear() {
    jobs.clear();
    IsRunning = false;
    onFinish = nullptr;
    jobCount = jobCompleteCount = 0;
    life = std::make_shared<int>(0);
}

void JobManager::ForceFinish() {
    const Action finish = onFinish;
    if (finish) finish();
    Clear();
}

// Clears the list before the final callback, which may destroy or refill it.
void JobManager::Finish() {
    const Action finish = std::exchange(onFinish, nullptr);
    Clear();
    if (finish) finish();
}

void SequenceJobManager::OnAdded(const Entry& job) {
    if (!StartImmediately || IsRunning) return;
    IsRunning = true;
    job->Run();
}
void SequenceJobManager::Run() {
    if (std::size_t(jobCompleteCount) >= jobs.size()) return;
    IsRunning = true;
    // Jobs finish in order, so the number of finished ones is the index of the next: after the
    // first of three it is 1.
    const Entry job = jobs[std::size_t(jobCompleteCount)];
    engine::LogInfo("Job : " + job->stackname);
    job->Run();
}
void SequenceJobManager::OnActionComplete() {
    if (++jobCompleteCount != jobCount) return Run();
    engine::LogInfo("Job : Done");
    Finish();
}

void SimultaneousJobManager::OnAdded(const Entry& job) {
    if (!StartImmediately && !IsRunning) return;
    IsRunning = true;
    job->Run();
}
void SimultaneousJobManager::Run() {
    IsRunning = true;
    // A copy, since jobs that are done at once can lead to Finish, which empties the list during
    // the loop.
    const auto all = jobs;
    for (const Entry& job : all) job->Run();
}
void SimultaneousJobManager::OnActionComplete() {
    if (++jobCompleteCount == jobCount) Finish();
}
