// A whole match on the real board.
#pragma once
#include <cstdint>
#include <string>

namespace preview {

// With the console of the local player, who plays this hero, or the hero with this action; by default the first.
// "gact_6" announces this event for the island instead.
// Crowded: with everything that a screen may have to show at once, such as long names, many cards and buffs.
void OpenOwnMatch(const std::string& map, std::int32_t players = 4, const std::string& heroOrAction = {},
                  std::string_view mode = "mode_ffa", bool isCrowded = false);
void OpenPlayedMatch(const std::string& map, std::int32_t players = 4);  // without that console: all players act by themselves

// In the current match: knocks this player out; puts runes of all kinds around the local player.
bool LetFall(std::int32_t seat);
bool PutRunes();
bool Put(const std::string& environmentID);  // on all blocks around the local player

}  // namespace preview
