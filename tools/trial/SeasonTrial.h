// A simulated player plays through part of a season: starts with nothing, plays simulated matches, buys, opens, claims and
// levels up, stays away for a while and comes back. The player's possessions after each week show whether prices and rewards fit.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamedata/reward/MatchResult.h"

class SeasonTrial {
public:
    struct Week {
        std::int32_t day = 0, matches = 0, wins = 0, level = 0, heroLevel = 0;
        std::int32_t coins = 0, gems = 0, leaves = 0, jigsaws = 0;
        std::int32_t heroes = 0, costumes = 0, epics = 0, items = 0, abilities = 0;
        std::int32_t rankPoints = 0, passLevel = 0, missions = 0, loginDays = 0;
        std::string season;  // of ranked play; none between them
    };

    // The player is absent on the days from..until.
    struct Plan {
        std::int32_t days = 60, matches = 100, awayFrom = 24, awayUntil = 40, lookEvery = 7;
        double winRate = 0.3;
        std::function<void()> evening = [] {};  // after each day with matches
    };
    static std::vector<Week> Run(const Plan&);  // on the catalogue that is loaded, and on a clock that can be turned
    static std::string ToText(const std::vector<Week>&);
    static std::string Seasons(const std::vector<Week>& days);  // the player's progress in each of them
    static std::string Milestones(const std::vector<Week>& days);  // when important goals are reached, and the longest wait

    static MatchResult MakeMatch(double winRate);  // a random match of the signed-in player; also counts its feats
};
