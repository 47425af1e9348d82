// Calculations for layouts.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include <cstdint>

namespace Service::Cal {

// How many empty cells fill up the last line of a grid.
constexpr std::int32_t CountOfFill(std::int32_t count, std::int32_t maxline) {
    const std::int32_t rest = maxline > 0 ? count % maxline : 0;
    return rest ? maxline - rest : 0;
}

}  // namespace Service::Cal
