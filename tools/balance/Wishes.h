// What is asked of the matches: which ones, and who plays them. "players" are thinking (Thinker), bots (the game's own) or both.
#pragma once
#include <string>

struct Wishes {
    std::string mode = "mode_ffa", players = "thinking", content = "build/content", heroes;
    int matches = 1000, first = 1, cores = 4;
    double care = 3;       // how loosely they choose, in tenths of a heart
    double wards = 1;      // what traps are worth to them
    double trying = 0;     // in so many turns they do anything they can, by chance
    bool isMerging = false;
};
inline Wishes wishes;
