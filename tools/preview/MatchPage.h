// A whole match on the real board.
#pragma once
#include <cstdint>
#include <string>

namespace preview {

void OpenOwnMatch(const std::string& map, std::int32_t players = 4);     // with the player's console, for whoever sits here
void OpenPlayedMatch(const std::string& map, std::int32_t players = 4);  // without it: played by bots

}  // namespace preview
