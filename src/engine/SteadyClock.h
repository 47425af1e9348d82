// The wall clock at the start of the game, advanced independently since: changing the device's clock has no effect, and it runs
// while the device sleeps. For anything that takes days. In tests it follows SetWallClock().
#pragma once
#include <cstdint>

namespace engine {

std::int64_t SteadyWallClock();  // milliseconds since 1970, UTC

}  // namespace engine
