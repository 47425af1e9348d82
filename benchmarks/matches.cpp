// Whole matches that aren't drawn, four players each. Wanted: under 1 s.
#include <benchmark/benchmark.h>

#include "match/MatchBench.h"

namespace {

// seed is 1 again at each call, so each call plays the same series of matches, one seed per pass.
void WholeMatch(benchmark::State& state) {
    MatchBench match;
    std::uint64_t seed = 1;
    std::int64_t turns = 0;
    for (auto _ : state) {
        match.Open("mode_ffa", 4, seed++);
        if (!match.PlayToEnd()) return state.SkipWithError("the match does not end");
        turns += PlayingRoom::TurnRunningNumber.Int();
        match.Leave();
    }
    // Divided by the passes: 300 turns in 5 matches show as 60.
    state.counters["turns"] = benchmark::Counter(double(turns), benchmark::Counter::kAvgIterations);
}
BENCHMARK(WholeMatch)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
