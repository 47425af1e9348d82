/*
 * Answers from two sources: the World's counters for time measured in frames, and the system's
 * clocks for the date. SetWallClock replaces the second source for WallClock, SteadyWallClock and
 * LocalOffset alike, until FreeWallClock.
 */
#include "engine/Time.h"

#include <chrono>
#include <ctime>
#include <mutex>

#include "engine/SteadyClock.h"
#include "engine/World.h"

namespace engine {

double GameTime() { return World::Get().gameTime; }
double RealTime() { return World::Get().realTime; }
float GameStep() { return World::Get().gameStep; }
float RealStep() { return World::Get().realStep; }
std::uint64_t FrameNumber() { return World::Get().frame; }
float GetSpeed() { return World::Get().speed; }
void SetSpeed(float speed) { World::Get().speed = std::max(speed, 0.f); }

namespace {

struct SetClock {  // starts at the time that was set and advances with the frames
    std::int64_t time;
    double realTime;
    std::int32_t offset;
};
std::optional<SetClock> setClock;

}  // namespace

std::int64_t WallClock() {
    // The half rounds to the nearest millisecond: 16.6 ms after the set time count as 17.
    if (setClock) return setClock->time + std::int64_t((RealTime() - setClock->realTime) * 1000 + 0.5);
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::int64_t SteadyWallClock() {
    if (setClock) return WallClock();
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t clock = CLOCK_BOOTTIME;
#else
    constexpr clockid_t clock = CLOCK_MONOTONIC;
#endif
    std::timespec time{};
    clock_gettime(clock, &time);
    const std::int64_t now = std::int64_t(time.tv_sec) * 1000 + time.tv_nsec / 1'000'000;
    // The date is read once and then only advanced by the steady clock, so later changes to the
    // system's date don't show. With the date at 960,000 and the steady clock at 40,000, begin is
    // 920,000.
    static const std::int64_t begin = WallClock() - now;
    return begin + now;
}

// The offset depends on the moment asked about, because of daylight saving; a set clock has one
// offset for all moments.
std::int32_t LocalOffset(std::optional<std::int64_t> at) {
    if (setClock) return setClock->offset;
    const std::time_t seconds = std::time_t(at.value_or(WallClock()) / 1000);
    std::tm local{};
    return localtime_r(&seconds, &local) ? std::int32_t(local.tm_gmtoff) : 0;
}

void SetWallClock(std::int64_t time, std::int32_t localOffset) { setClock = {time, RealTime(), localOffset}; }
void FreeWallClock() { setClock.reset(); }

}  // namespace engine
