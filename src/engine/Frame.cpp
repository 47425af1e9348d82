#include "engine/Frame.h"

#include <algorithm>
#include <chrono>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"

namespace engine {
namespace {

constexpr double fixedLength = 0.02;
constexpr double longestStep = 1.0 / 3;

struct Posted {
    std::mutex mutex;
    std::vector<std::function<void()>> calls;
};
Posted& GetPosted() {
    static auto* posted = new Posted;
    return *posted;
}

}  // namespace

void World::AddWork(Phase phase, std::function<void()> run, int order) {
    auto& list = work[std::size_t(phase)];
    const auto at = std::find_if(list.begin(), list.end(), [&](const Work& w) { return w.order > order; });
    list.insert(at, {std::move(run), order});
}

void World::RunPhase(Phase phase) {
    auto& list = work[std::size_t(phase)];
    for (std::size_t i = 0; i < list.size(); ++i) Guarded(nullptr, list[i].run);
}

void World::StartBehaviours() {
    std::vector<Behaviour*> due;
    std::erase_if(starting, [&](Behaviour* b) {
        if (!b->isOn || b->onSince >= frame) return !b->isOn;  // switched on again, it comes back into the list
        due.push_back(b);
        return true;
    });
    for (Behaviour* b : due) {
        if (!b->IsAlive() || !b->isOn || b->isStarted) continue;
        b->isStarted = true;
        Guarded(b->node, [&] { b->Start(); });
    }
}

void World::StepAll() {
    for (std::size_t i = 0; i < stepping.size(); ++i) {
        Behaviour* b = stepping[i];
        if (b->isOn && b->isStarted && b->onSince < frame && b->IsAlive()) Guarded(b->node, [&] { b->Step(); });
    }
}

void World::FixedSteps() {
    const float step = gameStep;
    for (fixedOwed += step; fixedOwed >= fixedLength - 1e-9; fixedOwed -= fixedLength) {
        gameStep = float(fixedLength);
        for (std::size_t i = 0; i < fixedStepping.size(); ++i) {
            Behaviour* b = fixedStepping[i];
            if (b->isOn && b->isStarted && b->onSince < frame && b->IsAlive()) Guarded(b->node, [&] { b->FixedStep(); });
        }
        RunPhase(Phase::fixedStep);
    }
    gameStep = step;
}

void World::Run(double seconds) {
    RunPhase(Phase::between);
    LoadRequestedScene();

    ++frame;
    realStep = float(seconds);
    gameStep = float(seconds * speed);
    realTime += seconds;
    gameTime += seconds * speed;
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(GetPosted().mutex);
        calls.swap(GetPosted().calls);
    }
    for (auto& call : calls) Guarded(nullptr, call);
    RunPhase(Phase::sample);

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

void RunFrame(double seconds) { World::Get().Run(seconds); }
void RunFrame() {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point last = Clock::now();
    const Clock::time_point now = Clock::now();
    const double seconds = std::chrono::duration<double>(now - last).count();
    last = now;
    RunFrame(std::min(seconds, longestStep));
}

void Quit() { World::Get().isQuitting = true; }
bool IsQuitting() { return World::Get().isQuitting; }

double GameTime() { return World::Get().gameTime; }
double RealTime() { return World::Get().realTime; }
float GameStep() { return World::Get().gameStep; }
float RealStep() { return World::Get().realStep; }
std::uint64_t FrameNumber() { return World::Get().frame; }
float GetSpeed() { return World::Get().speed; }
void SetSpeed(float speed) { World::Get().speed = std::max(speed, 0.f); }

}  // namespace engine
