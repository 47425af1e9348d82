// The one clock. Game and real time are constant within a frame; tests control them through the Bench.
#pragma once
#include <cstdint>
#include <optional>

namespace engine {

double GameTime();   // seconds since start, stretched by the speed; plain "engine time" means this
double RealTime();   // seconds since start; time spent paused by the system does not count
float GameStep();    // what this frame adds to each
float RealStep();
std::uint64_t FrameNumber();

// 1 is normal, 0 pauses the game.
float GetSpeed();
void SetSpeed(float);

// The wall clock: milliseconds since 1970, UTC, and how many seconds local time is ahead of it, now or at another time.
std::int64_t WallClock();
std::int32_t LocalOffset(std::optional<std::int64_t> at = {});
// For tests: sets the time, which then advances with the frames.
void SetWallClock(std::int64_t time, std::int32_t localOffset = 0);
void FreeWallClock();

}  // namespace engine
