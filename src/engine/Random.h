// The one random generator. Tests seed it or script its next draws through the Bench.
#pragma once
#include <cstdint>
#include <vector>

namespace engine {

std::int32_t RandomWhole(std::int32_t from, std::int32_t to);  // in [from, to); an empty range gives from
float RandomReal(float a, float b);                            // both ends included, in either order
double RandomUnit();                                           // in [0, 1)
void SeedRandom(std::uint64_t);
void ScriptRandom(std::vector<double>);  // the next draws, each in [0, 1)

// A random element; T() for an empty list: no block, no text.
template <class T> T AnyOf(const std::vector<T>& list) {
    return list.empty() ? T() : list[std::size_t(RandomWhole(0, std::int32_t(list.size())))];
}

}  // namespace engine
