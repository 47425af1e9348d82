/*
 * Drives the game frame by frame. World::Run() delivers the notices, loads a requested scene,
 * advances the clocks and then goes through the phases in a fixed order, with the engine's own
 * part of a phase before the work that modules added. Other threads reach the main thread through
 * Post(), whose list is the part guarded by a mutex. Callbacks run through Guarded(), so one that
 * throws doesn't stop the frame. Quit() starts the ending, HasEnded() tells the main loop when to
 * stop, and CloseGame() comes after the last frame.
 */
#include "engine/Frame.h"

#include <algorithm>
#include <chrono>
#include <limits>
#include <thread>

#include "engine/Job.h"
#include "engine/Log.h"
#include "engine/SavedValues.h"
#include "engine/World.h"
#include "engine/sound/Mixer.h"

namespace engine {
namespace {

constexpr double fixedLength = 0.02;
constexpr double longestStep = 1.0 / 3;
constexpr double longestQuit = 10;

struct Posted {
    std::mutex mutex;
    std::vector<std::function<void()>> calls;
};
Posted& GetPosted() {
    // Never destroyed, so a thread that is still running while the program exits can post without
    // touching a dead mutex.
    static auto* posted = new Posted;
    return *posted;
}

// Empties the list under the lock and hands it over, so the calls run without the lock. A call may
// therefore use Post() itself; what it posts waits for the next round.
std::vector<std::function<void()>> TakePosted() {
    std::lock_guard lock(GetPosted().mutex);
    return std::exchange(GetPosted().calls, {});
}

}  // namespace

void World::AddWork(Phase phase, std::function<void()> run, int order) {
    using Plain = void (*)();
    auto& list = work[std::size_t(phase)];
    // target() finds plain functions only. A lambda has a type of its own, so adding the same one
    // twice runs it twice. The order isn't compared: a function already in this phase keeps its
    // first order.
    if (const Plain* plain = run.target<Plain>())
        for (const Work& w : list)
            if (const Plain* other = w.run.target<Plain>(); other && *other == *plain) return;
    // Inserts before the first higher order, so equal orders run in the order they were added:
    // with 0, 0, 5 in the list, a new 0 becomes the third.
    const auto at = std::find_if(list.begin(), list.end(), [&](const Work& w) { return w.order > order; });
    list.insert(at, {std::move(run), order});
}

void World::RunPhase(Phase phase) {
    auto& list = work[std::size_t(phase)];
    for (std::size_t i = 0; i < list.size(); ++i) Guarded(nullptr, list[i].run);
}

void World::StartBehaviours() {
    std::vector<Behaviour*> due;
    // Sorts out the list before any Start() runs, since a Start() may change it. A behaviour with
    // onSince 7 stays in the list during frame 7 and is due in frame 8.
    std::erase_if(starting, [&](Behaviour* b) {
        if (!b->isOn || b->onSince >= frame) return !b->isOn;  // it returns to the list when it is enabled again
        due.push_back(b);
        return true;
    });
    for (Behaviour* b : due) {
        // Checked again because the Start() of an earlier one may have destroyed this one or
        // switched it off.
        if (!b->IsAlive() || !b->isOn || b->isStarted) continue;
        // Set before the call, so a Start() that throws isn't tried again.
        b->isStarted = true;
        Guarded(b->node, [&] { b->Start(); });
    }
}

void World::StepAll() {
    // An index, not an iterator, stays valid if a Step() makes the list grow.
    for (std::size_t i = 0; i < stepping.size(); ++i) {
        Behaviour* b = stepping[i];
        if (b->isOn && b->isStarted && b->onSince < frame && b->IsAlive()) Guarded(b->node, [&] { b->Step(); });
    }
}

// Pays off the game time in fixedOwed in steps of 0.02 s and keeps the rest for later frames.
// Frames of 1/60 s owe 0.0167 (no step), then 0.0333 (one step, 0.0133 left), then 0.03 (one step,
// 0.01 left). While it runs, gameStep holds the fixed length, and the frame's own length is put
// back at the end.
void World::FixedSteps() {
    const float step = gameStep;
    // The small tolerance lets a debt that rounding left a hair below 0.02 still count as a whole
    // step.
    for (; fixedOwed >= fixedLength - 1e-9; fixedOwed -= fixedLength) {
        gameStep = float(fixedLength);
        for (std::size_t i = 0; i < fixedStepping.size(); ++i) {
            Behaviour* b = fixedStepping[i];
            if (b->isOn && b->isStarted && b->onSince < frame && b->IsAlive()) Guarded(b->node, [&] { b->FixedStep(); });
        }
        ResumeRoutines(waitingForFixedStep);
        RunPhase(Phase::fixedStep);
    }
    gameStep = step;
}

void World::Tell(Notice notice) { notices.push_back(notice); }

void World::DeliverNotices() {
    // Takes the list first: a notice sent by one of these callbacks waits for the next frame.
    for (const Notice notice : std::exchange(notices, {})) {
        // Held as Ref because a callback may destroy a later listener; that one then tests false
        // and is skipped.
        std::vector<Ref<Behaviour>> listeners;
        for (Behaviour* b : FindAll<Behaviour>())
            if (b->isOn) listeners.push_back(b);
        // Set even if nobody listens, as HasEnded() stays false without it.
        if (notice == Notice::quit) quitTime = realTime;
        for (const Ref<Behaviour>& b : listeners) {
            if (!b) continue;
            Guarded(b->node, [&] {
                switch (notice) {
                    case Notice::focusLost:
                    case Notice::focusGained: return b->FocusChanged(notice == Notice::focusGained);
                    case Notice::paused:
                    case Notice::resumed: return b->PauseChanged(notice == Notice::paused);
                    case Notice::quit: return b->Quitting();
                }
            });
        }
    }
}

void World::Run(double seconds, double longestGameStep) {
    DeliverNotices();
    RunPhase(Phase::between);
    LoadRequestedScene();
    WriteSavedNowAndThen();

    ++frame;
    // Only game time is capped. After a hang of 2 s at speed 1, with a limit of 1/3 s, realTime
    // grows by 2 and gameTime by 0.333, which also bounds the number of fixed steps.
    const double game = std::min(seconds * speed, longestGameStep);
    realStep = float(seconds);
    gameStep = float(game);
    realTime += seconds;
    gameTime += game;
    fixedOwed += game;
    // Taken before the sample work and run after it, so anything posted from here on, even by
    // these calls, waits for the next frame.
    const auto calls = TakePosted();
    RunPhase(Phase::sample);
    for (const auto& call : calls) Guarded(nullptr, call);

    StartBehaviours();
    RunPhase(Phase::start);
    RunPhase(Phase::pointer);
    FixedSteps();
    StepAll();
    RunPhase(Phase::step);
    ResumeRoutines(waiting);
    RunPhase(Phase::routines);
    RunPhase(Phase::motion);
    RunQueued();
    RunPhase(Phase::queued);
    // Comes after the behaviours, routines and queued hooks of this frame, which may still hold
    // plain pointers to destroyed objects.
    RemoveDestroyed();
    RunPhase(Phase::removal);
    RunPhase(Phase::layout);
    RunPhase(Phase::draw);
    ResumeRoutines(ending);
    RunPhase(Phase::frameEnd);
}

void AddFrameWork(Phase phase, std::function<void()> run, int order) { World::Get().AddWork(phase, std::move(run), order); }

void Post(std::function<void()> call) {
    std::lock_guard lock(GetPosted().mutex);
    GetPosted().calls.push_back(std::move(call));
}

void RunPosted() {
    for (const auto& call : TakePosted()) Guarded(nullptr, call);
}

// No cap here: the caller's length counts in full, times the speed.
void RunFrame(double seconds) { World::Get().Run(seconds, std::numeric_limits<double>::infinity()); }

namespace {
using Clock = std::chrono::steady_clock;
Clock::time_point lastFrame = Clock::now();
int frameRate = 60;
}  // namespace

void RunFrame() {
    // With vertical sync, drawing already takes the whole frame; this only sleeps if more than a moment is left.
    const Clock::time_point due = lastFrame + std::chrono::nanoseconds(1'000'000'000 / frameRate);
    // At 60 frames per second a frame is due 16.67 ms after the last. With 5 ms used it sleeps for
    // the rest; with 1 ms left it goes straight on.
    if (due - Clock::now() > std::chrono::milliseconds(2)) std::this_thread::sleep_until(due);
    const Clock::time_point now = Clock::now();
    const double seconds = std::chrono::duration<double>(now - lastFrame).count();
    // Counts from the actual time, not from the due time, so a late frame isn't made up for by
    // shorter ones.
    lastFrame = now;
    World::Get().Run(seconds, longestStep);
}
int GetFrameRate() { return frameRate; }
// The lower bound also keeps the division in RunFrame() away from zero.
void SetFrameRate(int rate) { frameRate = std::clamp(rate, 1, 1000); }

void TellFocus(bool hasFocus) { World::Get().Tell(hasFocus ? World::Notice::focusGained : World::Notice::focusLost); }
void TellPause(bool isPaused) {
    World::Get().Tell(isPaused ? World::Notice::paused : World::Notice::resumed);
    // Restarts the measurement, so the next frame's length doesn't include the pause.
    if (!isPaused) lastFrame = Clock::now();
}

void Quit() {
    World& world = World::Get();
    // The exchange makes a second Quit() do nothing, so Quitting() is called for one notice only.
    if (!std::exchange(world.isQuitting, true)) world.Tell(World::Notice::quit);
}
bool IsQuitting() { return World::Get().isQuitting; }
std::shared_ptr<void> HoldQuit() {
    // The world keeps just a weak pointer. All holders share one object, whose value means
    // nothing: only its life counts.
    std::shared_ptr<void> hold = World::Get().quitHold.lock();
    if (!hold) World::Get().quitHold = hold = std::make_shared<char>();
    return hold;
}
bool HasEnded() {
    const World& world = World::Get();
    // quitTime is set when the notice is delivered, so a hold taken in Quitting() is in place
    // before the main loop asks after that frame.
    return world.quitTime && (world.quitHold.expired() || world.realTime >= *world.quitTime + longestQuit);
}
void CloseGame() {
    World::Get().Reset();
    Mixer::Get().Close();
    ForgetSaved();
    // Last, so that jobs started by the steps above are waited for too.
    if (!WaitForJobs(2)) LogWarning("some background work was cut off");
}

}  // namespace engine
