#include "engine/Random.h"

#include <random>

namespace engine {
namespace {
std::mt19937_64& Generator() {
    static std::mt19937_64 generator{std::random_device{}()};
    return generator;
}
}  // namespace

double RandomUnit() { return double(Generator()() >> 11) * 0x1p-53; }
std::int32_t RandomWhole(std::int32_t from, std::int32_t to) {
    if (to <= from) return from;
    return std::int32_t(from + std::int64_t(RandomUnit() * (double(to) - from)));
}
float RandomReal(float a, float b) { return float(a + (double(b) - a) * (double(Generator()() >> 11) / 0x1.fffffffffffffp52)); }
void SeedRandom(std::uint64_t seed) { Generator().seed(seed); }

}  // namespace engine
