// A whole match on the real board, played by bots: what a player sees of it, without the console.
#pragma once
#include <cstdint>
#include <string>

namespace preview {

void OpenPlayedMatch(const std::string& map, std::int32_t players = 4);

}  // namespace preview
