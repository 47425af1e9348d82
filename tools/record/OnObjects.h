// The same player's account on the object server, which the game doesn't use.
#pragma once
#include "online/ServerAddress.h"

namespace objects {

extern const char* const help;
void SignIn(const online::ServerAddress&, const std::string& player);
void Do(const std::string& command, const std::string& path, const std::string& value);

}  // namespace objects
