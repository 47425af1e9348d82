/*
 * Runs each job on a detached thread and records its end in two places. The shared State tells the
 * handles how the job went, and it lives on in the thread if the handles are dropped. The count in
 * RunningJobs lets WaitForJobs() wait for all jobs together.
 */
#include "engine/Job.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/Log.h"

namespace engine {
namespace {

struct RunningJobs {
    std::mutex mutex;
    std::condition_variable ended;
    int count = 0;
};
RunningJobs& GetRunning() {
    static auto* running = new RunningJobs;  // never destroyed: a late job may end after main()
    return *running;
}

}  // namespace

Job::Job(std::string name, std::function<void()> work) : state(std::make_shared<State>()) {
    {
        // Counted before the thread exists, so a WaitForJobs() right after this can't miss the
        // job.
        std::lock_guard lock(GetRunning().mutex);
        ++GetRunning().count;
    }
    const auto run = [state = state, name = std::move(name), work = std::move(work)]() mutable {
        Now now = Now::done;
        try {
            work();
        } catch (const std::exception& e) {
            LogError(name + ": " + e.what());
            now = Now::failed;
        } catch (...) {
            LogError(name + ": unknown failure");
            now = Now::failed;
        }
        work = {};  // frees what it captured before the job reads as ended
        // Set before the count drops: once WaitForJobs() returns true, the jobs it waited for read
        // as ended.
        state->now = now;
        std::lock_guard lock(GetRunning().mutex);
        --GetRunning().count;
        GetRunning().ended.notify_all();
    };
    try {
        std::thread(run).detach();
    } catch (const std::system_error& e) {
        LogError(std::string("cannot start a thread for a job: ") + e.what());
        // No thread will do this, so the job is marked as failed and uncounted here; otherwise
        // WaitForJobs() would wait its full time.
        state->now = Now::failed;
        std::lock_guard lock(GetRunning().mutex);
        --GetRunning().count;
    }
}

bool WaitForJobs(double seconds) {
    std::unique_lock lock(GetRunning().mutex);
    // The condition is tested first, so with no jobs it returns true at once.
    return GetRunning().ended.wait_for(lock, std::chrono::duration<double>(seconds), [] { return GetRunning().count == 0; });
}

}  // namespace engine
