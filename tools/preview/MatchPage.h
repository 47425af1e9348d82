// A whole match on the real board.
#pragma once
#include <cstdint>
#include <string>

namespace preview {

// With the player's console, for whoever sits here. He plays this hero, or the one who has this action; none: the first.
// "gact_6" brings this over the island instead.
// Crowded: with all that a screen may have to hold, such as long names, many cards and buffs.
void OpenOwnMatch(const std::string& map, std::int32_t players = 4, const std::string& heroOrAction = {},
                  std::string_view mode = "mode_ffa", bool isCrowded = false);
void OpenPlayedMatch(const std::string& map, std::int32_t players = 4);  // without it: played by bots

// In the match that runs: this player is out; runes of all kinds lie around whoever sits here.
bool LetFall(std::int32_t seat);
bool PutRunes();
bool Put(const std::string& environmentID);  // on all blocks around him

}  // namespace preview
