// What one of the dead has marked on the board for the living. It lasts some turns, or until somebody strikes or breaks that
// block; a blow there earns him something.
#pragma once
#include <cstdint>

class PlayingData;

namespace DeadPing {

// Marks a block for everybody. One of the same player replaces his earlier one.
void Register(PlayingData& who, std::int32_t blockID);
bool isMarked(std::int32_t blockID);

}  // namespace DeadPing
