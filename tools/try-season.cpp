// try-season: simulates a month of a player with five matches a day, and of one with twenty. It prints what they have after
// each week, and when they reached important goals. Change a price in content/tables/, build the content, run it again.
//
//     tools/build game content try-season && build/game/tools/try-season 30 5 20        days, matches a day of each player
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
    if (!GameDataTableManager::InitGameDataTable()) {
        std::puts("build the content first");
        return 1;
    }

    const auto number = [&](int place, std::int32_t usual) { return count > place ? std::atoi(words[place]) : usual; };
    const std::int32_t days = number(1, 30);
    for (const std::int32_t perDay : {number(2, 5), number(3, 20)}) {
        bench.SetTime("2026-12-02 18:00:00");
        const auto all = SeasonTrial::Run({.days = days, .matches = days * perDay, .awayFrom = days, .awayUntil = days, .lookEvery = 1});
        std::vector<SeasonTrial::Week> weeks;
        for (const SeasonTrial::Week& day : all)
            if (day.day % 7 == 0 || day.day == days) weeks.push_back(day);
        std::printf("%d matches a day\n%s%s%s\n", perDay, SeasonTrial::ToText(weeks).c_str(), SeasonTrial::Seasons(all).c_str(),
                    SeasonTrial::Milestones(all).c_str());
    }
    User::UserData::Clear();
}
