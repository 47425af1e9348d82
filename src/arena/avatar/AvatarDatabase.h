// What was moved by hand on single heroes: how joints and accessories sit. Written in content/packages/database/Application/,
// read once; changes last until the game ends.
#pragma once
#include "foundation/formula/Formula.h"

namespace AvatarDatabase {

// "characterjoint" or "accessorie". The same one each time; an empty one when there is none.
Service::Formula Get(std::string_view name, bool isReload = false);

}  // namespace AvatarDatabase
