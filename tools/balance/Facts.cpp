/*
 * Keeps a running count, sum and sum of squares for each name in one map, from which Print works
 * out means and intervals. Such sums can be added, so Read merges the lines of another process
 * into the map instead of replacing what is there.
 */
#include "balance/Facts.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

struct Mean {
    double count = 0, sum = 0, squares = 0;
};
std::map<std::string, Mean> facts;

}  // namespace

void Facts::Note(const std::string& name, double value) {
    Mean& mean = facts[name];
    ++mean.count;
    mean.sum += value;
    mean.squares += value * value;
}

void Facts::Write(std::FILE* to) {
    for (const auto& [name, mean] : facts) std::fprintf(to, "%.17g %.17g %.17g %s\n", mean.count, mean.sum, mean.squares, name.c_str());
}
void Facts::Read(std::FILE* from) {
    Mean mean;
    char name[256];
    while (std::fscanf(from, "%lf %lf %lf %255[^\n]", &mean.count, &mean.sum, &mean.squares, name) == 4) {
        Mean& all = facts[name];
        all.count += mean.count;
        all.sum += mean.sum;
        all.squares += mean.squares;
    }
}

void Facts::Print(int matches) {
    std::string group;
    for (const auto& [name, mean] : facts) {
        const std::size_t slash = name.find('/');
        if (const std::string next = name.substr(0, slash); next != group) std::printf("\n%s\n", (group = next).c_str());
        const double count = group.find("each match") != std::string::npos ? matches : mean.count, average = mean.sum / count;
        // 25 wins in 100 samples give a variance of 0.25 - 0.0625 = 0.1875 and a half width of
        // 1.96 * sqrt(0.001875), about 0.085. The max keeps a rounding error from putting a
        // negative number under the root.
        const double width = 1.96 * std::sqrt(std::max(mean.squares / count - average * average, 0.) / count);
        std::printf("  %-46s %8.3f  +- %.3f  %8.0f\n", name.substr(slash + 1).c_str(), average, width, count);
    }
}
