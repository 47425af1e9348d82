// What a start spends on the game-data tables, from the package on disk to records.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <thread>

#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/files/Assets.h"
#include "engine/files/Package.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/StartGameData.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/GameConfigDownloading.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "services/Host.h"

namespace {

// Times the loading of the game-data tables twice: alone, from the package file to records, and as
// part of a whole start with configuration and packages. Row is a minimal record that gives the
// first benchmark's readers somewhere to put each row. Both benchmarks call Reset before
// InitGameDataTable in their timed rounds, so that no round profits from the one before.
struct Row : GameDataTools {
    bool PushData(const GameData& row) {
        // Takes its key from the first entry, so a row must have at least one.
        initData(row, row.dict.front().first);
        return true;
    }
};

void LoadAllTables(benchmark::State& state) {
    // Static, because the readers set below keep references into it after this function returns.
    // Entries of a map don't move when others are added.
    static std::map<std::string, Records<Row>, std::less<>> records;
    for (const auto& table : GameDataTableManager::Tables()) {
        Records<Row>& rows = records.emplace(table.name, Records<Row>(table.keyColumn)).first->second;
        GameDataTableManager::SetReader(table.name, [&rows](const GameDataTable& t) { rows.Load(t); });
    }
    for (auto _ : state) {
        const auto package = engine::Package::Open(PROJECT_FOLDER "/build/content/AssetsBundle/database");
        // Set anew each round, since it refers to a package that lives for one round.
        GameDataTableManager::readText = [&](std::string_view table) {
            return package.Load("Assets/AssetsResources/Editor/AssetsBundle/database/" + std::string(table) + ".txt");
        };
        GameDataTableManager::Reset();
        if (!GameDataTableManager::InitGameDataTable()) state.SkipWithError("the tables do not load");
    }
    std::size_t count = 0;
    for (const auto& [name, rows] : records) count += rows.All().size();
    state.counters["rows"] = double(count);
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

// What the player waits for at every start but the first: the configuration from the real service, the packages that are
// here already, and all tables, at 60 frames a second.
void StartWithPackagesHere(benchmark::State& state) {
    engine::Bench bench;
    engine::SetWebSender({});
    engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
    StartGameData();
    services::Settings settings;
    settings.content = PROJECT_FOLDER "/build/content";
    services::Host host(bench.GetFolder() / "servers", settings);
    ZarnikSetting::Instance().BuildData().StrapiDomian = "http://" + host.Address();
    // Runs frames until the callbacks report an end. A call without a version ends it as a
    // failure; one with a version goes on to the packages and then the tables. The callbacks write
    // to locals here, so it must not return before isDone.
    const auto start = [] {
        bool isDone = false, isOk = false;
        GameConfigDownloading::Download([&](bool, const std::optional<AppVersion>& version) {
            isDone = !version;
            if (version) LoadAssetsCenter::Init([&](bool) {
                isDone = true;
                isOk = GameDataTableManager::InitGameDataTable();
            });
        });
        // Sleeps until fixed points in time, so a frame of 5 ms waits about 11.7 ms more. The last
        // frame is waited out too, which rounds the result up to whole frames.
        for (auto next = std::chrono::steady_clock::now(); !isDone;
             std::this_thread::sleep_until(next += std::chrono::microseconds(16'667)))
            engine::RunFrame(engine::Bench::frame);
        return isOk;
    };
    // The first start isn't timed; it leaves the packages in place for the others.
    start();
    for (auto _ : state) {
        state.PauseTiming();
        GameDataTableManager::Reset();
        // Tables and bundle node are cleared with the clock stopped, so that the next start has to
        // load again.
        engine::Destroy(AssetsBundleHandle::instance()->GetNode());
        engine::RunFrame(engine::Bench::frame);
        state.ResumeTiming();
        if (!start()) state.SkipWithError("the game does not start");
    }
}
// Much of a start is sleeping, which CPU time would leave out.
BENCHMARK(StartWithPackagesHere)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
