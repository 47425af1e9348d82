// The game's connections to its servers, and the player who uses them.
#pragma once
#include <functional>

#include "online/ServerAddress.h"

namespace PlayerLine {

void Open(const online::ServerAddress&);  // replaces connections to another server
void StartAccount();                      // at each start of the game, once its settings are loaded
void Introduce();                         // sets the callbacks that need the player

// Skips title and login: signs in this device's guest and loads the record. A new guest gets a first hero.
void EnterAsGuest(std::function<void(bool isIn)>);

}  // namespace PlayerLine
