#include "engine/Routine.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/Web.h"
#include "engine/World.h"

namespace engine {

namespace {
Task* firstTask = nullptr;
}

Task::Task(Routine r, Behaviour& h) : top(std::move(r)), leaf(top.GetHandle()), host(&h), next(std::exchange(firstTask, this)) {
    if (next) next->previous = this;
}
Task::~Task() {
    (previous ? previous->next : firstTask) = next;
    if (next) next->previous = previous;
}

double WaitEnd(double seconds, bool real) { return (real ? RealTime() : GameTime()) + seconds; }

void Stop(Running r) {
    if (Task* t = r.Get()) t->Expire();
}

Running World::Start(Behaviour* host, Routine r) {
    if (!host || !host->IsAlive()) return {};
    host->hasRoutines = true;
    Task* t = new Task(std::move(r), *host);
    t->leaf.promise().task = t;
    const Running handle = t;
    Resume(t);
    return handle;
}

void World::StopRoutines(Behaviour* host) {
    for (Task* t = firstTask; t; t = t->next)
        if (t->host.Peek() == host) t->Expire();
    host->hasRoutines = false;
}

bool World::IsDue(const Task& t) const {
    switch (t.waits) {
        case Task::Waits::seconds: return gameTime >= t.until - 1e-9;
        case Task::Waits::realSeconds: return realTime >= t.until - 1e-9;
        case Task::Waits::test: return t.test(t.argument);
        case Task::Waits::routine: return !t.other;
        case Task::Waits::answer: return !t.argument || static_cast<WebCall::State*>(t.argument)->isDone;
        default: return true;
    }
}

std::vector<Task*>& World::GetWaiters(Task::Waits waits) {
    switch (waits) {
        case Task::Waits::fixedStep: return waitingForFixedStep;
        case Task::Waits::frameEnd:
        case Task::Waits::test: return ending;
        default: return waiting;
    }
}

void World::ResumeRoutines(std::vector<Task*>& list) {
    const auto tasks = std::exchange(list, {});
    for (Task* t : tasks) {
        bool due = false;
        const bool lives = t->IsAlive() && t->host;
        if (lives) Guarded(t->host->GetNode(), [&] { due = (t->since < frame || &list != &waiting) && IsDue(*t); });
        if (!lives) delete t;
        else if (due) Resume(t);
        else list.push_back(t);
    }
}

void World::DropRoutines() {
    std::vector<Task*> ended;
    for (auto* list : {&waiting, &waitingForFixedStep, &ending})
        std::erase_if(*list, [&](Task* t) {
            if (t->IsAlive() && t->host) return false;
            ended.push_back(t);
            return true;
        });
    for (Task* t : ended) delete t;
}

void World::Resume(Task* t) {
    t->leaf.resume();
    const auto top = t->top.GetHandle();
    if (top.done() && top.promise().error)
        Guarded(t->host ? t->host->GetNode() : nullptr, [&] { std::rethrow_exception(top.promise().error); });
    const bool isHidden = t->host && !t->host->GetNode()->IsActive();
    if (isHidden && t->IsAlive() && !top.done())
        LogWarning(t->host->GetNode()->GetPath() + ": a routine of a hidden node ends at its first wait");
    if (top.done() || !t->IsAlive() || !t->host || isHidden) {
        delete t;
        return;
    }
    t->since = frame;
    GetWaiters(t->waits).push_back(t);
}

}  // namespace engine
