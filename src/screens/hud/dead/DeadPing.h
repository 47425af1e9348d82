// A block that a dead player has marked for the living. The mark lasts some turns, or until somebody strikes or breaks the block; a
// blow there earns points for the player who marked it.
#pragma once
#include <cstdint>

class PlayingData;

namespace DeadPing {

// Marks a block for everybody. A player's new mark replaces the earlier one.
void Register(PlayingData& who, std::int32_t blockID);
bool isMarked(std::int32_t blockID);

}  // namespace DeadPing
