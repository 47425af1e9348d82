// What the player's own screen costs in a match: six players, twenty cards in an open bag, fifteen buffs. Frames are measured
// with the screen and without it; the difference counts.
// Wanted: under 1 ms a frame while everything changes, and under 0.2 ms when nothing does.
#include <benchmark/benchmark.h>

#include <ctime>

#include "hud/HudBench.h"
#include "match/buffs/PlayerBuff.h"
#include "screens/hud/end/SummaryBoardPage.h"

namespace {

struct Screen {
    Screen() {
        match.Open("mode_ffa", 6, 1, "snow_2");
        match.FirstTurn();
        match.Turn().SetSystemPauseTiming(true, GamePauseType::NetworkError);
        for (ActionData* action : ActionData::ActionDatas.All())
            if (Hand::Cards().size() < 20 && action->ActionIcon()) match.Console().AddNewActionCard(*action);
        std::size_t given = 0;
        for (BuffData* buff : BuffData::BuffDatas.All())
            if (buff->DisplayBuff && given < 15) PlayingData::Ready()[given++ % 6]->buffs()->AddBuff(*buff, nullptr);
        Refresh();
        match.Console().Inventory->OpenInventory();
        match.bench.Run(5);
        match.Console().EnableUIConsole(false);
        without = Measure([] {});
        match.Console().EnableUIConsole(true);
        match.bench.Run(5);
    }

    // As after every event of the match.
    static void Refresh() {
        for (const PlayingData* player : PlayingData::Ready()) player->display()->OnUpdateStatus();
    }
    // CPU time of this thread: other work on the machine doesn't count.
    static double Now() {
        timespec now;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
        return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
    }
    static double Frame(const std::function<void()>& change) {
        const double begin = Now();
        change();
        engine::RunFrame(engine::Bench::frame);
        return Now() - begin;
    }
    double Measure(const std::function<void()>& change) {
        constexpr int frames = 1000;
        double all = 0;
        for (int i = 0; i < frames; ++i) all += Frame(change);
        return all / frames;
    }

    HudBench match;
    double without = 0;  // seconds per frame
};

Screen& TheScreen() {
    static Screen screen;
    return screen;
}

void Run(benchmark::State& state, const std::function<void()>& change) {
    Screen& screen = TheScreen();
    for (auto _ : state) state.SetIterationTime(std::max(screen.Frame(change) - screen.without, 0.0));
    state.counters["widgets"] = double(screen.match.Console().GetNode()->GetAllBelow<engine::Widget>().size());
    state.counters["without it µs"] = screen.without * 1e6;
}

void NothingChanges(benchmark::State& state) { Run(state, [] {}); }
void EverythingChanges(benchmark::State& state) { Run(state, Screen::Refresh); }
// The board after the match, once nothing moves. Measures whole frames, and those of the match for comparison.
void BoardAtRest(benchmark::State& state) {
    Screen& screen = TheScreen();
    static const double match = screen.Measure([] {});
    if (!SummaryBoardPage::Instant) {
        SummaryBoardPage::OpenPage({}, 0);
        screen.match.bench.Run(8);
    }
    for (auto _ : state) state.SetIterationTime(screen.Frame([] {}));
    state.counters["the match µs"] = match * 1e6;
}
BENCHMARK(NothingChanges)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(2000);
BENCHMARK(EverythingChanges)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(2000);
BENCHMARK(BoardAtRest)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(2000);

}  // namespace

BENCHMARK_MAIN();
