// Players who save, look around and hold realtime sockets on a real game server; and what servers inside a game cost.
#pragma once

namespace bench {

// Print what they measured; false when a target is missed.
bool MeasureGameServer(int players, int savesPerSecond, int seconds);
bool MeasureEmbedded();

}  // namespace bench
