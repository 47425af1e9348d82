// The session at the object server, which outlives the program. It is as good as a password, so it is saved encrypted, with a key
// that only this user can read.
#pragma once
#include <optional>

#include "wire/Game.h"

namespace ParseSession {

void Save(const wire::game::Session*);  // none: nobody is signed in
std::optional<wire::game::Session> Load();

}  // namespace ParseSession
