// Rooms full of players who play the same match on a real relay: what it costs, and how late events arrive.
#pragma once

namespace bench {

// Prints what it measured; false when a target is missed or copies of a room differ.
bool MeasureRelay(int rooms, int seconds);

}  // namespace bench
