// One player of a trial, as he sees his own side: bag, energy, gauges. In a real match his console holds these.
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
    std::vector<ActionData*> found;                      // by digging: chance gave each of them
    std::vector<std::pair<std::string, bool>> used;      // for the end: what he did
    std::vector<std::pair<std::string, double>> tried;   // and what he might have done: how much his win speaks for it
    struct Rune {
        int kind = 0;  // 0 and 1 are points, 2 energy, 3 a card
        int blockID = -1;
    };
    std::vector<Rune> runes;  // that he alone sees
    int rounds = 0, hits = 0, abilitiesUsed = 0;
    bool isThinking = true;
};
