// What quicksand and ponds do to those who step into them, and how they let go again.
#pragma once

class BlockObj;
class PlayingData;

namespace BlockDataEffect {

void CheckInEffect(BlockObj&, PlayingData&);
void CheckOutEffect(BlockObj&, PlayingData&);

}  // namespace BlockDataEffect
