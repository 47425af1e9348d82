// Connects the game with matches: the relay, its rooms, and what a match reports to the screens.
#pragma once
#include <memory>

#include "online/ServerLines.h"

namespace MatchLine {

void Introduce();                                         // sets the callbacks between matches and screens
void UseLines(const std::shared_ptr<online::ServerLines>&);  // once the connections to the servers exist

}  // namespace MatchLine
