// The options of try-matches: which matches, and which players. "players" are thinking (Thinker), bots (the game's own) or both.
#pragma once
#include <string>

struct Wishes {
    std::string mode = "mode_ffa", players = "thinking", content = "build/content", heroes;
    int matches = 1000, first = 1, cores = 4;
    double care = 3;       // randomness of their choices, in tenths of a heart
    double wards = 1;      // how much they value traps
    double trying = 0;     // share of turns with a random action
    bool isMerging = false;
};
inline Wishes wishes;
