// The thread on which all web calls run; Web.h is what the game uses.
#pragma once
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Web.h"

namespace engine {

class WebThread {
public:
    using State = std::shared_ptr<WebCall::State>;

    static WebThread& Get();
    void Start(State);

private:
    struct Transfer;
    WebThread();
    void Run();
    void Stop();
    void Begin(State);
    void Check(Transfer&);  // silence and cancelling
    void End(void* handle, std::string error);

    void* multi;
    std::mutex mutex;
    std::vector<State> incoming;
    std::vector<std::unique_ptr<Transfer>> transfers;
    bool isStopping = false;
    std::thread thread;
};

}  // namespace engine
