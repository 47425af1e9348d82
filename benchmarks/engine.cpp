// What every frame and every page costs in the engine. The numbers are in docs/engine.md.
#include <benchmark/benchmark.h>

#include "core/Json.h"
#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Template.h"

namespace {

using namespace engine;

// Times the engine's own work on made-up data: stepping behaviours, reading and copying a
// template, searching by type, resuming routines and passing a record through JSON. Spinner is the
// load for the first three, and its listed fields are those the template text fills in. Each
// engine benchmark opens its own Bench before it creates nodes, and builds its load before the
// timed loop.
struct Spinner : Behaviour {
    float speed = 90, angle = 0;
    std::string label;
    Ref<Node> target;
    // A fixed step that ignores the frame's length: at speed 90 the angle grows by 0.9.
    void Step() override { angle += speed * 0.01f; }
    FIELDS_AFTER(Behaviour, speed, angle, label, target);
};

void FrameOf10000SteppingBehaviours(benchmark::State& state) {
    Bench bench;
    for (int i = 0; i < 10000; ++i) CreateNode("spinner")->Add<Spinner>();
    bench.Run(0.1);
    for (auto _ : state) RunFrame(Bench::frame);
}

std::string PageOf200Nodes() {
    // Has to come before the text is read, so that the reader knows the Spinner tag.
    AddBehaviourKinds<Spinner>();
    std::string text = "<Node name='page'>";
    // 199 children and the page itself make 200 nodes.
    for (int i = 0; i < 199; ++i)
        text += "<Spinner name='n" + std::to_string(i) + "' speed='" + std::to_string(i) +
                "' label='a label that is read' at='1 2' target='page'/>";
    return text + "</Node>";
}
void ReadTemplateOf200Nodes(benchmark::State& state) {
    Bench bench;
    const std::string text = PageOf200Nodes();
    for (auto _ : state) benchmark::DoNotOptimize(ReadTemplate("page", text));
}
void MakeAndDestroyTemplateOf200Nodes(benchmark::State& state) {
    Bench bench;
    const auto page = ReadTemplate("page", PageOf200Nodes());
    for (auto _ : state) {
        // A whole frame is part of the time, because the removal takes place in it.
        Destroy(Instantiate(page.get()));
        RunFrame(Bench::frame);  // removes them
    }
}

void FindOneAmong10000(benchmark::State& state) {
    Bench bench;
    // Derived from Spinner, so the search has to tell one Rare from 10000 objects of its base
    // type.
    struct Rare : Spinner {};
    for (int i = 0; i < 10000; ++i) CreateNode("spinner")->Add<Spinner>();
    CreateNode("rare")->Add<Rare>();
    for (auto _ : state) benchmark::DoNotOptimize(FindAll<Rare>());
}

struct Waiter : Behaviour {
    int rounds = 0;
    Routine Count() {
        // Never ends: each resumption adds a round and waits again, so the number of routines
        // stays constant while frames are timed.
        for (;; ++rounds) co_await NextFrame();
    }
};
void ResumeOf1000Routines(benchmark::State& state) {
    Bench bench;
    auto* waiter = CreateNode("waiter")->Add<Waiter>();
    // All routines belong to one behaviour, which keeps the cost of 1000 nodes out of the result.
    for (int i = 0; i < 1000; ++i) waiter->Run(waiter->Count());
    for (auto _ : state) RunFrame(Bench::frame);
}

struct Item {
    std::string id, kind;
    std::int32_t count = 0;
    std::int64_t bought = 0;
    double power = 0;
    bool isNew = false;
    std::vector<std::int32_t> levels;
    FIELDS(id, kind, count, bought, power, isNew, levels);
};
struct Record {
    std::string name;
    std::vector<Item> items;
    FIELDS(name, items);
};
Record MakeRecord() {
    Record record{"Fox", {}};
    for (int i = 0; i < 850; ++i)
        record.items.push_back({"item-" + std::to_string(i), "pocket", i, 1790000000000 + i, i * 0.37, i % 3 == 0, {1, 2, 3, i}});
    return record;
}
void WriteAndReadRecordOf100KB(benchmark::State& state) {
    const Record record = MakeRecord();
    std::string text;
    for (auto _ : state) {
        text = core::ToJson(record);
        // A fresh record each round, so that filling it from nothing is always part of the time.
        Record back;
        core::FromJson(text, back);
        benchmark::DoNotOptimize(back);
    }
    state.counters["bytes"] = double(text.size());
}

BENCHMARK(FrameOf10000SteppingBehaviours)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadTemplateOf200Nodes)->Unit(benchmark::kMicrosecond);
BENCHMARK(MakeAndDestroyTemplateOf200Nodes)->Unit(benchmark::kMicrosecond);
BENCHMARK(FindOneAmong10000)->Unit(benchmark::kMicrosecond);
BENCHMARK(ResumeOf1000Routines)->Unit(benchmark::kMicrosecond);
BENCHMARK(WriteAndReadRecordOf100KB)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
