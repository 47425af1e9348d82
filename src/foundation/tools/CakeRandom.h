// Chooses among things of different likelihood.
#pragma once
#include <cstddef>
#include <vector>

// An index, each as likely as its weight says; 0 when no weight is above 0.
struct CakeRandom {
    static std::size_t ChooseRandomIndex(const std::vector<double>& percents);
};
