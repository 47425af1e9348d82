// What one player of a trial knows of their own side: bag, abilities, gauges. In a real match, it is in the player's console.
#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "gamedata/heroes/PassiveAbility.h"

struct AbilityData;
struct ActionData;

struct Mind {
    std::map<ActionData*, int> bag;
    std::vector<AbilityData*> abilities;
    std::map<PassiveAbility, int> gauges;
    PassiveAbility charging = PassiveAbility::None;
    std::vector<ActionData*> found;                      // by digging, at random
    std::vector<std::pair<std::string, bool>> used;      // actions used, for the final statistics
    std::vector<std::pair<std::string, double>> tried;   // possible actions of random turns, and how much a win counts for them
    struct Rune {
        int kind = 0;  // 0 and 1 are points, 2 energy, 3 a card
        int blockID = -1;
    };
    std::vector<Rune> runes;  // that only this player sees
    int rounds = 0, hits = 0, abilitiesUsed = 0;
    bool isThinking = true;
};
