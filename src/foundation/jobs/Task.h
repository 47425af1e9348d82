// Long work on a thread of its own, with the answer on the main thread.
//
//     Service::Task::RunJob([text] { Check(*text); }, [text](bool isDone) { Show(*text, isDone); });
//
// The job touches no nodes, formulas or tags. isDone is false when it threw; what it threw is in the log.
#pragma once
#include <functional>

namespace Service::Task {

void RunJob(std::function<void()> job, std::function<void(bool isDone)> callback = {});

}  // namespace Service::Task
