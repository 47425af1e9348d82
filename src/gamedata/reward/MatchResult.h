// What a match was like for the player who sits here: all that rewards, statistics and missions ask about it. The match fills
// it in when it is over; tests and the season's trial run make theirs up.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "gamedata/heroes/PassiveAbility.h"
#include "gamedata/match/LaunchMode.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/reward/GameReward.h"

struct MatchResult {
    std::string matchID;  // the room's own: a match pays once
    std::string modeID;
    const LaunchMode::LaunchModeData* launchMode = nullptr;  // none: as in practice
    bool isPublic = true;       // the room; friends among themselves win no rank points
    bool isInRoom = true;       // false offline
    std::int32_t playerCount = 0;

    std::string characterID;
    bool isBlessing = false;
    std::map<RampageType, std::int32_t> feats;  // how often he did them
    std::int32_t rampagePoints = 0;             // for all of them together
    std::int32_t kills = 0;
    bool hasFlagsToWin = false;  // with those of his team
    std::string mvpID;                          // the title that he won, or none
    GameReward::RewardData::List resources, items;  // gems for hits and things that he was given on the way
    // For the statistics: how often something of the kind happened by itself or stood on the board, when the match began (unix
    // seconds), and how long it took to load.
    std::map<std::string, std::int32_t, std::less<>> activities, environments;
    std::int64_t startedAt = 0;
    double secondsOfLoading = 0;
    // What his passive abilities make of a number. It holds while the match does.
    std::function<std::int32_t(PassiveAbility, std::int32_t)> passive = [](PassiveAbility, std::int32_t value) { return value; };

    std::int32_t Feat(RampageType type) const {
        const auto found = feats.find(type);
        return found == feats.end() ? 0 : found->second;
    }
    bool isWin() const { return Feat(RampageType::Win) >= 1; }
};
