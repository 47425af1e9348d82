// The game's lines to its servers, and the player who uses them.
#pragma once
#include "online/ServerAddress.h"

namespace PlayerLine {

void Open(const online::ServerAddress&);  // in the place of lines to another server
void StartAccount();                      // at each start of the game, once its settings are there
void Introduce();                         // tells the screens about the player

}  // namespace PlayerLine
