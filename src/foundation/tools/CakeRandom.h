// Weighted random choice.
#pragma once
#include <cstddef>
#include <vector>

// Returns an index with a probability proportional to its weight; 0 if no weight is above 0.
struct CakeRandom {
    static std::size_t ChooseRandomIndex(const std::vector<double>& percents);
};
