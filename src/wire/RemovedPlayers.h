// The room's value in which its master client names whom he has removed, by user ids with commas between them: the relay takes their
// seats and keeps them out.
#pragma once
#include <string_view>

namespace wire::relay {

inline constexpr std::string_view removedPlayers = "removed";

}  // namespace wire::relay
