// What quicksand and ponds do to players who step into them, and how that ends when they leave.
#pragma once

class BlockObj;
class PlayingData;

namespace BlockDataEffect {

void CheckInEffect(BlockObj&, PlayingData&);
void CheckOutEffect(BlockObj&, PlayingData&);

}  // namespace BlockDataEffect
