// The values of a room by which the relay goes as well.
#pragma once
#include <string_view>

namespace wire::relay {

// Whom the master client has removed, by user ids with commas between them: the relay takes their seats and keeps them out.
inline constexpr std::string_view removedPlayers = "removed";

// What whoever looks for a match asks for. In a ranked one nobody presses a button: it has to begin by itself.
inline constexpr std::string_view matchKind = "C2", ranked = "COMPETE";

inline constexpr std::string_view matchBegan = "boardIsDone";  // true once all have built the island

}  // namespace wire::relay
