// Hand-made adjustments for single heroes: how joints and accessories sit. Stored in content/packages/database/Application/,
// read once; changes last until the game ends.
#pragma once
#include "foundation/formula/Formula.h"

namespace AvatarDatabase {

// For "characterjoint" or "accessorie". Always returns the same formula; an empty one when there is none.
Service::Formula Get(std::string_view name, bool isReload = false);

}  // namespace AvatarDatabase
