// The one clock. All values stand still within a frame; tests drive them by hand through the Bench.
#pragma once
#include <cstdint>

namespace engine {

double GameTime();   // seconds since start, stretched by the speed; plain "engine time" means this
double RealTime();   // seconds since start; time spent paused by the system does not count
float GameStep();    // what this frame adds to each
float RealStep();
std::uint64_t FrameNumber();

// 1 is normal, 0 stands still.
float GetSpeed();
void SetSpeed(float);

// The wall clock: milliseconds since 1970, UTC, and the local zone's offset in seconds.
std::int64_t WallClock();
std::int32_t LocalOffset();

}  // namespace engine
