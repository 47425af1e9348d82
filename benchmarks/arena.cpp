// What heroes cost: one that stands still and isn't drawn; and six of them, dressed, on a board that is drawn.
// Wanted: under 0.01 ms a frame for each, and at most 33 ms for a drawn frame at normal quality on the software renderer.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "app/Game.h"
#include "arena/figure/CharacterFigure.h"
#include "arena/staging/ArenaIntro2.h"
#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Window.h"
#include "preview/Board.h"
#include "preview/HeroPage.h"
#include "preview/MatchPage.h"
#include "preview/StagePage.h"

namespace {

// Times frames with heroes in them, in four settings: sixty on bare nodes, six on a drawn board, a
// match entrance and a played match. Heroes of the first two come from Put, which picks looks by
// number modulo six, so hero 7 wears what hero 1 does. Start must run before a hero is made or a
// scene is opened, and each benchmark reaches it directly or through OpenBoard. Setup and settling
// frames stay outside the timed loops.
CharacterFigure* Put(int i, engine::Node* block) {
    const char* const costumes[] = {"skin_fox_pirate",  "skin_rabbit_wizard",   "skin_cat_ninja",
                                    "skin_boar_knight", "skin_axolotl_samurai", "skin_dragon_royal"};
    const char* const accessories[] = {"wear_fox_beanie",     "wear_rabbit_balloon",   "wear_cat_pinwheel",
                                       "wear_boar_party_hat", "wear_axolotl_backpack", "wear_dragon_lollipop"};
    CharacterFigure* hero = CharacterFigure::Create(
        {"cha_" + std::to_string(i % 6), {costumes[i % 6], {accessories[i % 6]}, i % 6}, "Mochi", i % 6, false, false}, nullptr);
    hero->Ready(block, nullptr);
    hero->Show(CharacterFigure::Sight::visible);
    return hero;
}

// The modules start once in the process, by way of the static; the folder and the catalogue are
// set at each call.
void Start() {
    static const bool isStarted = [] {
        Game::StartModules(PROJECT_FOLDER "/build/content");
        return true;
    }();
    (void)isStarted;
    std::filesystem::current_path(PROJECT_FOLDER);
    preview::OpenCatalogue();
}

void HeroStandsStill(benchmark::State& state) {
    engine::Bench bench;
    Start();
    constexpr int heroes = 60;
    for (int i = 0; i < heroes; ++i) Put(i, engine::CreateNode("block"));
    bench.Run(8);
    for (auto _ : state) engine::RunFrame(engine::Bench::frame);
    // Rate and inversion together give the time divided by frames and heroes: a frame of 0.6 ms
    // with 60 heroes shows 10 µs, which is the wanted limit.
    state.counters["for each"] = benchmark::Counter(heroes, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(HeroStandsStill)->Unit(benchmark::kMicrosecond);

// The static keeps the outcome, so a failure to open the picture is remembered and not tried
// again.
bool OpenBoard() {
    static const bool isOpen = [] {
        Start();
        if (!engine::OpenPicture(1280, 720)) return false;
        // Static, because the board has to outlive this lambda and be there for the frames drawn
        // later.
        static preview::Board board;
        for (engine::Figure* figure : board.figures) engine::Destroy(figure->GetNode());
        const auto places = board.GetPlaces();
        // Takes places 20, 33, 46, 59, 72 and 85, so the board must have at least 86.
        for (int i = 0; i < 6; ++i) Put(i, places[std::size_t(20 + i * 13)].block);
        for (int i = 0; i < 500; ++i) engine::RunFrame(0.02);  // until their colours are ready
        return true;
    }();
    return isOpen;
}

void DrawSixHeroes(benchmark::State& state) {
    if (!OpenBoard()) return state.SkipWithError("nothing can be drawn here");
    engine::SetQuality(1);
    for (auto _ : state) engine::RunFrame(0.02);
}
BENCHMARK(DrawSixHeroes)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);

// Six heroes open a match: how long its frames take, and the slowest of them.
void DrawEntrance(benchmark::State& state) {
    Start();
    if (!engine::OpenPicture(1280, 720)) return state.SkipWithError("nothing can be drawn here");
    engine::AddScene("entrance", [] { preview::OpenEntrance("mode_ffa"); });
    engine::LoadScene("entrance");
    engine::SetQuality(0);
    // Waits for the entrance at quality 0, for at most 2000 frames or 40 seconds of game time.
    for (int i = 0; i < 2000 && !ArenaIntro2::instant; ++i) engine::RunFrame(0.02);
    engine::SetQuality(1);
    // One frame outside the measurement, so that the change of quality isn't counted.
    engine::RunFrame(0.02);
    std::vector<double> frames;
    for (auto _ : state)
        while (ArenaIntro2::instant) {
            const auto begin = std::chrono::steady_clock::now();
            engine::RunFrame(0.02);
            frames.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
        }
    // Empty if the wait above ran out; the indexing below needs at least one frame.
    if (frames.empty()) return state.SkipWithError("there was no entrance");
    std::ranges::sort(frames);
    state.counters["half below"] = frames[frames.size() / 2];
    // With 100 frames this is index 95; the index stays below the size for any list that isn't
    // empty.
    state.counters["19 of 20 below"] = frames[frames.size() * 19 / 20];
    state.counters["longest"] = frames.back();
}
// One iteration plays the whole entrance, and a second would find nothing left to time.
BENCHMARK(DrawEntrance)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

// A match on the largest island: 91 blocks with everything on them.
void DrawMatch(benchmark::State& state) {
    Start();
    if (!engine::OpenPicture(1280, 720)) return state.SkipWithError("nothing can be drawn here");
    engine::AddScene("match", [] { preview::OpenPlayedMatch("snow_2"); });
    engine::LoadScene("match");
    engine::SetQuality(0);
    for (int i = 0; i < 300; ++i) engine::RunFrame(0.05);
    engine::SetQuality(1);
    for (int i = 0; i < 3; ++i) engine::RunFrame(0.02);  // until its shaders are compiled
    for (auto _ : state) engine::RunFrame(0.02);
    state.counters["triangles"] = engine::GetDrawCost().triangles;
    state.counters["calls"] = engine::GetDrawCost().calls;
}
BENCHMARK(DrawMatch)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);

}  // namespace

BENCHMARK_MAIN();
