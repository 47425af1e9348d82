// How much of a message was handled, and what it counts against the limits of its line.
#pragma once
#include <cstddef>

namespace services {

struct Taken {
    std::size_t bytes = 0;
    double requests = 1;
};

}  // namespace services
