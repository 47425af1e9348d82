// Timers: every delay, repetition, poll and countdown of the game.
//
//     Service::Timmer::Wait(0.5f, [] { Open(); });                          // once
//     Service::Timmer::Wait(1, 3, node, [](int round) { ... });             // rounds 0, 1 and 2; ends with the node
//     auto poll = Service::Timmer::WaitInfinity(0, node, [](AddOn::Timmer& t) { ... });   // every frame
//     poll->ID = "focus";
//     Service::Timmer::StopAndDelete("focus");
//
// A timer takes its first step in the frame after its creation, and the frame in which it fires adds no time. The
// returned references read none once the timer is gone. Callbacks may stop, find, force or start any timer.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace AddOn {
class Timmer;
}

namespace Service::Timmer {

using TimmerCallback = std::function<void()>;
using TimmerCallbackLoop = std::function<void(std::int32_t index)>;
using TimmerCallbackInfinity = std::function<void(AddOn::Timmer& time)>;
using Timer = engine::Ref<AddOn::Timmer>;

}  // namespace Service::Timmer

namespace AddOn {

class Timmer : public engine::Behaviour {
public:
    using realtime_update = std::function<void(float runtime)>;
    struct timestepdata {
        float waiting;
        Service::Timmer::TimmerCallback callback;
    };

    std::string ID;
    float timmerRunnig = 0;  // since the last firing
    float timerMaximum = 0;  // the period
    bool isTimmerActive = false;
    bool isLoop = false;
    std::int32_t roundRunning = 0;
    std::int32_t roundMaximum = 0;  // 0: no limit
    bool isIgnoreTimeScale = false;  // real time instead of game time
    Service::Timmer::TimmerCallback m_callback;
    Service::Timmer::TimmerCallbackLoop m_callbackloop;
    Service::Timmer::TimmerCallbackInfinity m_callbackinfinity;
    realtime_update RealtimeUpdate;  // called each frame, with the elapsed time

    void TimmerStart(float waiting, Service::Timmer::TimmerCallback);
    void TimmerRoundStart(float waiting, std::int32_t countloop, Service::Timmer::TimmerCallbackLoop);
    void TimmerInfinityStart(float waiting, Service::Timmer::TimmerCallbackInfinity);

    // A chain of waits. Steps may be added while it runs.
    void AddTimmerStep(float waiting, Service::Timmer::TimmerCallback callback) { timestepdatas.push_back({waiting, std::move(callback)}); }
    void StartTimmerStep();

    void StopAndDelete();
    void ForceFinish();  // runs the callback at once, then ends
    void ResetAndPlayAgian();

    void Step() override;

private:
    void Begin(float waiting, std::int32_t rounds, bool loops);
    void CallBack(std::int32_t round);
    void RunTimeStep();

    std::size_t indextimestep = 0;
    std::vector<timestepdata> timestepdatas;
};

}  // namespace AddOn

namespace Service::Timmer {

// Without a node a timer lives on the node "#GameService", which survives scene loads.
Timer Wait(float waiting, TimmerCallback, bool isIgnoreTimeScale = false);
Timer Wait(float waiting, engine::Node* root, TimmerCallback, bool isIgnoreTimeScale = false);
Timer Wait(float waiting, std::int32_t Round, TimmerCallbackLoop, bool isIgnoreTimeScale = false);
Timer Wait(float waiting, std::int32_t Round, engine::Node* root, TimmerCallbackLoop, bool isIgnoreTimeScale = false);
Timer WaitInfinity(float waiting, engine::Node* root, TimmerCallbackInfinity, bool isIgnoreTimeScale = false);
Timer WaitStep(engine::Node* root, bool isIgnoreTimeScale = false);  // then AddTimmerStep for each, then StartTimmerStep
Timer WaitDestoryActive(engine::Node* watched, TimmerCallback, bool isIgnoreTimeScale = false);

// By ID, on active nodes. IDs may repeat: only the last of these functions affects more than one.
Timer Find(std::string_view ID);
void StopAndDelete(std::string_view ID);
void ForceFinish(std::string_view ID);
void StopAndDeleteAll(std::string_view ID);

// Counts time for an owner that calls it every frame.
class Update {
public:
    bool IsPause = false;
    float Runtime = 0;

    void OnUpdate(float max, float speed, const TimmerCallback& timeout);
    void Done();  // acts as if the time were up
    void Reset() { Runtime = 0; }

private:
    TimmerCallback m_timeout;
};

}  // namespace Service::Timmer
