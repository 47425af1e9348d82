#include "engine/Random.h"

#include <random>

namespace engine {
namespace {

std::mt19937_64& Generator() {
    static std::mt19937_64 generator{std::random_device{}()};
    return generator;
}
std::vector<double> script;  // the next draw is the last element

// 53 random bits: in [0, 2^53).
double Bits() {
    if (script.empty()) return double(Generator()() >> 11);
    const double drawn = script.back();
    script.pop_back();
    return drawn * 0x1p53;
}

}  // namespace

double RandomUnit() { return Bits() * 0x1p-53; }
std::int32_t RandomWhole(std::int32_t from, std::int32_t to) {
    if (to <= from) return from;
    return std::int32_t(from + std::int64_t(RandomUnit() * (double(to) - from)));
}
float RandomReal(float a, float b) { return float(a + (double(b) - a) * (Bits() / (0x1p53 - 1))); }

void SeedRandom(std::uint64_t seed) {
    Generator().seed(seed);
    script.clear();
}
void ScriptRandom(std::vector<double> draws) { script.assign(draws.rbegin(), draws.rend()); }

}  // namespace engine
