// What the record of a long-time player costs the frame: 500 KB, with 5,000 counters.
#include <benchmark/benchmark.h>

#include "core/Files.h"
#include "engine/Bench.h"
#include "engine/files/Assets.h"
#include "gamedata/StartGameData.h"
#include "player/api/RecordSync.h"
#include "player/save/RecordFile.h"
#include "player/server/NakamaUtility.h"
#include "player/views/Record.h"

namespace {

struct Game {
    Game() {
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        StartGameData();
    }
    engine::Bench bench;
};

RecordSync::Record MakeRecord() {
    const auto record = std::make_shared<User::UserProperty>(User::UserProperty::Fresh("fox"));
    auto& data = record->GameData;
    Service::Formula memo;
    for (int i = 0; i < 5000; ++i) memo.RelativeSubPath("arena/hero" + std::to_string(i % 14) + "/action" + std::to_string(i / 140) + "/" + std::to_string(i), i);
    data.Record.Memo.text = memo.PassToJson();
    for (int i = 0; i < 14; ++i) data.Inventory.Characters.Add({.CharacterID = "hero" + std::to_string(i), .InstantID = "CH-42-ABCD-1734900000", .Abilities = {"dash", "jump", "dig"}});
    for (int i = 0; i < 200; ++i) data.Inventory.Costumes.Add({.CostumeID = "skin_" + std::to_string(i), .InstanceID = "COS-42-ABCD-1734900000"});
    for (int i = 0; record->Serialize().size() < 500'000; ++i)
        for (int n = 0; n < 100; ++n) data.Inventory.ItemBags.Add({.ItemID = "item_" + std::to_string(i * 100 + n), .InstanceID = "ITM-42-ABCD-1734900000", .Count = n});
    return record;
}

void Save(benchmark::State& state) {
    const Game game;
    const auto record = MakeRecord();
    const auto owner = User::UserData::Make(record, true);
    for (auto _ : state) {
        owner->RawData(true);
        benchmark::DoNotOptimize(RecordSync::Take(record, "upload", "token"));
    }
    state.counters["bytes"] = double(record->Serialize().size());
    User::UserData::Clear();
}
void Load(benchmark::State& state) {  // on another thread
    const Game game;
    core::WriteFile(game.bench.GetFolder() / "fox", RecordFile::Text(MakeRecord()->Serialize()).text);
    for (auto _ : state) benchmark::DoNotOptimize(RecordFile::Read(game.bench.GetFolder() / "fox"));
}
void Merge(benchmark::State& state) {  // the game server's copy becomes the player's
    const Game game;
    const auto objects = RecordSync::Take(MakeRecord(), "upload", "token").cloud;
    for (auto _ : state) {
        auto saved = NakamaUtility::ParseToUserData("fox", {}, objects);
        benchmark::DoNotOptimize(User::UserData::Make(std::make_shared<User::UserProperty>(std::move(saved.record)), false));
    }
}
BENCHMARK(Save)->Unit(benchmark::kMillisecond);
BENCHMARK(Load)->Unit(benchmark::kMillisecond);
BENCHMARK(Merge)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
