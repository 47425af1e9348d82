// The game's lines to its servers, and the player who uses them.
#pragma once
#include <functional>

#include "online/ServerAddress.h"

namespace PlayerLine {

void Open(const online::ServerAddress&);  // in the place of lines to another server
void StartAccount();                      // at each start of the game, once its settings are there
void Introduce();                         // tells the screens about the player

// Past title and login: the guest of this device, with his record. A new one gets his first hero.
void EnterAsGuest(std::function<void(bool isIn)>);

}  // namespace PlayerLine
