// Routines: functions that wait in the middle (C++20 coroutines).
//
//     engine::Routine MainMenuPage::Open() {
//         curtain->Close();                              // runs inside Run()
//         co_await engine::Seconds(0.5);                 // game time
//         co_await engine::Until([this] { return isReady; });   // already true: costs no frame
//         co_await LoadFriends(userId);                  // another routine as a part of this one
//         co_await engine::FrameEnd();                   // the settled scene and the finished picture
//     }
//     Running r = behaviour->Run(Open());                // a weak handle; engine::Stop(r) ends it
//
// A routine ends with its behaviour, when the node becomes inactive, or by its handle; if it is running, it first
// continues to its next wait. Take parameters by value: a reference to a temporary is invalid after the first wait.
// After each wait, test stored references again. g++ 12 frees some temporaries twice: in a co_await expression, use no
// lambda that captures by copy, no braced list or record and no ?: - store them in variables first.
#pragma once
#include <coroutine>
#include <exception>
#include <type_traits>
#include <utility>

#include "engine/Ref.h"

namespace engine {

class Behaviour;
struct Task;
using Running = Ref<Task>;  // none when the routine has ended

class [[nodiscard]] Routine {  // nothing runs before Run() or co_await
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;
    Routine(Routine&& o) noexcept : handle(std::exchange(o.handle, {})) {}
    Routine& operator=(Routine&& o) noexcept {
        std::swap(handle, o.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }
    Handle GetHandle() const { return handle; }

    bool await_ready() const noexcept { return false; }
    Handle await_suspend(Handle parent) noexcept;
    void await_resume() const;

private:
    explicit Routine(Handle h) : handle(h) {}
    Handle handle;
};

struct Task : Object {  // one started routine
    enum class Waits : std::uint8_t { frame, fixedStep, frameEnd, seconds, realSeconds, test, routine, answer };

    Task(Routine r, Behaviour& h);
    ~Task() override;
    Routine top;
    Routine::Handle leaf;  // where it resumes
    Ref<Behaviour> host;
    Waits waits = Waits::frame;
    double until = 0;
    std::uint64_t since = 0;  // the frame in which it began to wait
    bool (*test)(void*) = nullptr;
    void* argument = nullptr;
    Running other;
    Task *next = nullptr, *previous = nullptr;  // among all started routines
    using Object::Expire;
};

struct Routine::promise_type {
    Task* task = nullptr;
    Handle parent{};
    std::exception_ptr error;
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle h) noexcept {
            auto& p = h.promise();
            if (!p.parent) return std::noop_coroutine();
            p.task->leaf = p.parent;
            return p.parent;
        }
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
};
inline Routine::Handle Routine::await_suspend(Handle parent) noexcept {
    auto& p = handle.promise();
    p.parent = parent;
    p.task = parent.promise().task;
    p.task->leaf = handle;
    return handle;
}
inline void Routine::await_resume() const {
    if (handle.promise().error) std::rethrow_exception(handle.promise().error);
}

// Ends a routine; if it is running, it first continues to its next wait.
void Stop(Running);

template <class Set> struct Wait {
    Set set;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle h) noexcept { set(*h.promise().task); }
    void await_resume() const noexcept {}
};
template <class Set> Wait(Set) -> Wait<Set>;  // needed by clang-tidy 14

double WaitEnd(double seconds, bool real);
inline auto NextFrame() { return Wait{[](Task& t) { t.waits = Task::Waits::frame; }}; }
inline auto NextFixedStep() { return Wait{[](Task& t) { t.waits = Task::Waits::fixedStep; }}; }  // 0.02 s of game time each
inline auto FrameEnd() { return Wait{[](Task& t) { t.waits = Task::Waits::frameEnd; }}; }
inline auto Seconds(double s) {
    return Wait{[s](Task& t) {
        t.waits = Task::Waits::seconds;
        t.until = WaitEnd(s, false);
    }};
}
inline auto RealSeconds(double s) {
    return Wait{[s](Task& t) {
        t.waits = Task::Waits::realSeconds;
        t.until = WaitEnd(s, true);
    }};
}
inline auto Ended(Running r) {
    return Wait{[r](Task& t) {
        t.waits = Task::Waits::routine;
        t.other = r;
    }};
}

// Tested at once and then at the end of each frame.
template <class F> struct UntilTrue {
    F test;
    bool await_ready() { return test(); }
    void await_suspend(Routine::Handle h) noexcept {
        Task& t = *h.promise().task;
        t.waits = Task::Waits::test;
        t.argument = this;
        t.test = [](void* self) { return static_cast<UntilTrue*>(self)->test(); };
    }
    void await_resume() const noexcept {}
};
template <class F> UntilTrue<F> Until(F f) {
    static_assert(std::is_trivially_copyable_v<F>, "capture by reference here: g++ 12 frees a captured copy twice");
    return {std::move(f)};
}

}  // namespace engine
