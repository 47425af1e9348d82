// Runs long work on a thread of its own, with a callback on the main thread.
//
//     Service::Task::RunJob([text] { Check(*text); }, [text](bool isDone) { Show(*text, isDone); });
//
// The job must not use nodes, formulas or tags. isDone is false if it threw an exception, which is logged.
#pragma once
#include <functional>

namespace Service::Task {

void RunJob(std::function<void()> job, std::function<void(bool isDone)> callback = {});

}  // namespace Service::Task
