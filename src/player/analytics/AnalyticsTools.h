// Counts what the player does, in the signed-in player's record, for missions and achievements. This always works. Whether a
// statistics service is told as well is up to EngineAnalytics.h.
//
//     AnalyticsTools::Save("meta/wealth/gacha/gachabox/", "box_toy", 1);
//     AnalyticsTools::SaveMemoArena("arena/@character/action/hit/", "act_12", 1);      // in a match
#pragma once
#include <string_view>

#include "gamedata/reward/GameResource.h"

namespace AnalyticsTools {

void Save(std::string_view key, double value);
void Save(std::string_view key, GameResource::ResourceType, double value);  // appends the currency's name to the key
void Save(std::string_view key, std::string_view ID, double value);

// "@character" and "@mode" become those of the present match.
void SaveMemoArena(std::string_view memoKey, std::string_view ID, double value);
inline void SaveMemoArena(std::string_view memoKey, double value) { SaveMemoArena(memoKey, {}, value); }

}  // namespace AnalyticsTools
