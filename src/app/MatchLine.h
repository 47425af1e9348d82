// The game's way into matches: the relay, its rooms, and what a match tells the screens.
#pragma once
#include <memory>

#include "online/ServerLines.h"

namespace MatchLine {

void Introduce();                                         // tells the screens about rooms and matches
void UseLines(const std::shared_ptr<online::ServerLines>&);  // once there are lines to the servers

}  // namespace MatchLine
