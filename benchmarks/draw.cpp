// One frame of a match at 1280x720 on whatever draws here: 121 blocks, 6 critters that move, 20 props, shadows.
// Wanted: at most 33 ms at normal quality on the software renderer with 8 cores.
#include <benchmark/benchmark.h>

#include "engine/Frame.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/motion/Mover.h"
#include "preview/Board.h"

namespace {

void DrawBoard(benchmark::State& state) {
    static const bool isOpen = [] {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        engine::StartMotion();
        if (!engine::OpenPicture(1280, 720)) return false;
        engine::WaitForPictures(true);
        static preview::Board board;
        return true;
    }();
    if (!isOpen) return state.SkipWithError("nothing can be drawn here");
    engine::SetQuality(int(state.range(0)));
    for (int i = 0; i < 5; ++i) engine::RunFrame(0.02);
    for (auto _ : state) engine::RunFrame(0.02);
    const engine::DrawCost& cost = engine::GetDrawCost();
    state.counters["triangles"] = cost.triangles;
    state.counters["calls"] = cost.calls;
}
BENCHMARK(DrawBoard)->ArgName("quality")->Arg(0)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);

}  // namespace

BENCHMARK_MAIN();
