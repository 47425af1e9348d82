// Values of a room that the relay evaluates too.
#pragma once
#include <string_view>

namespace wire::relay {

// The players whom the master client has removed, as user ids with commas between them: the relay takes their seats and keeps them out.
inline constexpr std::string_view removedPlayers = "removed";

// The kind of match that players search for. A ranked one has no start button: it has to begin by itself.
inline constexpr std::string_view matchKind = "C2", ranked = "COMPETE";

inline constexpr std::string_view matchBegan = "boardIsDone";  // true once all have built the island

}  // namespace wire::relay
