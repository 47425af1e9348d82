// Counts what players do, in the signed-in player's record; missions and achievements read it there. This always works.
// Whether anything is told to anybody else is another matter: EngineAnalytics.h.
//
//     AnalyticsTools::Save("meta/wealth/gacha/gachabox/", "box_toy", 1);
//     AnalyticsTools::SaveMemoArena("arena/@character/action/hit/", "act_12", 1);      // in a match
#pragma once
#include <string_view>

#include "gamedata/reward/GameResource.h"

namespace AnalyticsTools {

void Save(std::string_view key, double value);
void Save(std::string_view key, GameResource::ResourceType, double value);  // the key goes on with its name
void Save(std::string_view key, std::string_view ID, double value);

// "@character" and "@mode" become those of the present match.
void SaveMemoArena(std::string_view memoKey, std::string_view ID, double value);
inline void SaveMemoArena(std::string_view memoKey, double value) { SaveMemoArena(memoKey, {}, value); }

}  // namespace AnalyticsTools
