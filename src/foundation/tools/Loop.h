// Calls something a number of times, with 0, 1, 2 and so on.
#pragma once
#include <cstdint>

namespace Service::Loop {

template <class F> void For(std::int32_t round, F&& callback) {
    for (std::int32_t i = 0; i < round; ++i) callback(i);
}

}  // namespace Service::Loop
