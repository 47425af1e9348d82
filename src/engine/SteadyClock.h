// The wall clock as it was when the game started, going on by itself: nobody can set it, and it runs while the device sleeps. For
// all that takes days. In tests it follows SetWallClock().
#pragma once
#include <cstdint>

namespace engine {

std::int64_t SteadyWallClock();  // milliseconds since 1970, UTC

}  // namespace engine
