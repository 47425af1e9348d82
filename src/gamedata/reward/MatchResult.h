// The result of a match for the local player: all that rewards, statistics and missions need to know. The match fills it in
// at its end; tests and the season's trial run make up their own.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "gamedata/heroes/PassiveAbility.h"
#include "gamedata/match/LaunchMode.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/reward/GameReward.h"

struct MatchResult {
    std::string matchID;  // unique per room, so that a match is rewarded only once
    std::string modeID;
    const LaunchMode::LaunchModeData* launchMode = nullptr;  // none: treated as practice
    bool isPublic = true;       // whether the room was public; private matches give no rank points
    bool isInRoom = true;       // false offline
    std::int32_t playerCount = 0;

    std::string characterID;
    bool isBlessing = false;
    std::map<RampageType, std::int32_t> feats;  // how often the player achieved each
    std::int32_t rampagePoints = 0;             // for all of them together
    std::int32_t kills = 0;
    bool hasFlagsToWin = false;  // counting those of the team
    std::string mvpID;                          // the title that the player won, or none
    GameReward::RewardData::List resources, items;  // gems for hits, and items gained during the match
    // For the statistics: how often each activity happened and each environment was on the board, when the match began (unix
    // seconds), and how long it took to load.
    std::map<std::string, std::int32_t, std::less<>> activities, environments;
    std::int64_t startedAt = 0;
    double secondsOfLoading = 0;
    // Applies the player's passive abilities to a number. Valid only during the match.
    std::function<std::int32_t(PassiveAbility, std::int32_t)> passive = [](PassiveAbility, std::int32_t value) { return value; };

    std::int32_t Feat(RampageType type) const {
        const auto found = feats.find(type);
        return found == feats.end() ? 0 : found->second;
    }
    bool isWin() const { return Feat(RampageType::Win) >= 1; }
};
