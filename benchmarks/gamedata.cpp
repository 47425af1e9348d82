// What a start spends on the game-data tables, from the package on disk to records.
#include <benchmark/benchmark.h>

#include "engine/files/Package.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/GameDataTools.h"

namespace {

struct Row : GameDataTools {
    bool PushData(const GameData& row) {
        initData(row, row.dict.front().first);
        return true;
    }
};

void LoadAllTables(benchmark::State& state) {
    static std::map<std::string, Records<Row>, std::less<>> records;
    for (const auto& table : GameDataTableManager::Tables()) {
        Records<Row>& rows = records.emplace(table.name, Records<Row>(table.keyColumn)).first->second;
        GameDataTableManager::SetReader(table.name, [&rows](const GameDataTable& t) { rows.Load(t); });
    }
    for (auto _ : state) {
        const auto package = engine::Package::Open(PROJECT_FOLDER "/build/content/AssetsBundle/database");
        GameDataTableManager::readText = [&](std::string_view table) { return package.Load("Assets/AssetsResources/Editor/AssetsBundle/database/" + std::string(table) + ".txt"); };
        GameDataTableManager::Reset();
        if (!GameDataTableManager::InitGameDataTable()) state.SkipWithError("the tables do not load");
    }
    std::size_t count = 0;
    for (const auto& [name, rows] : records) count += rows.All().size();
    state.counters["rows"] = double(count);
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
