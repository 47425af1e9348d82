// The servers' two clocks. Now() dates everything that players see and can be set; Steady() measures how long things
// last and only goes forward, so setting the date signs nobody out. Tests step both.
#pragma once
#include <atomic>
#include <chrono>

namespace services {

using Utc = std::chrono::sys_time<std::chrono::milliseconds>;
using Steady = std::chrono::steady_clock::time_point;

class Clock {
public:
    Utc Now() const { return Real() + std::chrono::milliseconds(shift); }
    Steady SteadyNow() const { return std::chrono::steady_clock::now() + std::chrono::milliseconds(stepped); }
    // The date without an operator's shift, for times that must outlive a restart.
    Utc Real() const {
        return std::chrono::time_point_cast<std::chrono::milliseconds>(std::chrono::system_clock::now()) +
               std::chrono::milliseconds(stepped);
    }

    // Moves the date only, as an operator does.
    void SetShift(std::chrono::milliseconds by) { shift = by.count(); }
    std::chrono::milliseconds Shift() const { return std::chrono::milliseconds(shift); }
    // Lets time pass, for tests.
    void Step(std::chrono::milliseconds by) { stepped += by.count(); }

private:
    std::atomic<std::int64_t> shift = 0, stepped = 0;
};

}  // namespace services
