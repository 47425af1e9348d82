/*
 * Counts frame time for timers: Step adds to timmerRunnig until it reaches timerMaximum, then
 * closes the round and runs the callbacks. The start functions store a callback and pass the
 * period, round limit and loop flag to Begin, which switches counting on. A chain of waits takes
 * the same path, with a callback that begins the next wait. The Service::Timmer functions create
 * and configure timers or find them by ID, while Update is a separate counter advanced by its
 * owner.
 */
#include "foundation/time/Timmer.h"

#include "engine/Guarded.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/time/GameService.h"

namespace AddOn {
namespace {

// Calls a callback, if set. It is moved out during the call, so that it may set another one or finish its own timer.
template <class F, class... A> void Call(F& callback, A&&... arguments) {
    if (!callback) return;
    struct Aside {
        F &place, running;
        // Runs even if the callback throws, and puts it back unless a new one has been set
        // meanwhile.
        ~Aside() {
            if (!place) place = std::move(running);
        }
    } aside{callback, std::exchange(callback, nullptr)};
    aside.running(std::forward<A>(arguments)...);
}

}  // namespace

// Leaves timmerRunnig and roundRunning alone, so a restart midway keeps the elapsed time and the
// round count; ResetAndPlayAgian clears them.
void Timmer::Begin(float waiting, std::int32_t rounds, bool loops) {
    timerMaximum = waiting;
    roundMaximum = rounds;
    isLoop = loops;
    isTimmerActive = true;
}

void Timmer::TimmerStart(float waiting, Service::Timmer::TimmerCallback callback) {
    m_callback = std::move(callback);
    Begin(waiting, 0, false);
}
void Timmer::TimmerRoundStart(float waiting, std::int32_t countloop, Service::Timmer::TimmerCallbackLoop callback) {
    // To Step 0 means no limit, so the timer still starts and repeats. A negative count ends it
    // after the first round.
    if (countloop == 0) engine::LogError("!!! TimmerRoundStart roundMaximum is 0 == inityLoop!!!");
    m_callbackloop = std::move(callback);
    Begin(waiting, countloop, true);
}
void Timmer::TimmerInfinityStart(float waiting, Service::Timmer::TimmerCallbackInfinity callback) {
    m_callbackinfinity = std::move(callback);
    Begin(waiting, 0, true);
}

void Timmer::StartTimmerStep() {
    if (indextimestep >= timestepdatas.size()) return;
    // This may replace the callback that is running right now, which works because Call has moved
    // that one aside.
    m_callback = [this] { RunTimeStep(); };
    Begin(timestepdatas[indextimestep].waiting, std::int32_t(timestepdatas.size()), true);
}
void Timmer::RunTimeStep() {
    // Moved out first: the callback may add a step, and a growing vector would relocate the
    // function while it runs.
    const Service::Timmer::TimmerCallback callback = std::move(timestepdatas[indextimestep].callback);
    if (callback) engine::Guarded(GetNode(), callback);
    ++indextimestep;
    if (indextimestep < timestepdatas.size()) StartTimmerStep();
    else StopAndDelete();
}

void Timmer::StopAndDelete() {
    isTimmerActive = false;
    engine::Destroy(this);
}
void Timmer::ForceFinish() {
    // The index that the next regular firing would pass, as Step adds 1 and then subtracts it.
    CallBack(roundRunning);
    StopAndDelete();
}
void Timmer::ResetAndPlayAgian() {
    timmerRunnig = 0;
    roundRunning = 0;
    isTimmerActive = true;
}

void Timmer::Step() {
    if (!isTimmerActive) return;
    Call(RealtimeUpdate, timmerRunnig);
    // With a period of 0.5 and frames of 0.2 the time goes 0.2, 0.4, 0.6, and the fourth step
    // fires. A period of 0 fires at every step.
    if (timmerRunnig < timerMaximum) {
        timmerRunnig += isIgnoreTimeScale ? engine::RealStep() : engine::GameStep();
        return;
    }
    // All state is updated before the first callback, which may throw, stop this timer or restart it.
    ++roundRunning;
    // For 3 rounds the callbacks get 0, 1 and 2; at the third, roundRunning is 3 and the timer is
    // stopped before its last callback.
    if (roundMaximum != 0 && roundRunning >= roundMaximum) isLoop = false;
    if (!isLoop) StopAndDelete();
    timmerRunnig = 0;
    CallBack(roundRunning - 1);
}

void Timmer::CallBack(std::int32_t round) {
    Call(m_callback);
    Call(m_callbackloop, round);
    Call(m_callbackinfinity, *this);
}

}  // namespace AddOn

namespace Service::Timmer {
namespace {

AddOn::Timmer* Make(engine::Node* root, bool isIgnoreTimeScale) {
    AddOn::Timmer* timer = Tools::AddTimmer(root);
    timer->isIgnoreTimeScale = isIgnoreTimeScale;
    return timer;
}

}  // namespace

Timer Wait(float waiting, TimmerCallback callback, bool isIgnoreTimeScale) {
    return Wait(waiting, nullptr, std::move(callback), isIgnoreTimeScale);
}
Timer Wait(float waiting, engine::Node* root, TimmerCallback callback, bool isIgnoreTimeScale) {
    AddOn::Timmer* timer = Make(root, isIgnoreTimeScale);
    timer->TimmerStart(waiting, std::move(callback));
    return timer;
}
Timer Wait(float waiting, std::int32_t Round, TimmerCallbackLoop callback, bool isIgnoreTimeScale) {
    return Wait(waiting, Round, nullptr, std::move(callback), isIgnoreTimeScale);
}
Timer Wait(float waiting, std::int32_t Round, engine::Node* root, TimmerCallbackLoop callback, bool isIgnoreTimeScale) {
    AddOn::Timmer* timer = Make(root, isIgnoreTimeScale);
    timer->TimmerRoundStart(waiting, Round, std::move(callback));
    return timer;
}
Timer WaitInfinity(float waiting, engine::Node* root, TimmerCallbackInfinity callback, bool isIgnoreTimeScale) {
    AddOn::Timmer* timer = Make(root, isIgnoreTimeScale);
    timer->TimmerInfinityStart(waiting, std::move(callback));
    return timer;
}
Timer WaitStep(engine::Node* root, bool isIgnoreTimeScale) { return Make(root, isIgnoreTimeScale); }

Timer WaitDestoryActive(engine::Node* watched, TimmerCallback callback, bool isIgnoreTimeScale) {
    const auto poll = [node = engine::Ref<engine::Node>(watched), callback = std::move(callback)](AddOn::Timmer& timer) {
        // This poll fires at every step, so the count is cleared to keep it from growing without
        // end.
        timer.roundRunning = 0;
        if (node) return;
        timer.StopAndDelete();
        if (callback) callback();
    };
    // Not placed on the watched node, since the timer would then end with it and couldn't report.
    return WaitInfinity(0, nullptr, poll, isIgnoreTimeScale);
}

Timer Find(std::string_view ID) {
    for (AddOn::Timmer* timer : engine::FindAll<AddOn::Timmer>())
        if (timer->ID == ID) return timer;
    return nullptr;
}
void StopAndDelete(std::string_view ID) {
    if (const Timer timer = Find(ID)) timer->StopAndDelete();
}
void ForceFinish(std::string_view ID) {
    if (const Timer timer = Find(ID)) timer->ForceFinish();
}
void StopAndDeleteAll(std::string_view ID) {
    for (AddOn::Timmer* timer : engine::FindAll<AddOn::Timmer>())
        if (timer->ID == ID) timer->StopAndDelete();
}

void Update::OnUpdate(float max, float speed, const TimmerCallback& timeout) {
    m_timeout = timeout;
    if (IsPause) return;
    if (max > Runtime) Runtime += engine::GameStep() * speed;
    else Done();
}
void Update::Done() {
    // Runs a copy, as the callback may call OnUpdate and replace m_timeout. Runtime is cleared
    // afterwards, so the callback still sees the time reached.
    if (const TimmerCallback timeout = m_timeout) timeout();
    Runtime = 0;
}

}  // namespace Service::Timmer
