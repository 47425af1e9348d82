// try-season: plays sixty days of a season with a made-up player and prints what he has after each week. Change a price in
// content/tables/, build the content, run it again.
//
//     tools/build game content try-season && build/game/tools/try-season 60 100        days, matches
#include <cstdio>
#include <cstdlib>

#include "engine/Bench.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/files/Assets.h"
#include "engine/files/Package.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/StartGameData.h"
#include "player/UserData.h"
#include "trial/SeasonTrial.h"

int main(int count, char** words) {
    engine::Bench bench;
    engine::SetLogEnabled(false);
    bench.SetTime("2026-12-02 18:00:00");
    engine::AddAssetFolder("content");
    StartGameData();
    const auto package = engine::Package::Open("build/content/AssetsBundle/database");
    GameDataTableManager::readText = [&](std::string_view table) {
        return package.Load("Assets/AssetsResources/Editor/AssetsBundle/database/" + std::string(table) + ".txt");
    };
    if (!GameDataTableManager::InitGameDataTable()) return std::puts("build the content first"), 1;

    SeasonTrial::Plan plan;
    if (count > 1) plan.days = std::atoi(words[1]);
    if (count > 2) plan.matches = std::atoi(words[2]);
    std::fputs(SeasonTrial::ToText(SeasonTrial::Run(plan)).c_str(), stdout);
    User::UserData::Clear();
}
