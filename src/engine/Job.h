// Work on a thread of its own. It must not use nodes; the main thread polls for its end, or the work uses Post().
//
//     engine::Job job("save", [text] { core::WriteFile(file, text); });
//     co_await engine::Until([&] { return job.HasEnded(); });
//     if (job.HasFailed()) ...                   // what it threw is in the log
#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>

namespace engine {

class Job {  // a handle; the work continues without it
public:
    Job() = default;
    Job(std::string name, std::function<void()> work);

    bool IsDone() const { return state && state->now == Now::done; }
    bool HasFailed() const { return state && state->now == Now::failed; }
    bool HasEnded() const { return !IsRunning(); }
    bool IsRunning() const { return state && state->now == Now::running; }

private:
    enum class Now : std::uint8_t { running, done, failed };
    struct State {
        std::atomic<Now> now = Now::running;
    };
    std::shared_ptr<State> state;
};

// Waits until every job has ended, at most this long; false when some still run.
bool WaitForJobs(double seconds);

}  // namespace engine
