// Runs asynchronous jobs: each gets a callback to call when it is done.
//
//     SequenceJobManager jobs;
//     jobs.AddJob("ask", [](auto done) { Ask(done); });
//     jobs.AddJob("save", [](auto done) { Save(done); });
//     jobs.Run([] { OpenMenu(); });                // after the last one; at once when there are none
//
// If a job is done before its function returns, the next one starts within that call.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/Fields.h"

ENUM(JobStatus, Idle, Running, Done)

class JobManager {
public:
    using Action = std::function<void()>;
    using JobAction = std::function<void(Action done)>;

    struct Job {
        std::string stackname;
        Action jobAction;
        JobStatus jobStatus{};
        void Run();
    };
    using Entry = std::shared_ptr<Job>;

    explicit JobManager(bool startImmediately = false) : StartImmediately(startImmediately) {}
    virtual ~JobManager() = default;

    Entry AddJob(std::string name, JobAction, Action callback = {});
    void Run(Action onfinish);
    void Clear();
    void ForceFinish();

    bool IsRunning = false;
    const bool StartImmediately;
    Action onFinish;
    int jobCount = 0, jobCompleteCount = 0;  // since the last Clear()
    std::vector<Entry> jobs;

protected:
    virtual void Run() = 0;
    virtual void OnAdded(const Entry&) = 0;
    virtual void OnActionComplete() = 0;
    void Finish();

private:
    // Lets late callbacks of cleared jobs be ignored.
    std::shared_ptr<int> life = std::make_shared<int>(0);
};

// One after another, in the order added.
class SequenceJobManager : public JobManager {
public:
    using JobManager::JobManager;
    using JobManager::Run;

protected:
    void Run() override;
    void OnAdded(const Entry&) override;
    void OnActionComplete() override;
};

// All at once.
class SimultaneousJobManager : public JobManager {
public:
    using JobManager::JobManager;
    using JobManager::Run;

protected:
    void Run() override;
    void OnAdded(const Entry&) override;
    void OnActionComplete() override;
};
