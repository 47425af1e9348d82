#include "foundation/tools/CakeRandom.h"

#include "engine/Random.h"

std::size_t CakeRandom::ChooseRandomIndex(const std::vector<double>& percents) {
    double sum = 0;
    for (const double p : percents)
        if (p > 0) sum += p;
    const double roll = engine::RandomUnit() * sum;
    double total = 0;
    std::size_t last = 0;
    for (std::size_t i = 0; i < percents.size(); ++i) {
        if (!(percents[i] > 0)) continue;
        total += percents[i];
        if (total > roll) return i;
        last = i;  // the fallback if rounding puts the roll at the very end
    }
    return last;
}
