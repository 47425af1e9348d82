// A match event of 60 entries, as every action of a match builds, sends and reads it.
#include <benchmark/benchmark.h>

#include "foundation/formula/Formula.h"

namespace {

using Service::Formula;

// Times how a Formula is built, written, read and searched, in two shapes of 60 entries each.
// MakeEvent nests: four entries at the top and eight hits, each one entry holding six more, so 4 +
// 8 * 7 = 60. MakeFlat has no nesting, so comparing the two shows what depth costs. The reading
// benchmarks first write their own input with the matching writer, outside the timed loop.
Formula MakeEvent() {
    Formula event;
    event.AddFormula("sender", 2);
    event.AddFormula("type", "action");
    event.AddFormula("key", "unikey_r_48213d_1734900000c_");
    // All eight hits go in under the same key, so the event relies on repeated keys being kept
    // apart.
    for (int hit = 0; hit < 8; ++hit) {
        Formula f;
        f.AddFormula("target", hit);
        f.AddFormula("damage", 12.5);
        f.AddFormula("isCritical", hit % 2 == 0);
        f.AddFormula("by", "fire trap").SetTag("element");
        f.AddFormula("block", 17 + hit);
        f.AddFormula("hp", 80);
        event.AddFormula("hit", f);
    }
    event.AddFormula("turn", 7);
    return event;
}

void Build(benchmark::State& state) {
    // The time includes destroying the event, a temporary that ends with each round.
    for (auto _ : state) benchmark::DoNotOptimize(MakeEvent());
}
void WriteJson(benchmark::State& state) {
    const Formula event = MakeEvent();
    for (auto _ : state) benchmark::DoNotOptimize(event.PassToJson(true));
}
void ReadJson(benchmark::State& state) {
    const std::string json = MakeEvent().PassToJson(true);
    for (auto _ : state) benchmark::DoNotOptimize(Formula::JsonToFormula(json));
    // The size of the text read, to set the time against.
    state.counters["bytes"] = double(json.size());
}

Formula MakeFlat() {
    Formula flat;
    // Three entries a round, a number, a tagged text and a truth value, make 60 in all.
    for (int i = 0; i < 20; ++i) {
        flat.AddFormula("value" + std::to_string(i), 1.5 * i);
        flat.AddFormula("text" + std::to_string(i), "fire trap").SetTag("element");
        flat.AddFormula("flag" + std::to_string(i), true);
    }
    return flat;
}
void WriteFlatJson(benchmark::State& state) {
    const Formula flat = MakeFlat();
    for (auto _ : state) benchmark::DoNotOptimize(flat.PassToJson(true));
}
void ReadFlatJson(benchmark::State& state) {
    const std::string json = MakeFlat().PassToJson(true);
    for (auto _ : state) benchmark::DoNotOptimize(Formula::JsonToFormula(json));
    state.counters["bytes"] = double(json.size());
}
void WriteText(benchmark::State& state) {
    const Formula flat = MakeFlat();
    for (auto _ : state) benchmark::DoNotOptimize(flat.PassToString());
}
void ReadText(benchmark::State& state) {
    const std::string text = MakeFlat().PassToString();
    // Reads the text form that PassToString wrote, not JSON.
    for (auto _ : state) benchmark::DoNotOptimize(Formula::TextSetup(text));
}
void Lookup(benchmark::State& state) {
    const Formula flat = MakeFlat();
    // value10 is the 31st of the 60 entries, about halfway in the order they were added.
    for (auto _ : state) benchmark::DoNotOptimize(flat["value10"].Value);
}

BENCHMARK(Build)->Unit(benchmark::kMicrosecond);
BENCHMARK(WriteJson)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadJson)->Unit(benchmark::kMicrosecond);
BENCHMARK(WriteFlatJson)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadFlatJson)->Unit(benchmark::kMicrosecond);
BENCHMARK(WriteText)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadText)->Unit(benchmark::kMicrosecond);
// No unit is given, so the library reports nanoseconds.
BENCHMARK(Lookup);

}  // namespace

BENCHMARK_MAIN();
