// One frame of a match at 1280x720 on this machine's renderer: 121 blocks, 6 critters that move, 20 props, shadows.
// Wanted: at most 33 ms at normal quality on the software renderer with 8 cores, also when something is drawn for the first time.
#include <benchmark/benchmark.h>

#include <ctime>

#include "arena/StartArena.h"
#include "engine/Engine.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/FlatSprite.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Root.h"
#include "preview/Board.h"

namespace {

engine::Node* screen = nullptr;  // the interface over a match

bool OpenBoard() {
    static const bool isOpen = [] {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        engine::StartEngine();
        StartArena();
        if (!engine::OpenPicture(1280, 720)) return false;
        engine::WaitForPictures(true);
        static preview::Board board;
        screen = engine::CreateNode("screen");
        screen->Add<engine::Root>();
        if (engine::Node* shown = engine::Instantiate(engine::Load<engine::Template>("ui/kit/GalleryMatch")))
            shown->SetParent(screen, false);
        return true;
    }();
    return isOpen;
}

void DrawBoard(benchmark::State& state) {
    if (!OpenBoard()) return state.SkipWithError("nothing can be drawn here");
    engine::SetQuality(int(state.range(0)));
    screen->SetActive(state.range(1));
    for (int i = 0; i < 20; ++i) engine::RunFrame(0.02);
    for (auto _ : state) engine::RunFrame(0.02);
    const engine::DrawCost& cost = engine::GetDrawCost();
    state.counters["triangles"] = cost.triangles;
    state.counters["calls"] = cost.calls;
}
// The CPU column is the work of all cores together.
BENCHMARK(DrawBoard)
    ->ArgNames({"quality", "interface"})
    ->Args({0, 0})
    ->Args({1, 0})
    ->Args({1, 1})
    ->Args({2, 0})
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->MinTime(2);

// CPU time of this thread alone, so that other work on the machine does not count.
double GetMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

// Things that come into a match for the first time: critters in costumes, effects, pictures. `longest` is the slowest frame,
// in milliseconds.
void ShowSomethingNew(benchmark::State& state) {
    if (!OpenBoard()) return state.SkipWithError("nothing can be drawn here");
    engine::SetQuality(1);
    for (int i = 0; i < 20; ++i) engine::RunFrame(0.02);
    std::vector<std::string> things;
    for (const char* kind : {"models/critters/lion/", "Prefabs/Effect/", "icons/"})
        for (const std::string& asset : engine::FindAssets(kind))
            if (!asset.ends_with(".menu.mesh") && !asset.ends_with(".portrait.mesh")) things.push_back(asset);
    double longest = 0;
    std::size_t next = 0;
    for (auto _ : state) {
        const std::string& asset = things[next++ % things.size()];
        const std::string name = asset.substr(0, asset.rfind('.'));
        const double start = GetMilliseconds();
        engine::Node* shown;
        if (asset.ends_with(".prefab")) shown = engine::Instantiate(engine::Load<engine::Template>(name));
        else if (asset.ends_with(".png")) {
            shown = engine::CreateNode(name);
            shown->Add<engine::FlatSprite>()->texture = engine::Asset<engine::Texture>(name);
        } else {
            shown = preview::Board::PutFigure(name.substr(16), {}, 180, {}, "idle_main", 0)->GetNode();
        }
        for (int i = 0; i < 2; ++i) engine::RunFrame(0.02);
        const double spent = (GetMilliseconds() - start) / 2;
        if (spent > longest) {
            longest = spent;
            state.SetLabel(asset);
        }
        engine::Destroy(shown);
    }
    state.counters["longest"] = longest;
}
BENCHMARK(ShowSomethingNew)->Unit(benchmark::kMillisecond)->Iterations(150);

}  // namespace

BENCHMARK_MAIN();
