// How much frame time the record of a long-time player costs: 500 KB, with 5,000 counters.
#include <benchmark/benchmark.h>

#include "core/Files.h"
#include "engine/Bench.h"
#include "engine/Log.h"
#include "engine/files/Assets.h"
#include "gamedata/StartGameData.h"
#include "player/api/RecordSync.h"
#include "player/save/RecordFile.h"
#include "player/server/NakamaUtility.h"
#include "player/tools/MemoRequestData.h"
#include "player/tools/UtilsMemo.h"
#include "player/views/Inventory.h"
#include "player/views/Record.h"

namespace {

struct Game {
    // bench is a member and is therefore built before this body runs. A derived struct such as
    // Collector can rely on both in its own constructor.
    Game() {
        engine::AddAssetFolder(PROJECT_FOLDER "/content");
        StartGameData();
        engine::SetLogEnabled(false);  // the items of this record are in no table
    }
    engine::Bench bench;
};

RecordSync::Record MakeRecord() {
    const auto record = std::make_shared<User::UserProperty>(User::UserProperty::Fresh("fox"));
    auto& data = record->GameData;
    Service::Formula memo;
    // The number at the end of the path keeps all 5,000 paths apart, while heroes and actions
    // repeat. For i = 4999 the path is arena/hero1/action35/4999, since 4999 % 14 is 1 and 4999 /
    // 140 is 35.
    for (int i = 0; i < 5000; ++i)
        memo.RelativeSubPath("arena/hero" + std::to_string(i % 14) + "/action" + std::to_string(i / 140) + "/" + std::to_string(i), i);
    data.Record.Memo.text = memo.PassToJson();
    for (int i = 0; i < 14; ++i)
        data.Inventory.Characters.Add(
            {.CharacterID = "hero" + std::to_string(i), .InstantID = "CH-42-ABCD-1734900000", .Abilities = {"dash", "jump", "dig"}});
    for (int i = 0; i < 200; ++i)
        data.Inventory.Costumes.Add({.CostumeID = "skin_" + std::to_string(i), .InstanceID = "COS-42-ABCD-1734900000"});
    // Each check serializes the whole record, so it is made once per 100 items. The record ends at
    // 500,000 bytes or up to one batch above. Item numbers run on across batches: i = 2 and n = 5
    // give item_205.
    for (int i = 0; record->Serialize().size() < 500'000; ++i)
        for (int n = 0; n < 100; ++n)
            data.Inventory.ItemBags.Add(
                {.ItemID = "item_" + std::to_string(i * 100 + n), .InstanceID = "ITM-42-ABCD-1734900000", .Count = n});
    return record;
}

void Save(benchmark::State& state) {
    const Game game;
    const auto record = MakeRecord();
    const auto owner = User::UserData::Make(record, true);
    // The record and its owner are made once, before the loop, so only these two steps are timed.
    for (auto _ : state) {
        owner->RawData(true);
        benchmark::DoNotOptimize(RecordSync::Take(record, "upload", "token"));
    }
    state.counters["bytes"] = double(record->Serialize().size());
    User::UserData::Clear();
}
void Load(benchmark::State& state) {  // on another thread
    const Game game;
    // Written once before the loop, so that the passes time only the reading.
    core::WriteFile(game.bench.GetFolder() / "fox", RecordFile::Text(MakeRecord()->Serialize()).text);
    for (auto _ : state) benchmark::DoNotOptimize(RecordFile::Read(game.bench.GetFolder() / "fox"));
}
void Merge(benchmark::State& state) {  // the game server's copy becomes the player's
    const Game game;
    const auto objects = RecordSync::Take(MakeRecord(), "upload", "token").cloud;
    for (auto _ : state) {
        // saved is new in each pass, so its record may be moved out, while objects stays whole for
        // the next pass.
        auto saved = NakamaUtility::ParseToUserData("fox", {}, objects);
        benchmark::DoNotOptimize(User::UserData::Make(std::make_shared<User::UserProperty>(std::move(saved.record)), false));
    }
}

// 14 heroes, 200 costumes, 300 items and 5,000 counters, as screens and matches use them.
struct Collector : Game {
    // The rows must carry the IDs that MakeRecord gives out, which also count from 0: hero0 to
    // hero13, skin_0 to skin_199 and item_0 to item_299. The tables are filled before the player
    // is made from the record.
    Collector() {
        std::string heroes = "CharacterID\tisEnable\tisAvailable\n", costumes = "CostumeID\tisEnable\n", items = "ItemID\tisEnable\n";
        for (int i = 0; i < 14; ++i) heroes += "hero" + std::to_string(i) + "\tTrue\tTrue\n";
        for (int i = 0; i < 200; ++i) costumes += "skin_" + std::to_string(i) + "\tTrue\n";
        for (int i = 0; i < 300; ++i) items += "item_" + std::to_string(i) + "\tTrue\n";
        Character::CharacterData::InitDataTable(GameDataTable::ReadData(heroes));
        Costume::CostumeData::InitDataTable(GameDataTable::ReadData(costumes));
        ItemBag::ItemBagData::InitDataTable(GameDataTable::ReadData(items));
        player = User::UserData::Make(MakeRecord(), true);
    }
    // This body runs before the members go, so Clear comes first, then the player is released, and
    // bench in the base goes last.
    ~Collector() { User::UserData::Clear(); }
    std::shared_ptr<User::UserData> player;
};
void ReadAView(benchmark::State& state) {
    const Collector game;
    // skin_199 is the last costume in both the record and the table.
    for (auto _ : state) benchmark::DoNotOptimize(game.player->Inventory->FindCostume("skin_199").CostumeID());
}
void BookACounter(benchmark::State& state) {
    const Collector game;
    // MakeRecord writes no such path, as its own go on with an action after the hero. All passes
    // add to this one path.
    for (auto _ : state) game.player->Tools->Memo->AddMemo("arena/hero3/mode_ffa/play", 1);
}
void MeasureAMission(benchmark::State& state) {  // over all heroes and modes
    const Collector game;
    // Built once outside the loop, so that only Progress is timed. The three paths, one for each
    // mode, are separated by commas.
    const auto request = MemoRequestData::GetMissionRequestData(
        *game.player, "arena/@allchar/mode_ffa/win,arena/@allchar/mode_team/win,arena/@allchar/mode_duel/win", 5, {}, 0);
    for (auto _ : state) benchmark::DoNotOptimize(request.Progress());
}
BENCHMARK(ReadAView)->Unit(benchmark::kNanosecond);
BENCHMARK(BookACounter)->Unit(benchmark::kNanosecond);
BENCHMARK(MeasureAMission)->Unit(benchmark::kMicrosecond);
BENCHMARK(Save)->Unit(benchmark::kMillisecond);
BENCHMARK(Load)->Unit(benchmark::kMillisecond);
BENCHMARK(Merge)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
